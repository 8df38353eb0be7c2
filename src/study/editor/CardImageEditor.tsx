/*
 * Puts the picture controls of one card side together: a button that opens the choice between
 * camera and library and, once there is a picture, another that removes it. The picture itself is
 * kept in the shared editor, whose state also tells when a save or pick is running. Only the open
 * dialog and the failure notice are local.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { failure, FOOTER_INSET, NoticeBar } from "@/study/kit/NoticeBar";
import { StudyButton } from "@/study/kit/StudyButton";
import type { CardEditor, CardSide } from "./cardEditor";

const texts = cardsStrings.images;

/** Adds, changes or removes the picture of one side. */
export function CardImageEditor({ editor, side }: { editor: CardEditor; side: CardSide }) {
  const state = useSignal(editor.state);
  const [isChoosing, setChoosing] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const hasPicture = state[`${side}Image`] !== null;
  // `picking` is shared by the two sides: while a picture for the front is being picked, the
  // controls of the back are off too, but only the front's button shows as busy.
  const disabled = state.saving || state.picking !== null;

  const source = (name: "camera" | "library") => ({
    label: texts[name],
    tone: "choice" as const,
    onPress: () => {
      setChoosing(false);
      // The flag follows the latest result, so a pick that works also takes away the notice of an
      // earlier failure.
      void editor.pickPicture(side, name).then((isDone) => setFailed(!isDone));
    },
  });

  return (
    <View style={[layout.row, styles.controls]}>
      <StudyButton
        compact
        look="text"
        icon={hasPicture ? "image-edit-outline" : "image-plus"}
        label={texts.action}
        accessibilityLabel={hasPicture ? texts.replace : texts.add}
        busy={state.picking === side}
        disabled={disabled}
        onPress={() => setChoosing(true)}
      />
      {hasPicture ? (
        <IconButton
          icon="close"
          size={18}
          accessibilityLabel={texts.remove}
          disabled={disabled}
          onPress={() => editor.change({ [`${side}Image`]: null })}
          style={styles.remove}
        />
      ) : null}
      <FreshGlassDialog
        closable
        visible={isChoosing}
        title={texts.add}
        actions={[source("camera"), source("library")]}
        onDismiss={() => setChoosing(false)}
      />
      <NoticeBar
        notice={hasFailed ? failure(texts.failed) : null}
        inset={FOOTER_INSET}
        onDismiss={() => setFailed(false)}
      />
    </View>
  );
}

/**
 * The negative margin lets the remove button keep its full touch size while adding 4 less to the
 * height of the row.
 */
const styles = StyleSheet.create({
  controls: { gap: 0 },
  remove: { height: touchTarget, margin: 0, marginVertical: -2, width: touchTarget },
});
