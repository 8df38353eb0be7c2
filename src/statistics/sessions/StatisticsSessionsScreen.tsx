/*
 * Ties the session log together: filters and list on the main page, path details over it, and
 * dialogs for one session, its tag and the tag catalogue. The selection held here feeds
 * useSessionLog, whose rows go to the list; a press there opens the details or, for an
 * unclassified row in the work list, the tag dialog at once. A new tag is written through the log,
 * while renames and deletions in the catalogue are carried into the selection and followed by a
 * fresh read. What is open lives in separate state values, which the back action closes one layer
 * at a time.
 */
import { useIsFocused } from "expo-router";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { appStrings } from "@/core/texts/appStrings";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import type {
  StatisticsFilter,
  StatisticsPeriod,
  StatisticsRange,
} from "@/intentions/records/statisticsPeriod";
import { type CategoryCatalogChange, JourneyCategoryDialog } from "@/intentions/tags/JourneyCategoryDialog";
import { usePlanning } from "@/planning/PlanningProvider";
import { Coverable } from "@/statistics/kit/Coverable";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { PathDetails } from "./PathDetails";
import { SessionDetailsDialog } from "./SessionDetailsDialog";
import { SessionFilters } from "./SessionFilters";
import { SessionList } from "./SessionList";
import {
  initialStatisticsSessionSelection,
  type StatisticsSessionSelection,
  type TagReference,
} from "./sessionSelection";
import { tagRemoval } from "./tagRemoval";
import { useSessionLog } from "./useSessionLog";

const SAVED_NOTICE_MS = 2500;

/** What the log opens with; afterwards it keeps its own selection. */
export interface SessionLogRequest {
  range: StatisticsRange;
  /**
   * Its day, if set, replaces both ends of the range and makes the period a custom one, whatever
   * period is passed.
   */
  filter: StatisticsFilter;
  /** The name of the filter's tag. */
  label: string;
  /**
   * Without it the selection starts as a custom period over the range's own days.
   */
  period?: StatisticsPeriod;
  /** A work list: a press asks for the tag at once. */
  reviewUnclassified?: boolean;
}

interface Props extends SessionLogRequest {
  onClose: () => void;
  /** A tag was changed, so the figures are stale. */
  onDataChange: () => void;
  onExport: (range: StatisticsRange, filter: StatisticsFilter, tagsLabel: string) => void;
}

