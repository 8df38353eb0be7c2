/*
 * Shows one intention, with its totals at the top and a row for each session below. The activity
 * is read through the paging hook as a list with a single item, which brings the loading state,
 * the failure flag and the retry along. Until that item is there, the page shows a waiting sign, a
 * retry button or a note that the intention is missing. After that, a single list scrolls the head
 * and the sessions together.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { toLocalDayKey } from "@/core/time/days";
import { CalmWait } from "@/core/waiting/CalmWait";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { IntentionPathActivity } from "@/intentions/records/path";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { usePages } from "@/statistics/kit/usePages";

const texts = appStrings.intentions.statistics;

/** One intention with all its sessions. */
export function PathDetails({ pathId }: { pathId: string }) {
  const { colors } = useTheme();
  const getActivity = useIntentions((intentions) => intentions.getIntentionPathActivity);
  // The null cursor says that no page follows. The path's id is the question, so another id starts
  // a new list and an answer for the earlier one is not shown here.
  const reading = usePages(pathId, async () => ({ items: [await getActivity(pathId)], cursor: null }));
  // Undefined while nothing has been read, after a failure, and when the reading found no
  // activity.
  const [activity] = reading.items;
  // Loading is true from the first render and again during a retry, so neither the button nor the
  // note about a missing intention flashes up before the answer.
  if (reading.isLoading) return <CalmWait />;
  // Without an activity, the failure flag separates a reading that went wrong, which can be
  // repeated, from one that worked and found nothing.
  if (!activity) {
    return (
      <View style={styles.middle}>
        {reading.hasFailed ? (
          <AppButton mode="outlined" onPress={() => void reading.load()}>
            {appStrings.common.retry}
          </AppButton>
        ) : (
          <MutedText variant="bodyLarge">{texts.pathMissing}</MutedText>
        )}
      </View>
    );
  }
  const { sessions } = activity;
  // These colours follow the theme, so they are made during rendering and cannot sit in the fixed
  // styles below.
  const look = { backgroundColor: colors.surface, borderColor: colors.outlineVariant };
  return (
    <FlatList
      contentContainerStyle={[statisticsStyles.page, styles.content]}
      data={sessions}
      keyExtractor={(session) => session.id}
      ListHeaderComponent={<PathHead activity={activity} />}
      renderItem={({ item, index }) => (
        <View
          accessible
          style={[
            statisticsStyles.line,
            styles.row,
            look,
            index === 0 && styles.first,
            index === sessions.length - 1 && styles.last,
          ]}
        >
          <View style={statisticsStyles.flex}>
            <AppText variant="labelLarge">{statisticsDate(toLocalDayKey(item.startedAt))}</AppText>
            <MutedText>{texts.statuses[item.status]}</MutedText>
          </View>
          <AppText variant="bodyMedium">{texts.duration(item.actualDurationSeconds)}</AppText>
        </View>
      )}
    />
  );
}

/**
 * Scrolls away with the rows because it is the list's header. The number of sessions is counted
 * from the same array that the rows are drawn from, while the total time comes ready with the
 * activity.
 */
function PathHead({
  activity: { path, category, sessions, totalFocusSeconds },
}: {
  activity: IntentionPathActivity;
}) {
  return (
    <>
      <StatisticsCard>
        <View>
          <AppText accessibilityRole="header" variant="titleLarge">
            {path.title}
          </AppText>
          <MutedText variant="bodyMedium">{category.name}</MutedText>
        </View>
        <FigureStrip
          figures={[
            { label: texts.pathTotal, value: texts.compactDuration(totalFocusSeconds) },
            { label: texts.pathSessionCount, value: String(sessions.length) },
          ]}
        />
        {path.nextStep ? (
          <MutedText variant="bodyMedium">{appStrings.intentions.journey.nextStep(path.nextStep)}</MutedText>
        ) : null}
      </StatisticsCard>
      <SectionLabel style={styles.label}>{texts.pathSessions}</SectionLabel>
    </>
  );
}

/**
 * The rows join into one card. Each draws its sides and its bottom line, and the first adds the
 * top, so neighbours share a single line instead of doubling it. A lone session is both first and
 * last and gets all four round corners.
 */
const styles = StyleSheet.create({
  middle: { alignItems: "center", flex: 1, justifyContent: "center", padding: space.xl },
  content: { paddingBottom: space.xxl, paddingTop: space.xxs },
  label: { paddingBottom: space.xs, paddingTop: space.lg },
  row: {
    borderBottomWidth: 1,
    borderLeftWidth: 1,
    borderRightWidth: 1,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
  },
  first: { borderTopLeftRadius: radius.card, borderTopRightRadius: radius.card, borderTopWidth: 1 },
  last: { borderBottomLeftRadius: radius.card, borderBottomRightRadius: radius.card },
});
