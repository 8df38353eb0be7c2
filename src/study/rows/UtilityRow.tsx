/*
 * Draws a bordered row that stands on its own, with an icon, a title, an optional value and an end
 * piece without a badge. Unlike StudyRow it wraps the press in withTick itself, so the caller
 * passes the bare action.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple } from "react-native-paper";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { spokenRow } from "./rowBadge";
import { RowEnd } from "./RowEnd";
import { useRowColors } from "./useRowColors";

interface Props {
  icon: string;
  title: string;
  /**
   * Null, undefined and an empty string all leave the value out, both on screen and in the spoken
   * label.
   */
  value?: string | null;
  onPress: () => void;
  disabled?: boolean;
}

/** A quiet row at the foot of a page. */
export function UtilityRow({ icon, title, value, onPress, disabled = false }: Props) {
  // The surface and border take the page tier's colours, the texts and the icon those of the Paper
  // theme.
  const { colors, tier } = useRowColors();
  // Being disabled blocks the press, is announced through aria-disabled and dims the whole row;
  // the three belong together.
  return (
    <TouchableRipple
      borderless
      accessibilityRole="button"
      aria-label={spokenRow([title, value])}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={withTick(onPress)}
      style={[
        styles.surface,
        { backgroundColor: tier.utility, borderColor: tier.utilityBorder },
        disabled && styles.dimmed,
      ]}
    >
      <View style={styles.row}>
        <Icon source={icon} size={18} color={colors.onSurfaceVariant} />
        <AppText variant="labelLarge" numberOfLines={2} style={[styles.title, { color: colors.onSurface }]}>
          {title}
        </AppText>
        {value ? (
          <AppText
            variant="bodySmall"
            numberOfLines={1}
            style={[styles.value, { color: colors.onSurfaceVariant }]}
          >
            {value}
          </AppText>
        ) : null}
        <RowEnd size={18} />
      </View>
    </TouchableRipple>
  );
}

/**
 * The title takes the width that is left and may wrap to two lines. The value is held to one line
 * and 45% of the row, or a long one would squeeze the title.
 */
const styles = StyleSheet.create({
  surface: { borderRadius: radius.row, borderWidth: 1, marginTop: space.section },
  dimmed: { opacity: 0.55 },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    minHeight: 52,
    paddingLeft: space.sm,
    paddingRight: space.md,
    paddingVertical: space.xs,
  },
  title: { ...typeRoles.label, flex: 1 },
  value: { ...typeRoles.secondary, maxWidth: "45%", textAlign: "left" },
});
