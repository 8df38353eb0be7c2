/*
 * Shows the mistakes entry as one pressable strip: an icon, a title with an optional line, and an
 * optional count with a chevron. The same title, line and badge feed both the drawing and the
 * spoken label, so the two stay in step.
 */
import { StyleSheet, View } from "react-native";
import { TouchableRipple } from "react-native-paper";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { type RowBadge, spokenRow } from "./rowBadge";
import { RowEnd } from "./RowEnd";
import { RowTexts } from "./RowTexts";
import { StripIcon, StripSurface } from "./StripSurface";

interface Props {
  line?: string | null;
  due?: number;
  onOpen: () => void;
}

export function MistakesStrip({ line, due = 0, onOpen }: Props) {
  const title = cardSubjectsStrings.mistakes;
  // A count of zero, which is also the default, gives no badge rather than a "0"; 3 gives a badge
  // with the number 3, drawn by `RowEnd` and handed to `spokenRow`.
  const badge: RowBadge | null = due === 0 ? null : { kind: "count", value: due };
  return (
    <StripSurface style={styles.strip}>
      <TouchableRipple
        testID="mistakes-open"
        accessibilityRole="button"
        aria-label={spokenRow([title, line], badge)}
        onPress={withTick(onOpen)}
      >
        <View style={styles.row}>
          <StripIcon icon="alert-decagram-outline" />
          <RowTexts title={title} line={line} />
          <RowEnd badge={badge} />
        </View>
      </TouchableRipple>
    </StripSurface>
  );
}

/**
 * The row is reversed, so in a left-to-right layout the icon, first in the code, stands at the
 * right and the chevron at the left.
 */
const styles = StyleSheet.create({
  strip: { marginTop: space.stack },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 56,
    paddingLeft: space.sm,
    paddingRight: space.md,
    paddingVertical: space.xxs,
  },
});
