/*
 * Shows a number between a minus and a plus button, with an optional caption below. It neither
 * changes nor limits the number: a press runs the owner's handler, and the owner passes the next
 * `value` and closes a step through that step's `disabled`.
 */
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { space } from "@/core/look/theme";
import { HabitText } from "@/habits/parts/HabitText";

interface Step {
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

interface Props {
  label: string;
  caption?: string;
  value: number;
  disabled: boolean;
  decrease: Step;
  increase: Step;
}

export function Stepper({ label, caption, value, disabled, decrease, increase }: Props) {
  // Either flag is enough to block a button, so one end of a range can be closed while the other
  // step still works.
  const button = (icon: string, step: Step) => (
    <IconButton
      mode="outlined"
      icon={icon}
      accessibilityLabel={step.label}
      disabled={disabled || step.disabled}
      onPress={step.onPress}
      style={styles.button}
    />
  );
  // The number is a polite live region, so a new value can be announced while the focus stays on
  // the button that was pressed.
  return (
    <View style={styles.stepper}>
      <View style={styles.line}>
        {button("minus", decrease)}
        <HabitText variant="headlineLarge" centred aria-label={label} aria-live="polite" style={styles.value}>
          {value}
        </HabitText>
        {button("plus", increase)}
      </View>
      {caption ? (
        <HabitText aria-hidden tone="muted" centred>
          {caption}
        </HabitText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  stepper: { gap: space.xxs, paddingVertical: space.xs },
  line: { alignItems: "center", flexDirection: "row", gap: space.md, justifyContent: "center" },
  button: { borderRadius: 24, height: 48, margin: 0, width: 48 },
  value: { minWidth: 64 },
});
