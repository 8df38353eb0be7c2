/*
 * Draws one session of the log as a pressable card. The title and two wordings of the session's
 * figures come from the row; one wording is displayed and the other is joined into the spoken
 * label, so what a screen reader says can differ from the compact text on screen. The
 * reviewUnclassified flag changes the card as a whole: wording, hint, title style, pressed look
 * and trailing icon all switch together.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsTime } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

interface Props {
  item: StatisticsSessionRow;
  onPress: () => void;
  reviewUnclassified?: boolean;
  disabled?: boolean;
}

export function SessionCard({ item, onPress, reviewUnclassified = false, disabled = false }: Props) {
  const { colors } = useTheme();
  // A session without a text of its own goes by the free focus title, on screen and in the spoken
  // label alike.
  const title = item.text || texts.freeFocus;
  const { shown, spoken } = describe(item, reviewUnclassified);
  // Worked out on each render but applied only while pressed; the style callback adds it last, so
  // its background overrides the surface colour.
  const whilePressed = reviewUnclassified ? { backgroundColor: colors.surfaceVariant } : styles.dimmed;
  return (
    <Pressable
      accessibilityHint={reviewUnclassified ? texts.chooseTagForIntention : texts.sessionDetails}
      aria-disabled={disabled}
      aria-label={[title, ...spoken].join(". ")}
      disabled={disabled}
      onPress={onPress}
      role="button"
      style={({ pressed }) => [
        styles.card,
        { backgroundColor: colors.surface, borderColor: colors.outlineVariant },
        pressed && whilePressed,
      ]}
    >
      <View style={styles.texts}>
        <AppText
          numberOfLines={2}
          style={[styles.title, reviewUnclassified ? statisticsStyles.title : statisticsStyles.rowTitle]}
        >
          {title}
        </AppText>
        <MutedText>{shown}</MutedText>
      </View>
      {reviewUnclassified ? (
        <View style={[styles.badge, { backgroundColor: colors.primaryContainer }]}>
          <Icon color={colors.onPrimaryContainer} size={20} source="plus" />
        </View>
      ) : (
        <Icon color={colors.onSurfaceVariant} size={18} source="chevron-left" />
      )}
    </Pressable>
  );
}

function describe({ seconds, startedAt, text, categoryName }: StatisticsSessionRow, isReview: boolean) {
  const time = statisticsTime(startedAt);
  if (isReview) {
    return {
      shown: texts.reviewSessionMeta(texts.tagDuration(seconds), time),
      spoken: [texts.reviewSessionMeta(texts.duration(seconds), time)],
    };
  }
  const timeAndTag = texts.daySessionMeta(time, categoryName);
  // 45 seconds takes the compact form, while 60 and up goes through tagDuration; the spoken
  // duration makes no such split.
  const duration = seconds < 60 ? texts.compactDuration(seconds) : texts.tagDuration(seconds);
  // A session without a text shows the time alone, as its title already says what it is, yet the
  // spoken list still names the category.
  return {
    shown: `${duration} · ${text ? timeAndTag : time}`,
    spoken: [texts.duration(seconds), timeAndTag],
  };
}

const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 64,
    paddingHorizontal: space.md,
    paddingVertical: 10,
  },
  dimmed: { opacity: 0.7 },
  texts: { flex: 1, gap: 2 },
  title: { fontSize: 15, lineHeight: 23 },
  badge: { alignItems: "center", borderRadius: 17, height: 34, justifyContent: "center", width: 34 },
});
