/*
 * Draws a pressable row from an optional thumbnail, its texts and an end piece for the badge. The
 * same title, line and badge are also joined into a single spoken label, so what is seen and what
 * is read out come from the same props.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { TouchableRipple } from "react-native-paper";
import { space } from "@/core/look/theme";
import { type RowBadge, spokenRow } from "./rowBadge";
import { RowEnd } from "./RowEnd";
import { RowTexts } from "./RowTexts";

interface Props {
  title: string;
  line?: string | null;
  thumb?: ReactNode;
  badge?: RowBadge | null;
  /** The haptic is the caller's to play. */
  onPress: () => void;
  /** Draws the line in the primary colour. */
  attention?: boolean;
}

export function StudyRow({ title, line, thumb, badge, onPress, attention = false }: Props) {
  return (
    <TouchableRipple
      accessibilityRole="button"
      aria-label={spokenRow([title, line], badge)}
      onPress={onPress}
    >
      <View style={styles.row}>
        {thumb}
        <RowTexts title={title} line={line} attention={attention} />
        <RowEnd badge={badge} />
      </View>
    </TouchableRipple>
  );
}

/**
 * The reversed direction puts the thumbnail, first in the markup, at the right edge. StudyList's
 * dividers count on this right padding and gap.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 72,
    paddingLeft: space.sm,
    paddingRight: space.md,
    paddingVertical: space.xs,
  },
});