export function StatisticsSessionsScreen({
  range,
  filter,
  label,
  period,
  reviewUnclassified: isReview = false,
  onClose,
  onDataChange,
  onExport,
}: Props) {
  const { getCategoryPage, createCategory, renameCategory, deleteCategory } = useIntentions();
  const clearPlannedTag = usePlanning((planning) => planning.clearCategoryReferences);
  const [selection, setSelection] = useState(() =>
    initialStatisticsSessionSelection(range, filter, label, period),
  );
  // Merges into the current state instead of the rendered one, so two changes in quick succession
  // both survive.
  const select = (change: Partial<StatisticsSessionSelection>) =>
    setSelection((current) => ({ ...current, ...change }));
  const log = useSessionLog(selection, isReview, onDataChange);
  const [pathId, setPathId] = useState<string | null>(null);
  const [detailed, setDetailed] = useState<StatisticsSessionRow | null>(null);
  const [target, setTarget] = useState<StatisticsSessionRow | null>(null);
  const [isManagingTags, setManagingTags] = useState(false);
  // The count is the snackbar's key: a second save mounts a new one, so its time starts over even
  // if the first is still visible.
  const [notice, setNotice] = useState({ count: 0, isShown: false });

  function closeTags() {
    setTarget(null);
    setManagingTags(false);
  }

  // Closes the topmost layer first: the tag dialog, then the details, then the path. Only with
  // none of them open does the screen itself close.
  function back() {
    if (target || isManagingTags) closeTags();
    else if (detailed) setDetailed(null);
    else if (pathId) setPathId(null);
    else onClose();
  }
  useBackAction(useIsFocused(), back);

  function askForTag(row: StatisticsSessionRow) {
    selectionFeedback();
    // The details give way to the tag dialog, so closing that one leads to the list and not back
    // to the details.
    setDetailed(null);
    setTarget(row);
  }

  // A failed write rejects through to the dialog that called. The notice is for rows that slide
  // out; where log.assign answers false, the list has already been edited and no notice appears.
  async function assign(tag: TagReference) {
    if (target && (await log.assign(target, tag)))
      setNotice(({ count }) => ({ count: count + 1, isShown: true }));
  }

  function followTag(change: CategoryCatalogChange) {
    // No session has a new tag yet.
    if (change.kind === "created") return;
    if (change.kind === "deleted") {
      const { categoryId } = change.result;
      // Dropping the last tag leaves an empty list, which stands for all tags.
      select({ tags: selection.tags.filter(({ id }) => id !== categoryId) });
      // The plan may still refer to the deleted tag. A failure here is swallowed and not waited
      // for, so the log is read again regardless.
      clearPlannedTag(categoryId).catch(() => undefined);
    } else {
      // A renamed tag keeps its id, so the question built from ids stays the same; it takes the
      // explicit read below to bring the new name into the rows.
      select({ tags: selection.tags.map((tag) => (tag.id === change.category.id ? change.category : tag)) });
    }
    log.readAgain();
    onDataChange();
  }

  // Together these hold back the export until the list has rows and has loaded without failure.
  const { items, isLoading, hasFailed } = log.pages;
  // Two tags A and B give "A · B" as the label for the export; with none it falls back to the
  // wording for all.
  const tagsLabel = selection.tags.map(({ name }) => name).join(" · ") || texts.allTags;
  return (
    <View style={statisticsStyles.flex}>
      <ScreenHeader
        backLabel={pathId ? texts.backToSessions : texts.backToStatistics}
        onBack={back}
        style={[statisticsStyles.page, statisticsStyles.header]}
        title={pathId ? texts.intentionDetails : isReview ? texts.addTags : texts.sessionLog}
        trailing={
          pathId || isReview ? null : (
            <View style={styles.tools}>
              <IconButton
                accessibilityLabel={appStrings.intentions.timeline.manageCategories}
                icon="tag-edit-outline"
                onPress={() => setManagingTags(true)}
                style={statisticsStyles.iconButton}
              />
              <IconButton
                accessibilityLabel={texts.exportCsv}
                disabled={items.length === 0 || isLoading || hasFailed}
                icon="file-delimited-outline"
                onPress={() => onExport(selection.range, log.filter, tagsLabel)}
                style={statisticsStyles.iconButton}
              />
            </View>
          )
        }
      />
      <View style={statisticsStyles.flex}>
        <Coverable isCovered={pathId !== null}>
          <View style={[statisticsStyles.page, styles.body]}>
            <SessionFilters offersTags={!isReview} onChange={select} selection={selection} />
            <SessionList
              isReview={isReview}
              log={log}
              onClearTags={!isReview && selection.tags.length > 0 ? () => select({ tags: [] }) : undefined}
              onPress={(row) =>
                isReview && row.categoryId === UNCLASSIFIED_CATEGORY_ID ? askForTag(row) : setDetailed(row)
              }
            />
          </View>
        </Coverable>
        {pathId ? <PathDetails pathId={pathId} /> : null}
      </View>

      {detailed ? (
        <SessionDetailsDialog
          onClose={() => setDetailed(null)}
          onPath={(id) => {
            // Closed first, as the dialog would otherwise still lie over the path details.
            setDetailed(null);
            setPathId(id);
          }}
          onTag={() => askForTag(detailed)}
          row={detailed}
        />
      ) : null}
      <JourneyCategoryDialog
        {...(target && tagRemoval(target))}
        assignmentHint={target?.pathId ? texts.assignPathTagHint : texts.assignSessionTagHint}
        getCategoryPage={getCategoryPage}
        mode={target ? "assign" : isManagingTags ? "manage" : null}
        onCatalogChange={followTag}
        onClose={closeTags}
        onCreateCategory={createCategory}
        onDeleteCategory={deleteCategory}
        onRenameCategory={renameCategory}
        onSelectCategory={assign}
        selectedCategoryId={target?.categoryId ?? null}
      />
      <AppSnackbar
        duration={SAVED_NOTICE_MS}
        key={notice.count}
        onDismiss={() => setNotice({ ...notice, isShown: false })}
        tone="success"
        visible={notice.isShown}
      >
        {texts.classificationSaved}
      </AppSnackbar>
    </View>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, paddingBottom: space.sm },
  tools: { flexDirection: "row-reverse" },
});
