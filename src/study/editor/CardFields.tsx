/*
 * Lets the user type the two sides of a card, attach pictures and, on a cloze card, turn selected
 * text of the front into a gap. Text and pictures live in the editor; the component itself tracks
 * only the front's selection. Focus and selection events record it, the gap button uses it, and
 * the new cursor is then handed to the field until its next event.
 */
import { type RefObject, useRef, useState } from "react";
import { View } from "react-native";
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { wrapCloze } from "@/cards/content/cloze";
import type { CardImage, CardKind } from "@/cards/content/types";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { useSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { CardImageView } from "@/study/text/CardImageView";
import { type CardInput, CardTextField } from "@/study/text/CardTextField";
import type { CardEditor, CardSide } from "./cardEditor";
import { CardImageEditor } from "./CardImageEditor";

const texts = cardsStrings.editor;

/**
 * A basic card is labelled by the name of the side; a cloze card has two labels of its own.
 */
export function sideLabel(kind: CardKind, side: CardSide): string {
  if (kind === "basic") return texts[side];
  return side === "front" ? texts.clozeFront : texts.clozeBack;
}

export function KindChoice(props: { value: CardKind; onChange: (kind: CardKind) => void }) {
  return (
    <SegmentedControl
      {...props}
      options={[
        { value: "basic", label: texts.basic },
        { value: "cloze", label: texts.cloze },
      ]}
    />
  );
}

/** A browser's field is asked itself: it reports no selection that was made with the touch handles. */
function selectionOf(element: unknown) {
  // Null when there is no element or it gives no numbers, and `makeBlank` then falls back on the
  // last reported selection.
  const { selectionStart: start, selectionEnd: end } = (element ?? {}) as Record<string, unknown>;
  return typeof start === "number" && typeof end === "number" ? { start, end } : null;
}

interface Props {
  editor: CardEditor;
  frontRef: RefObject<CardInput | null>;
  autoFocus: boolean;
}

/** The two sides, each with its picture. */
export function CardFields({ editor, frontRef, autoFocus }: Props) {
  const state = useSignal(editor.state);
  /** The last selection outlasts the field's focus, which a press on the button takes away in a browser. */
  const selected = useRef({ start: 0, end: 0 });
  // The target of the front field's last focus, kept so that `makeBlank` can ask it for its
  // selection.
  const element = useRef<unknown>(null);
  /** Given to the field just once, after a gap was made. */
  const [cursor, setCursor] = useState<{ start: number; end: number }>();

  // Wraps the selection of the front as a gap. Before the field has ever had focus, no element is
  // known and the recorded selection is still 0 to 0, so `wrapCloze` gets 0 for both ends.
  function makeBlank() {
    const { start, end } = selectionOf(element.current) ?? selected.current;
    const wrapped = wrapCloze(state.front, start, end);
    // The store would cut the end off, and with it perhaps the gap.
    if (wrapped.text.length > CARD_LIMITS.front) return;
    editor.change({ front: wrapped.text });
    // Recorded at once, so that where the field can't be asked, a second press starts from the new
    // cursor even without a selection event in between.
    selected.current = { start: wrapped.cursor, end: wrapped.cursor };
    setCursor(selected.current);
    frontRef.current?.focus();
  }

  const field = (side: CardSide) => ({
    multiline: true,
    label: sideLabel(state.kind, side),
    labelAction: <CardImageEditor editor={editor} side={side} />,
    maxLength: CARD_LIMITS[side],
    value: state[side],
  });
  // Keyed by id, so a replaced picture gets a fresh view and no state of the one before.
  const picture = (image: CardImage | null) =>
    image && <CardImageView key={image.id} thumbnail image={image} />;

  return (
    <>
      <CardTextField
        {...field("front")}
        autoFocus={autoFocus}
        inputRef={frontRef}
        selection={cursor}
        onFocus={(event) => (element.current = event.target)}
        onChangeText={(front) => {
          // If it stayed set, the selection would hold the cursor at the gap while the user types
          // on.
          setCursor(undefined);
          editor.change({ front });
        }}
        onSelectionChange={(event) => {
          selected.current = event.nativeEvent.selection;
          setCursor(undefined);
        }}
      />
      {picture(state.frontImage)}
      {state.kind === "cloze" ? (
        <View style={layout.row}>
          <StudyButton
            compact
            look="text"
            icon="format-letter-case"
            label={texts.makeBlank}
            onPress={makeBlank}
          />
          <StudyText tone="muted" variant="bodySmall" style={layout.fill}>
            {texts.clozeHelp}
          </StudyText>
        </View>
      ) : null}
      <CardTextField {...field("back")} onChangeText={(back) => editor.change({ back })} />
      {picture(state.backImage)}
    </>
  );
}
