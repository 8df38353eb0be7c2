/*
 * Offers the way to a new habit, as a wide filled button when there is a label and as the plus of
 * a header when there is none.
 */
import { StyleSheet } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { HeaderTool } from "@/core/kit/TabHeader";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";

interface Props {
  disabled: boolean;
  onCreate: () => void;
  /** Without it, a plain plus. */
  label?: string;
}

export function HabitCreateAction({ disabled, onCreate, label }: Props) {
  // Only the wide button comes through here; the header tool is given onCreate itself.
  function create() {
    selectionFeedback();
    onCreate();
  }
  // An empty label counts as none.
  return label ? (
    <HabitButton tone="filled" icon="plus" disabled={disabled} onPress={create} style={styles.wide}>
      {label}
    </HabitButton>
  ) : (
    <HeaderTool disabled={disabled} icon="plus" label={appStrings.habits.add} onPress={onCreate} tone="add" />
  );
}

const styles = StyleSheet.create({
  wide: { alignSelf: "stretch", borderRadius: 26, minHeight: 52 },
});
