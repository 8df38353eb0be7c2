/*
 * Lists the period's tags with their time and share, and leads from each to its sessions. The list
 * arrives ready in the snapshot and is shown in the order given; folding only cuts it off. Whether
 * it is expanded belongs to the parent, so a tap on the toggle changes nothing until the new prop
 * arrives. Below the rows stand the review of untagged sessions and AutomaticTaggingLink, which
 * may draw nothing.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { StatisticsCategory, StatisticsSnapshot } from "@/intentions/records/statistics";
import { Dot } from "@/statistics/kit/Dot";
import { MutedText } from "@/statistics/kit/MutedText";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsTagColor } from "@/statistics/kit/statisticsColors";
import { StatisticsLink } from "@/statistics/kit/StatisticsLink";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { Track } from "@/statistics/kit/Track";
import { AutomaticTaggingLink } from "./AutomaticTaggingLink";

/**
 * Up to five tags are all shown and need no toggle. With six, the folded card shows five rows and
 * a link that names the full count of 6.
 */
const FOLDED_TAGS = 5;

interface Props {
  snapshot: StatisticsSnapshot;
  expanded: boolean;
  /**
   * Receives the wanted state, not a request to flip the current one.
   */
  onExpanded: (expanded: boolean) => void;
  onTag: (tag: StatisticsCategory) => void;
  /**
   * Gets the untagged category itself, from which the parent builds its filter.
   */
  onReview: (untagged: StatisticsCategory) => void;
}

export function TagsCard({
  snapshot: { categories, seconds },
  expanded,
  onExpanded,
  onTag,
  onReview,
}: Props) {
  // Searched in the full list, so the review link stays even when the untagged row is folded away.
  const untagged = categories.find(({ id }) => id === UNCLASSIFIED_CATEGORY_ID);
  return (
    <StatisticsCard subtitle={categories.length === 0 ? texts.noTags : undefined} title={texts.tagsTitle}>
      <View style={styles.rows}>
        {(expanded ? categories : categories.slice(0, FOLDED_TAGS)).map((tag) => (
          <CategoryRow key={tag.id} onPress={() => onTag(tag)} tag={tag} total={seconds} />
        ))}
        {categories.length > FOLDED_TAGS ? (
          <StatisticsLink
            expanded={expanded}
            icon="tag-multiple-outline"
            onPress={() => onExpanded(!expanded)}
            title={expanded ? texts.showFewerTags : texts.showAllTags(categories.length)}
          />
        ) : null}
        {untagged ? (
          <StatisticsLink
            icon="tag-plus-outline"
            onPress={() => onReview(untagged)}
            title={texts.reviewUnclassified}
          />
        ) : null}
        <AutomaticTaggingLink />
      </View>
    </StatisticsCard>
  );
}

function CategoryRow({
  tag,
  total,
  onPress,
}: {
  tag: StatisticsCategory;
  /**
   * Seconds of the whole period, not of the visible rows, so the shares stay the same when the
   * list is folded.
   */
  total: number;
  onPress: () => void;
}) {
  const { colors, dark } = useTheme();
  const color = statisticsTagColor(tag.color, dark);
  // A period of 0 seconds would otherwise divide by zero and give NaN for the track and the label.
  const part = total > 0 ? tag.seconds / total : 0;
  // Only the text is rounded; the track gets the exact part. 1500 of 4500 seconds read as 33%, and
  // three such tags add up to 99%. A tag with 10 seconds of an hour reads as 0% but still has its
  // row.
  const share = Math.round(part * 100);
  return (
    <Pressable
      accessibilityHint={texts.showSessions}
      aria-label={`${tag.name}. ${texts.categoryValue(texts.duration(tag.seconds), share)}`}
      onPress={onPress}
      role="button"
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={statisticsStyles.line}>
        <Dot color={color} size={10} />
        <AppText numberOfLines={1} style={statisticsStyles.flex} variant="labelLarge">
          {tag.name}
        </AppText>
        <AppText variant="bodyMedium">{texts.tagDuration(tag.seconds)}</AppText>
        <MutedText style={[statisticsStyles.number, styles.share]}>{`${share}%`}</MutedText>
        <Icon color={colors.onSurfaceVariant} size={18} source="chevron-left" />
      </View>
      <Track fill={{ backgroundColor: color }} height={4} progress={part} />
    </Pressable>
  );
}

/**
 * The negative margins take back part of the rows' own vertical padding at both ends of the list.
 * The minimum width of the share keeps the durations beside it aligned for short percentages.
 */
const styles = StyleSheet.create({
  rows: { marginBottom: -space.xs, marginTop: -space.xxs },
  row: { gap: space.xs, paddingVertical: 10 },
  pressed: { opacity: 0.65 },
  share: { minWidth: 30, textAlign: "left" },
});
