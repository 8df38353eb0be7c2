/*
 * Draws the main card of the journey: the lifetime total, what is new since the last visit, the
 * way to the next milestone and a link to those already reached. The figures come ready-made from
 * the journey and the visit, and the card holds no state; taps go back to the parent, which opens
 * the list or the share dialog. Parts without content are left out, so a card without news, next
 * target or reached milestones shrinks to the total and its meta line.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { canShareStatisticsImage } from "@/statistics/export/shareStatistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { Rule } from "@/statistics/kit/Rule";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsTones } from "@/statistics/kit/statisticsColors";
import { StatisticsLink } from "@/statistics/kit/StatisticsLink";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { Track } from "@/statistics/kit/Track";
import type { FocusJourney } from "./buildStatisticsJourney";
import type { JourneyMilestone, JourneyNextMilestone } from "./journeyMilestones";
import type { JourneyVisit } from "./journeyVisit";
import { LifetimeCount } from "./LifetimeCount";
import { NewsLine } from "./NewsLine";

const texts = statisticsStrings.journey;

/**
 * The journey holds the totals up to now, while the visit holds what changed since the last look.
 * The parent must keep both from the same moment, or the gain would not fit the total.
 */
interface Props {
  journey: FocusJourney;
  visit: JourneyVisit;
  onMilestones: () => void;
  onShare: (milestone: JourneyMilestone) => void;
}

/**
 * The total is counted up from the visit's previous seconds. The group around it carries the final
 * duration as its label, so a screen reader gets one steady value instead of the numbers that pass
 * during the animation. After the last target next is null, and the rule and the bar go with it.
 */
export function JourneyHero({ journey, visit, onMilestones, onShare }: Props) {
  const { totalSeconds, next, reached } = journey;
  return (
    <StatisticsCard>
      <View>
        <MutedText variant="bodyMedium">{texts.lifetime}</MutedText>
        <View
          accessible
          aria-label={`${texts.lifetime}: ${statisticsStrings.duration(totalSeconds)}`}
          role="group"
        >
          <LifetimeCount from={visit.previousSeconds} total={totalSeconds} />
        </View>
        <MutedText style={styles.meta}>{texts.lifetimeMeta(journey.focusDays, journey.rounds)}</MutedText>
      </View>
      {visit.gainedSeconds > 0 ? (
        <NewsLine icon="sprout" size={20} text={texts.gained(visit.gainedSeconds)} />
      ) : null}
      {visit.newMilestones.length > 0 ? (
        <NewMilestones milestones={visit.newMilestones} onShare={onShare} />
      ) : null}
      {next ? <NextMilestone next={next} /> : null}
      {reached.length > 0 ? (
        <View style={styles.lastLink}>
          <Rule />
          <StatisticsLink
            icon="flag-checkered"
            onPress={onMilestones}
            title={texts.milestones(reached.length)}
          />
        </View>
      ) : null}
    </StatisticsCard>
  );
}

/**
 * Needs at least one milestone, which the length check in JourneyHero ensures; the share button
 * relies on it when it takes the first of the newest. The box is one accessible element only where
 * sharing is not possible: grouped as one, it would hide the button inside it from screen readers.
 */
function NewMilestones({ milestones, onShare }: { milestones: JourneyMilestone[] } & Pick<Props, "onShare">) {
  const theme = useTheme();
  const { colors } = theme;
  // Expects the oldest first and shows at most two, the newest on top: of a, b and c it names c
  // and b, while the heading still counts three. The slice is a copy, so reversing it leaves the
  // visit's own array in order.
  const newest = milestones.slice(-2).reverse();
  return (
    <View
      accessible={!canShareStatisticsImage}
      aria-live="polite"
      style={[styles.news, { backgroundColor: statisticsTones(theme).inset }]}
    >
      <View style={[styles.flag, { backgroundColor: colors.primaryContainer }]}>
        <Icon color={colors.onPrimaryContainer} size={22} source="flag-variant" />
      </View>
      <View style={styles.newsTexts}>
        <AppText style={{ color: colors.onSurfaceVariant }} variant="labelMedium">
          {milestones.length > 1 ? texts.newMilestones(milestones.length) : texts.newMilestone}
        </AppText>
        {newest.map(({ id, kind, target }) => (
          <AppText key={id} variant="titleMedium">
            {texts.milestoneTitle(kind, target)}
          </AppText>
        ))}
      </View>
      {canShareStatisticsImage ? (
        <AppButton
          compact
          contentStyle={statisticsStyles.button}
          icon="share-variant-outline"
          onPress={() => onShare(newest[0]!)}
        >
          {texts.shareMilestone}
        </AppButton>
      ) : null}
    </View>
  );
}

/**
 * Progress is a fraction from 0 to 1, spoken as a rounded share of 100: one day of three gives
 * 1/3, read as 33. The fill asks for a width of at least 2%, so that a target barely begun still
 * shows a trace of colour.
 */
function NextMilestone({ next: { kind, target, remaining, progress } }: { next: JourneyNextMilestone }) {
  const color = useTheme().colors.onSurfaceVariant;
  const title = texts.milestoneTitle(kind, target);
  // The same words stand under the bar and serve as its spoken value, so what is seen and what is
  // heard cannot drift apart.
  const left = texts.remaining(kind, remaining);
  return (
    <>
      <Rule />
      <View style={styles.next}>
        <View style={statisticsStyles.line}>
          <Icon color={color} size={20} source="flag-variant-outline" />
          <AppText style={{ color }} variant="bodySmall">
            {texts.nextMilestone}
          </AppText>
          <AppText numberOfLines={2} style={styles.nextTitle} variant="labelLarge">
            {title}
          </AppText>
        </View>
        <Track
          fill={{ minWidth: "2%" }}
          progress={progress}
          spoken={{
            label: `${texts.nextMilestone}: ${title}`,
            now: Math.round(progress * 100),
            max: 100,
            text: left,
          }}
        />
        <MutedText>{left}</MutedText>
      </View>
    </>
  );
}

/**
 * The news box wraps: the texts ask for 110 and grow into free room, and when flag, texts and
 * button do not fit side by side, the button moves to a line of its own. The flag's radius is half
 * its size, which makes it a circle.
 */
const styles = StyleSheet.create({
  meta: { marginTop: -space.xs },
  lastLink: { gap: space.xxs, marginBottom: -space.sm },
  news: {
    alignItems: "center",
    borderRadius: radius.row,
    columnGap: space.xs,
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    padding: space.sm,
  },
  flag: { alignItems: "center", borderRadius: 22, height: 44, justifyContent: "center", width: 44 },
  newsTexts: { flexBasis: 110, flexGrow: 1, gap: 2 },
  next: { gap: space.xs },
  nextTitle: { flex: 1, textAlign: "left" },
});
