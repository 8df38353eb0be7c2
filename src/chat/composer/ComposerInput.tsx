/*
 * Renders the growing text field of the composer and keeps its focus in step with the shared
 * composer state. Value and label come from `useComposerField`; focus is asked for from elsewhere
 * by setting `wantsFocus`, which is cleared here once it is met. Focus and blur are reported back
 * through the chat.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, type TextInput } from "react-native";
import { useTheme } from "react-native-paper";
import { useChat } from "@/chat/host/ChatContext";
import { ImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { space, typeRoles } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { growsWithText } from "@/platform/view/viewStyles";
import { useWindowSize } from "@/platform/view/window";
import { useComposerField } from "./composerField";

const LINE_HEIGHT = 24;
const LOW_WINDOW = 480;

export function ComposerInput() {
  const { colors } = useTheme();
  const { composer, fieldFocused, fieldBlurred } = useChat();
  const { label, ...field } = useComposerField();
  const input = useRef<TextInput>(null);
  const isKeyboardUp = useKeyboardVisible();
  // A low window or an open keyboard leaves room for 3 lines, 72 plus padding; otherwise the field
  // grows to 5 lines, 120 plus padding, before it scrolls.
  const lines = useWindowSize().height < LOW_WINDOW || isKeyboardUp ? 3 : 5;

  // Android's back button puts the keyboard away and leaves the focus, which would keep the offers hidden.
  const leaveIfEmpty = useEffectEvent(() => field.value === "" && input.current?.blur());
  // The cleanup sees the previous value, so it acts when the keyboard goes from shown to hidden,
  // not when it comes up. A field with text keeps its focus.
  useEffect(() => () => void (isKeyboardUp && leaveIfEmpty()), [isKeyboardUp]);

  const wantsFocus = useSignal(composer, (state) => state.wantsFocus);
  useEffect(() => {
    if (!wantsFocus) return;
    // After the menu or dialog that asked for it has given the focus back.
    const frame = requestAnimationFrame(() => {
      input.current?.focus();
      // Cleared so that the next request is a change again and runs this effect.
      changeFields(composer, { wantsFocus: false });
    });
    // If the field goes away before the frame, `wantsFocus` stays set and the next field to mount
    // takes the focus.
    return () => cancelAnimationFrame(frame);
  }, [composer, wantsFocus]);
  // A field that is taken away reports no blur.
  useEffect(() => () => void (composer.get().focused && fieldBlurred()), [composer, fieldBlurred]);

  return (
    <ImeSafeInput
      {...field}
      aria-label={label}
      multiline
      onBlur={fieldBlurred}
      onFocus={fieldFocused}
      placeholderTextColor={colors.onSurfaceVariant}
      ref={input}
      selectionColor={colors.primary}
      style={[styles.input, { color: colors.onSurface, maxHeight: lines * LINE_HEIGHT + 2 * space.xs }]}
    />
  );
}

const styles = StyleSheet.create({
  input: {
    ...typeRoles.body,
    ...growsWithText,
    fontSize: 16,
    lineHeight: LINE_HEIGHT,
    minHeight: LINE_HEIGHT + 2 * space.xs,
    // The frame shows the focus.
    outlineStyle: "solid",
    outlineWidth: 0,
    padding: space.xs,
    textAlign: "right",
    textAlignVertical: "top",
    writingDirection: "rtl",
  },
});
