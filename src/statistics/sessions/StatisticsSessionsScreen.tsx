import { useIsFocused } from "expo-router";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { AppSnackbar } from "@/core/kit/AppSnackbar";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { space } from "@/core/kit/theme";
import { useBackAction } from "@/core/kit/useBackAction";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import type {
  StatisticsFilter,
  StatisticsPeriod,
  StatisticsRange,
} from "@/intentions/records/statisticsPeriod";
import { JourneyCategoryDialog } from "@/intentions/tags/JourneyCategoryDialog";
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
import { useSessionLog } from "./useSessionLog";

const SAVED_NOTICE_MS = 2500;

/** What the log opens with; afterwards it keeps its own selection. */
export interface SessionLogRequest {
  range: StatisticsRange;
  filter: StatisticsFilter;
  /** The name of the filter's tag. */
  label: string;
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
  const [selection, setSelection] = useState(() =>
    initialStatisticsSessionSelection(range, filter, label, period),
  );
  const select = (change: Partial<StatisticsSessionSelection>) =>
    setSelection((current) => ({ ...current, ...change }));
  const log = useSessionLog(selection, isReview, onDataChange);
  const [pathId, setPathId] = useState<string | null>(null);
  const [detailed, setDetailed] = useState<StatisticsSessionRow | null>(null);
  const [target, setTarget] = useState<StatisticsSessionRow | null>(null);
  const [notice, setNotice] = useState({ count: 0, isShown: false });

  function back() {
    if (target) setTarget(null);
    else if (detailed) setDetailed(null);
    else if (pathId) setPathId(null);
    else onClose();
  }
  useBackAction(useIsFocused(), back);

  function askForTag(row: StatisticsSessionRow) {
    selectionFeedback();
    setDetailed(null);
    setTarget(row);
  }

  async function assign(tag: TagReference) {
    if (target && (await log.assign(target, tag)))
      setNotice(({ count }) => ({ count: count + 1, isShown: true }));
  }

  const { items, isLoading, hasFailed } = log.pages;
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
            <IconButton
              accessibilityLabel={texts.exportCsv}
              disabled={items.length === 0 || isLoading || hasFailed}
              icon="file-delimited-outline"
              onPress={() => onExport(selection.range, log.filter, tagsLabel)}
              style={statisticsStyles.iconButton}
            />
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
            setDetailed(null);
            setPathId(id);
          }}
          onTag={() => askForTag(detailed)}
          row={detailed}
        />
      ) : null}
      <JourneyCategoryDialog
        assignmentHint={target?.pathId ? texts.assignPathTagHint : texts.assignSessionTagHint}
        getCategoryPage={getCategoryPage}
        mode={target ? "assign" : null}
        onCatalogChange={() => undefined}
        onClose={() => setTarget(null)}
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

const styles = StyleSheet.create({ body: { flex: 1, paddingBottom: space.sm } });
