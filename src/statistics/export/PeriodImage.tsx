/*
 * Lays out the picture of a period for sharing: heading, focus time and rounds, calm time if there
 * is any, then the tags. Everything comes from the one snapshot, without loading or state. It uses
 * the fixed image colours instead of the theme, so the picture looks the same in light and dark
 * mode.
 */
import { StyleSheet, View } from "react-native";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { Dot } from "@/statistics/kit/Dot";
import { statisticsImageColors } from "@/statistics/kit/statisticsColors";
import { statisticsRangeLabel } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { ImageText } from "./ImageShareDialog";

const MOST_TAGS = 5;

export function PeriodImage({ snapshot }: { snapshot: StatisticsSnapshot }) {
  const { range, seconds, rounds, calmSeconds, categories } = snapshot;
  // Seven tags give five lines of their own and one with the sum of the last two; five or fewer
  // give no such line. Nothing is sorted here, so the snapshot's order decides which tags are
  // named.
  const rest = categories.slice(MOST_TAGS);
  return (
    <View style={styles.panel}>
      <View>
        <ImageText style={styles.brand}>{texts.imageBrand}</ImageText>
        <ImageText>{statisticsRangeLabel(range)}</ImageText>
      </View>
      <View style={styles.figures}>
        <View style={styles.focus}>
          <FittedText minimumFontScale={0.5} style={[styles.figure, { fontSize: 34 }]}>
            {texts.compactDuration(seconds)}
          </FittedText>
          <ImageText>{texts.focus}</ImageText>
        </View>
        <View style={statisticsStyles.flex}>
          <FittedText style={[styles.figure, { fontSize: 28 }]}>{String(rounds)}</FittedText>
          <ImageText>{texts.roundsLabel}</ImageText>
        </View>
      </View>
      {calmSeconds > 0 ? <ImageText>{`${texts.calm}: ${texts.duration(calmSeconds)}`}</ImageText> : null}
      {categories.slice(0, MOST_TAGS).map((tag) => (
        <TagLine color={tag.color} key={tag.id} name={tag.name} seconds={tag.seconds} />
      ))}
      {rest.length > 0 ? (
        <TagLine name={texts.other} seconds={rest.reduce((sum, tag) => sum + tag.seconds, 0)} />
      ) : null}
    </View>
  );
}

/**
 * The colour is left out for the line that sums several tags, and with it the dot, since no single
 * tag's colour would fit.
 */
function TagLine({ name, color, seconds }: { name: string; color?: string; seconds: number }) {
  return (
    <View style={[statisticsStyles.line, styles.tag]}>
      {color ? <Dot color={color} /> : null}
      <ImageText style={styles.tagName}>{name}</ImageText>
      <ImageText style={statisticsStyles.rowTitle}>{texts.tagDuration(seconds)}</ImageText>
    </View>
  );
}

/**
 * Both figures share a line height of 48 despite their font sizes of 34 and 28, which keeps them
 * and their captions level. The reversed row puts the focus time at the right, with the larger
 * share of the width because a duration is longer than a count.
 */
const styles = StyleSheet.create({
  panel: { gap: space.sm, padding: space.xl },
  brand: { fontFamily: fontFamilies.bold, fontSize: 22, lineHeight: 34 },
  figures: { alignItems: "flex-end", flexDirection: "row-reverse", gap: space.xs, paddingVertical: space.xs },
  focus: { flex: 2 },
  figure: {
    color: statisticsImageColors.ink,
    fontFamily: fontFamilies.bold,
    lineHeight: 48,
    textAlign: "center",
  },
  tag: {
    borderTopColor: statisticsImageColors.rule,
    borderTopWidth: StyleSheet.hairlineWidth,
    paddingTop: 12,
  },
  tagName: { flex: 1, textAlign: "right" },
});
