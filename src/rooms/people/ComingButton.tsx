/*
 * Shows whether the user has promised to come to a session and lets them change it. It holds no
 * state: the promise, the sending flag and the toggle come from the caller's useComing, so the
 * caller's count and note draw on the same source.
 */
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { Coming } from "./useComing";

const texts = focusRoomsStrings.coming;

/** "I will come": pressed once more, it takes the word back. */
export function ComingButton({ room, coming }: { room: string; coming: Coming }) {
  const { primaryContainer, onPrimaryContainer, primary } = useTheme().colors;
  // The visible word stays the same in both states; the check mark, the fill and the accessibility
  // label tell them apart. isSending dims the button without disabling it.
  const { iRsvped, isSending, toggle } = coming;
  return (
    <AppButton
      accessibilityLabel={iRsvped ? texts.stayAway(room) : texts.comeTo(room)}
      buttonColor={iRsvped ? primaryContainer : undefined}
      compact
      contentStyle={styles.content}
      icon={iRsvped ? "check" : undefined}
      labelStyle={styles.label}
      mode={iRsvped ? "contained-tonal" : "outlined"}
      onPress={toggle}
      style={isSending && styles.sending}
      textColor={iRsvped ? onPrimaryContainer : primary}
    >
      {texts.come}
    </AppButton>
  );
}

const styles = StyleSheet.create({
  content: { flexDirection: "row-reverse", minHeight: 44, minWidth: 76 },
  label: { marginHorizontal: 10 },
  sending: { opacity: 0.6 },
});
