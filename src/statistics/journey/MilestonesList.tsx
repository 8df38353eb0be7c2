/*
 * Lists reached milestones as rows with a flag, a title and the date they were reached. It turns
 * the given order round, so the input has to run from oldest to newest.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import type { JourneyMilestone } from "./journeyMilestones";

const texts = statisticsStrings.journey;

/** The newest first. */
export function MilestonesList({ milestones }: { milestones: readonly JourneyMilestone[] }) {
  const { colors } = useTheme();
  // The reversal works on a copy. The array belongs to the journey and is read elsewhere, so
  // reversing it in place would change the order for others and flip it again at the next render.
  return (
    <EditorChoiceGroup>
      {milestones.toReversed().map(({ id, kind, target, reachedOn }) => {
        // Title and date feed both the visible texts and the row's label, which a screen reader
        // speaks as one element instead of two.
        const title = texts.milestoneTitle(kind, target);
        const date = statisticsDate(reachedOn);
        return (
          <View
            accessible
            aria-label={texts.milestoneLabel(title, date)}
            key={id}
            role="group"
            style={styles.row}
          >
            <Icon color={colors.primary} size={20} source="flag-variant" />
            <View style={styles.texts}>
              <AppText variant="labelLarge">{title}</AppText>
              <AppText style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
                {texts.reachedOn(date)}
              </AppText>
            </View>
          </View>
        );
      })}
    </EditorChoiceGroup>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 56,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  texts: { flex: 1, gap: 2 },
});
