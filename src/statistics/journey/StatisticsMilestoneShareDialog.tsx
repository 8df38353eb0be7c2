/*
 * Lays out the picture of one reached milestone inside the image share dialog: the brand, a flag
 * in a round well, the title and the date. It keeps no state; the parent mounts it for a chosen
 * milestone and takes it away through onClose.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { fontFamilies, space } from "@/core/look/theme";
import { statisticsStrings } from "@/core/texts/app/statistics";
import { ImageShareDialog, ImageText } from "@/statistics/export/ImageShareDialog";
import { statisticsImageColors } from "@/statistics/kit/statisticsColors";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import type { JourneyMilestone } from "./journeyMilestones";

const texts = statisticsStrings.journey;

export function StatisticsMilestoneShareDialog({
  milestone,
  onClose,
}: {
  milestone: JourneyMilestone;
  onClose: () => void;
}) {
  // The panel is the content of the image, so its colours come from statisticsImageColors and not
  // from the theme hook that the cards on screen use.
  return (
    <ImageShareDialog hint={texts.shareMilestoneHint} onClose={onClose} title={texts.shareMilestoneTitle}>
      <View style={styles.panel}>
        <ImageText style={styles.brand}>{statisticsStrings.imageBrand}</ImageText>
        <View style={styles.well}>
          <Icon color={statisticsImageColors.ink} size={32} source="flag-variant" />
        </View>
        <ImageText>{texts.newMilestone}</ImageText>
        <ImageText style={styles.title}>{texts.milestoneTitle(milestone.kind, milestone.target)}</ImageText>
        <ImageText>{texts.reachedOn(statisticsDate(milestone.reachedOn))}</ImageText>
      </View>
    </ImageShareDialog>
  );
}

/**
 * Sizes are set here by hand, each with its own line height. The well's radius of 32 is half its
 * 64, which makes it a circle.
 */
const styles = StyleSheet.create({
  panel: { gap: space.xxs, paddingHorizontal: space.md, paddingVertical: space.xxl },
  brand: { fontFamily: fontFamilies.bold, fontSize: 18, lineHeight: 28 },
  well: {
    alignItems: "center",
    alignSelf: "center",
    backgroundColor: statisticsImageColors.rule,
    borderRadius: 32,
    height: 64,
    justifyContent: "center",
    marginVertical: space.md,
    width: 64,
  },
  title: { fontFamily: fontFamilies.bold, fontSize: 30, lineHeight: 44 },
});
