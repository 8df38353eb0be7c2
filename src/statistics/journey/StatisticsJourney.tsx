/*
 * Puts the journey page together: a welcome after a break, the hero card, the records, the weeks
 * and a closing section label. It owns the two pieces of state that the cards only ask to change:
 * whether the milestone list is open, and which milestone is being shared. Both are set by
 * callbacks handed to the hero card and cleared when the modal or the dialog closes.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import type { FocusJourney } from "./buildStatisticsJourney";
import { JourneyHero } from "./JourneyHero";
import type { JourneyMilestone } from "./journeyMilestones";
import type { JourneyVisit } from "./journeyVisit";
import { MilestonesList } from "./MilestonesList";
import { RecordsCard } from "./RecordsCard";
import { StatisticsMilestoneShareDialog } from "./StatisticsMilestoneShareDialog";
import { WeeksCard } from "./WeeksCard";

const texts = statisticsStrings.journey;

/** All focus so far, told as a way with milestones. Nothing before the first focus. */
export function StatisticsJourney({ journey, visit }: { journey: FocusJourney; visit: JourneyVisit }) {
  const [isListOpen, setListOpen] = useState(false);
  // Holds the milestone itself and not a flag, so the dialog is mounted with its content and
  // unmounted on null.
  const [shared, setShared] = useState<JourneyMilestone | null>(null);
  const hasNews = visit.gainedSeconds > 0 || visit.newMilestones.length > 0;
  // The effect hangs on the boolean, not on the visit: one vibration when news is there, and none
  // again when a render brings a new visit object or a few more gained seconds.
  useEffect(() => {
    if (hasNews) successFeedback();
  }, [hasNews]);
  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // at each render.
  if (journey.totalSeconds <= 0) return null;

  // The records wait for a second day with focus; with a single day, best day, best week and
  // longest run would all tell of that same day.
  return (
    <View style={statisticsStyles.stack}>
      {journey.welcomeBack ? <Welcome /> : null}
      <JourneyHero
        journey={journey}
        onMilestones={() => setListOpen(true)}
        onShare={setShared}
        visit={visit}
      />
      {journey.focusDays > 1 ? <RecordsCard records={journey.records} /> : null}
      <WeeksCard weeks={journey.weeks} />
      <SectionLabel style={styles.section} tone="strong">
        {texts.periodSection}
      </SectionLabel>
      <StatisticsModal onClose={() => setListOpen(false)} title={texts.milestonesTitle} visible={isListOpen}>
        <MutedText>{texts.milestonesHint}</MutedText>
        <MilestonesList milestones={journey.reached} />
      </StatisticsModal>
      {shared ? <StatisticsMilestoneShareDialog milestone={shared} onClose={() => setShared(null)} /> : null}
    </View>
  );
}

/**
 * Appears when the last focus lies at least JOURNEY_RETURN_MIN_DAYS back. Its button leaves the
 * statistics by going back a page.
 */
function Welcome() {
  const { colors } = useTheme();
  return (
    <StatisticsCard title={texts.welcomeTitle}>
      <AppText style={{ color: colors.onSurfaceVariant, lineHeight: 26 }} variant="bodyMedium">
        {texts.welcomeBody}
      </AppText>
      <AppButton
        contentStyle={statisticsStyles.button}
        icon="timer-outline"
        mode="contained-tonal"
        onPress={() => navigateBack()}
        style={styles.action}
      >
        {texts.welcomeAction}
      </AppButton>
    </StatisticsCard>
  );
}

const styles = StyleSheet.create({
  section: { marginBottom: -space.xs, marginTop: space.sm, paddingHorizontal: space.xxs },
  action: { alignSelf: "flex-end" },
});
