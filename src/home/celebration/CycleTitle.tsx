/*
 * Moves between a button, an open text field and the saved title. The draft and whether the field
 * is open are kept here, while the saved title comes back from the owner as `title`. The owner
 * hears the trimmed draft with every change through `onWrite`, and `onSave` is called only by the
 * check icon or the keyboard's done key.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { TITLE_MAX_LENGTH } from "@/intentions/records/limits";

interface Props {
  /** As it was saved. */
  title?: string;
  /**
   * Holds back saving and the button that opens the field, but not typing.
   */
  saving: boolean;
  /** Hears of every letter, and of nothing once the field is gone: closing keeps what stands there. */
  onWrite: (title: string) => void;
  /**
   * Gets a trimmed title, never an empty one.
   */
  onSave: (title: string) => void;
}

/** Names a cycle that had no intention, for the log of sessions. */
export function CycleTitle({ title, saving, onWrite, onSave }: Props) {
  const { colors } = useTheme();
  const [text, setText] = useState("");
  const [isWriting, setWriting] = useState(false);
  // An effect event calls the latest `onWrite`. That lets the effect below do without
  // dependencies, so its cleanup belongs to the unmount and does not wipe the owner's draft
  // whenever a new function is passed in.
  const forget = useEffectEvent(() => onWrite(""));
  useEffect(() => () => forget(), []);
  const mutedInk = { color: colors.onSurfaceVariant };

  // The field keeps the raw text, or a space typed before the next word would vanish at once. The
  // owner gets " desk " as "desk".
  function write(next: string) {
    setText(next);
    onWrite(next.trim());
  }
  // While a save is running this returns before the field closes. Otherwise the field closes
  // first, and a blank draft ends there without a save. The draft is not cleared, so if no title
  // comes back, the button opens the field with the same text.
  function save() {
    if (saving) return;
    setWriting(false);
    if (text.trim()) onSave(text.trim());
  }

  // Stands before the check of `title`, so a title that arrives during writing does not take the
  // field away.
  if (isWriting) {
    return (
      <KeyboardRevealGroup style={styles.part}>
        <TextInput
          accessibilityLabel={texts.addTitle}
          autoFocus
          contentStyle={styles.written}
          dense
          left={
            <TextInput.Icon
              accessibilityLabel={appStrings.intentions.categoryRename.save}
              icon="check"
              onPress={save}
            />
          }
          maxLength={TITLE_MAX_LENGTH}
          mode="outlined"
          onChangeText={write}
          onSubmitEditing={save}
          outlineStyle={styles.outline}
          placeholder={texts.titlePlaceholder}
          returnKeyType="done"
          style={styles.field}
          value={text}
        />
        <AppText variant="bodySmall" style={[styles.line, mutedInk]}>
          {texts.titleHint}
        </AppText>
      </KeyboardRevealGroup>
    );
  }
  if (title) {
    return (
      <>
        <AppText variant="bodyLarge" style={[styles.line, styles.title]}>
          {title}
        </AppText>
        <AppText aria-live="polite" variant="bodySmall" style={[styles.line, mutedInk]}>
          {texts.titleSaved}
        </AppText>
      </>
    );
  }
  return (
    <AppButton
      contentStyle={styles.iconFirst}
      disabled={saving}
      icon="pencil-outline"
      maxFontSizeMultiplier={1.2}
      onPress={() => setWriting(true)}
    >
      {texts.addTitle}
    </AppButton>
  );
}

const styles = StyleSheet.create({
  part: { gap: 8 },
  field: { textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.control },
  /** So that the question fits beside the button on a small phone. The toolkit keeps the button's own room free. */
  written: { fontSize: 14, paddingHorizontal: space.xs },
  iconFirst: { flexDirection: "row-reverse" },
  line: { textAlign: "center" },
  title: { fontFamily: fontFamilies.medium },
});
