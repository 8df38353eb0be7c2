/*
 * Stacks rows in one bordered card, with an optional label above and a hairline between
 * neighbours. The children are first reduced to those that render something; if none is left, the
 * label goes too, so callers can pass conditional rows without checking for an empty group.
 */
import { Children, Fragment, isValidElement, type ReactNode } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { radius, space } from "@/core/look/theme";
import { ROW_THUMB } from "./RowThumb";
import { useRowColors } from "./useRowColors";

interface Props {
  label?: string | null;
  children?: ReactNode;
  /** The width of the rows' thumbnails: the dividers start under the texts. */
  thumb?: number;
  style?: StyleProp<ViewStyle>;
}

/** A card of rows; without any row it isn't there at all. */
export function StudyList({ label, children, thumb = ROW_THUMB, style }: Props) {
  const { colors, canvas } = useRowColors();
  // toArray flattens nested arrays and drops null, undefined and booleans; the filter also drops 0
  // and empty strings. A component that itself renders null still counts as a row.
  const rows = Children.toArray(children).filter(Boolean);
  if (rows.length === 0) return null;
  // Repeats StudyRow's right padding, thumbnail width and gap, so a change to that spacing has to
  // be made here as well.
  const divider = { backgroundColor: colors.outlineVariant, marginRight: space.md + thumb + space.sm };
  return (
    <View style={[styles.group, style]}>
      {label ? <SectionLabel tone="strong">{label}</SectionLabel> : null}
      <View style={[styles.card, { backgroundColor: canvas.card, borderColor: canvas.cardBorder }]}>
        {rows.map((row, index) => (
          <Fragment key={isValidElement(row) ? row.key : index}>
            {index > 0 ? <View style={[styles.divider, divider]} /> : null}
            {row}
          </Fragment>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs, marginTop: space.section },
  card: { borderRadius: radius.card, borderWidth: 1, overflow: "hidden" },
  divider: { height: StyleSheet.hairlineWidth, marginLeft: space.md },
});
