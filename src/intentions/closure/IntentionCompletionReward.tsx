/*
 * Shows a finished intention as a check mark in a circle beside a title and one sentence. The kind
 * of the reward decides both texts: the component picks the title and lineOf builds the sentence
 * from the reward's numbers. It keeps no state, so the same props give the same row.
 */
import { StyleSheet, View } from "react-native";
import Svg, { Circle, Path } from "react-native-svg";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionReward } from "./completionReward";

const texts = appStrings.intentions.closure.reward;

interface Props {
  accentColor: string;
  reward: IntentionReward;
  textColor?: string;
}

export function IntentionCompletionReward({
  accentColor,
  reward,
  textColor = "rgba(255, 255, 255, 0.82)",
}: Props) {
  // "sameDay" and "acrossDays" share the journey title and differ only in their line.
  const title = reward.kind === "single" ? texts.singleTitle : texts.journeyTitle;
  const line = lineOf(reward);
  return (
    <View accessible aria-label={`${title}. ${line}`} style={styles.row}>
      <Svg width={30} height={30} viewBox="0 0 32 32">
        <Circle cx={16} cy={16} r={15} fill={accentColor} fillOpacity={0.18} />
        <Circle cx={16} cy={16} r={14} fill="none" stroke={accentColor} strokeWidth={1.6} />
        <Path
          d="M10 16.4 14.3 20.6 22.2 12.4"
          fill="none"
          stroke={accentColor}
          strokeLinecap="round"
          strokeLinejoin="round"
          strokeWidth={2.6}
        />
      </Svg>
      <View style={styles.texts}>
        <AppText style={[styles.title, { color: accentColor }]}>{title}</AppText>
        <AppText style={[styles.line, { color: textColor }]}>{line}</AppText>
      </View>
    </View>
  );
}

/**
 * There is no default case on purpose of typing: under strict null checks, a new kind without a
 * case here fails to compile.
 */
function lineOf(reward: IntentionReward): string {
  switch (reward.kind) {
    case "single":
      // Only null leads to a note; 0 seconds still gets the duration text. The remainder wraps the
      // index, so with 5 notes an index of 7 picks the third. The index must be whole and not
      // negative.
      return reward.focusSeconds === null
        ? texts.singleNotes[reward.noteIndex % texts.singleNotes.length]!
        : texts.singleDuration(reward.focusSeconds);
    case "sameDay":
      return texts.sameDay(reward.sessionCount, reward.focusSeconds, reward.isToday);
    case "acrossDays":
      return texts.acrossDays(reward.sessionCount, reward.spanDays, reward.focusSeconds);
  }
}

/**
 * The texts take the width that the mark leaves, so a long line wraps beside it.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  texts: { flex: 1, gap: 2 },
  title: { fontFamily: fontFamilies.extraBold, fontSize: 14, lineHeight: 21 },
  line: { fontFamily: fontFamilies.medium, fontSize: 12.5, lineHeight: 19, opacity: 0.86 },
});
