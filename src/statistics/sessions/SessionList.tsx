/*
 * Renders the log's rows as a scrolling list of cards with a heading wherever the day changes, and
 * explains an empty result. Rows, paging state and a running removal all come from the log;
 * presses go back to the parent. During a removal the cards of the leaving sessions follow the
 * shared progress value and the cards are disabled, until the log drops the rows. An empty list is
 * put into words only once loading has ended without failure.
 */
import { Animated, FlatList, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { appStrings } from "@/core/texts/appStrings";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import { useWindowSize } from "@/platform/view/window";
import { MutedText } from "@/statistics/kit/MutedText";
import { PagesFooter } from "@/statistics/kit/PagesFooter";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { SessionCard } from "./SessionCard";
import { isTaggedWith } from "./sessionSelection";
import type { SessionLog } from "./useSessionLog";

const { timeline } = appStrings.intentions;

interface Props {
  log: SessionLog;
  isReview: boolean;
  onPress: (row: StatisticsSessionRow) => void;
  /** Given while tags narrow the list. */
  onClearTags?: () => void;
}

export function SessionList({
  log: { pages, isNewcomer, question, removal },
  isReview,
  onPress,
  onClearTags,
}: Props) {
  const { colors } = useTheme();
  const { width } = useWindowSize();
  const rows = pages.items;
  // Both styles follow the one progress value: in a window 400 wide, progress 0.5 gives opacity
  // 0.5 and a shift of -200. Using the window's width takes a card past the frame, which is at
  // most 640 wide and clips its content.
  const leaving = removal && {
    opacity: removal.progress.interpolate({ inputRange: [0, 1], outputRange: [1, 0] }),
    transform: [
      { translateX: removal.progress.interpolate({ inputRange: [0, 1], outputRange: [0, -width] }) },
    ],
  };
  // Keying the list by question mounts it afresh for a new selection, so it doesn't keep the old
  // scroll position. extraData is needed because a removal starts without changing the rows array.
  // The heading test also works for the first row, where rows[-1] is undefined and so differs from
  // the item's day. Headings sit outside the animated view and stay put while cards slide.
  return (
    <View style={[styles.frame, { backgroundColor: colors.elevation.level1 }]}>
      <FlatList
        contentContainerStyle={styles.content}
        data={rows}
        extraData={removal}
        initialNumToRender={14}
        key={question}
        keyExtractor={(row) => row.id}
        ListEmptyComponent={
          pages.isLoading || pages.hasFailed ? null : (
            <EmptyLog
              hasMore={pages.cursor !== null}
              isNewcomer={isNewcomer}
              isReview={isReview}
              onClearTags={onClearTags}
            />
          )
        }
        ListFooterComponent={<PagesFooter pages={pages} />}
        renderItem={({ item, index }) => (
          <View style={styles.row}>
            {item.day === rows[index - 1]?.day ? null : (
              <SectionLabel style={styles.day}>{statisticsDate(item.day)}</SectionLabel>
            )}
            <Animated.View style={removal && isTaggedWith(removal.target, item) && leaving}>
              <SessionCard
                disabled={removal !== null}
                item={item}
                onPress={() => onPress(item)}
                reviewUnclassified={isReview}
              />
            </Animated.View>
          </View>
        )}
      />
    </View>
  );
}

type EmptyLogProps = Pick<Props, "isReview" | "onClearTags"> & { hasMore: boolean; isNewcomer: boolean };

/**
 * The order matters: with isReview set and no rows loaded, a remaining cursor means further pages
 * may hold work, so completion is claimed only when hasMore is false. isNewcomer counts only
 * outside that mode.
 */
function emptyLogWords({ isReview, hasMore, isNewcomer }: EmptyLogProps): [title: string, hint: string] {
  if (isReview && hasMore) return [texts.reviewMoreTitle, texts.reviewMoreHint];
  if (isReview) return [texts.reviewCompleteTitle, texts.reviewCompleteHint];
  return isNewcomer
    ? [timeline.emptyTitle, timeline.emptyDescription]
    : [texts.emptySessions, texts.adjustSessionFilters];
}

function EmptyLog(props: EmptyLogProps) {
  const { isReview, isNewcomer, onClearTags } = props;
  const { colors } = useTheme();
  const [title, hint] = emptyLogWords(props);
  const icon = isReview ? "tag-check-outline" : isNewcomer ? "timer-outline" : "calendar-search";
  return (
    <View style={styles.empty}>
      <View style={[styles.well, { backgroundColor: colors.primaryContainer }]}>
        <Icon color={colors.primary} size={32} source={icon} />
      </View>
      <AppText style={statisticsStyles.centred} variant="titleMedium">
        {title}
      </AppText>
      <MutedText style={statisticsStyles.centred} variant="bodyMedium">
        {hint}
      </MutedText>
      {onClearTags ? <AppButton onPress={onClearTags}>{texts.clearTags}</AppButton> : null}
    </View>
  );
}

/**
 * flexGrow on both the content and the empty state lets the message fill the frame and sit in its
 * middle.
 */
const styles = StyleSheet.create({
  frame: {
    alignSelf: "center",
    borderRadius: radius.card,
    flex: 1,
    maxWidth: 640,
    overflow: "hidden",
    width: "100%",
  },
  content: { flexGrow: 1, paddingBottom: space.sm, paddingHorizontal: space.sm },
  row: { paddingTop: space.xs },
  day: { paddingBottom: space.xs, paddingHorizontal: space.xs, paddingTop: space.xs },
  empty: { alignItems: "center", flexGrow: 1, gap: space.xs, justifyContent: "center", padding: space.xl },
  well: {
    alignItems: "center",
    borderRadius: 36,
    height: 72,
    justifyContent: "center",
    marginBottom: space.xs,
    width: 72,
  },
});
