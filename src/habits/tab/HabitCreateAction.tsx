import { StyleSheet } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";

interface Props {
  disabled: boolean;
  onCreate: () => void;
  /** Without it, a plain plus. */
  label?: string;
}

export function HabitCreateAction({ disabled, onCreate, label }: Props) {
  const { colors } = useTheme();
  function create() {
    selectionFeedback();
    onCreate();
  }
  return label ? (
    <HabitButton tone="filled" icon="plus" disabled={disabled} onPress={create} style={styles.wide}>
      {label}
    </HabitButton>
  ) : (
    <IconButton
      icon="plus"
      size={26}
      iconColor={colors.primary}
      accessibilityLabel={appStrings.habits.add}
      disabled={disabled}
      onPress={create}
      style={styles.icon}
    />
  );
}

const styles = StyleSheet.create({
  wide: { alignSelf: "stretch", borderRadius: 26, minHeight: 52 },
  icon: { borderRadius: 24, height: 48, margin: 0, width: 48 },
});
