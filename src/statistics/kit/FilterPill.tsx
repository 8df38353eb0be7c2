/*
 * Shows an icon, a label and a downward chevron in a capsule that calls onPress. The active flag
 * changes the colours of the surface, the label and the chevron, while the leading icon stays
 * primary.
 */
import { StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { AppText } from "@/core/look/AppText";

interface Props {
  label: string;
  icon: string;
  active?: boolean;
  onPress: () => void;
}

/** Names a choice, and opens its dialog. */
export function FilterPill({ label, icon, active = false, onPress }: Props) {
  const { colors } = useTheme();
  const look = active
    ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
    : { backgroundColor: colors.surface, borderColor: colors.outlineVariant };
  const color = active ? colors.onPrimaryContainer : colors.onSurface;
  return (
    <CapsuleButton accessibilityLabel={label} onPress={onPress} style={styles.shrinking} surfaceStyle={look}>
      <Icon color={colors.primary} size={18} source={icon} />
      <AppText numberOfLines={1} style={[styles.shrinking, { color }]} variant="labelLarge">
        {label}
      </AppText>
      <Icon color={color} size={16} source="chevron-down" />
    </CapsuleButton>
  );
}

/**
 * React Native views do not shrink by default. Both the capsule and its text need this, so that a
 * long label is cut to one line.
 */
const styles = StyleSheet.create({ shrinking: { flexShrink: 1 } });
