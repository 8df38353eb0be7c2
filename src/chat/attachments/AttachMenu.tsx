/*
 * Shows a round plus button that opens a menu of things to attach. The open state lives here,
 * while the rows come from `AttachRows` and report the chosen kind back. A choice closes the menu
 * and is then passed on to the caller.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { AttachRows, type AttachRowsProps } from "./AttachRows";

/**
 * Blocks only the button. A menu that is already open stays open and can still be used.
 */
interface Props extends AttachRowsProps {
  disabled?: boolean;
}

export function AttachMenu({ kinds, onPick, disabled = false }: Props) {
  const theme = useTheme();
  const tones = chatTones(theme);
  const [isOpen, setOpen] = useState(false);
  // The button is 36 high and wide; with 6 more on each side, it reacts to touches over 48.
  const button = (
    <Pressable
      role="button"
      aria-label={wylaChat.attach.open}
      aria-expanded={isOpen}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={6}
      onPress={() => {
        selectionFeedback();
        setOpen(true);
      }}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: pressed ? tones.pressed : tones.fill },
        disabled && styles.disabled,
      ]}
    >
      <Icon source="plus" size={20} color={theme.colors.onSurface} />
    </Pressable>
  );
  return (
    <AnchoredMenu
      opensUp
      anchor={button}
      visible={isOpen}
      onDismiss={() => setOpen(false)}
      contentStyle={[
        styles.menu,
        { backgroundColor: tones.raised, borderColor: theme.colors.outlineVariant },
      ]}
    >
      <View role="menu">
        <AttachRows
          kinds={kinds}
          onPick={(kind) => {
            // The menu is told to close before the caller hears of the choice, so that what
            // `onPick` opens needn't share the screen with it.
            selectionFeedback();
            setOpen(false);
            onPick(kind);
          }}
        />
      </View>
    </AnchoredMenu>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center", borderRadius: 18, height: 36, justifyContent: "center", width: 36 },
  disabled: { opacity: 0.5 },
  menu: {
    borderRadius: 20,
    borderWidth: StyleSheet.hairlineWidth,
    minWidth: 248,
    paddingHorizontal: 6,
    paddingVertical: 6,
  },
});
