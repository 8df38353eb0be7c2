/*
 * Reads the sessions of a selection page by page and applies a new tag to the loaded rows without
 * reading them again. The question string identifies what is being read; it drives usePages and
 * marks which list a removal belongs to. A tag is written first, and then the rows are either
 * edited at once or given a removal, whose effect runs the slide and drops them at its end.
 */
import { useEffect, useState } from "react";
import { Animated } from "react-native";
import { useTheme } from "react-native-paper";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { StatisticsCursor, StatisticsSessionRow } from "@/intentions/records/statistics";
import { usePlanning } from "@/planning/PlanningProvider";
import { useNativeDriver } from "@/platform/view/animation";
import { usePages } from "@/statistics/kit/usePages";
import { isTaggedWith, type StatisticsSessionSelection, type TagReference } from "./sessionSelection";

const LEAVE_DELAY_MS = 180;
const LEAVE_MS = 260;

/** Rows that slide out of the review. */
export interface Removal {
  target: StatisticsSessionRow;
  question: string;
  progress: Animated.Value;
}

export type SessionLog = ReturnType<typeof useSessionLog>;

/** The rows of a selection, and what a new tag does to them. */
export function useSessionLog(
  { range, tags }: StatisticsSessionSelection,
  isReview: boolean,
  onDataChange: () => void,
) {
  const {
    getStatisticsJourneyDays,
    getStatisticsSessions,
    updateIntentionPathCategory,
    updateSessionCategory,
  } = useIntentions();
  const setPlannedTag = usePlanning((planning) => planning.setLinkedIntentionCategory);
  const [reads, setReads] = useState(0);
  const { scale } = useTheme().animation;
  const filter = { categoryIds: tags.map(({ id }) => id) };
  // reads serves only to alter the string: going from 0 to 1 asks anew for the same range and
  // tags.
  const question = JSON.stringify({ range, filter, reads });
  /** The user has never focused, so no filter is to blame for the empty list. */
  const [isNewcomer, setNewcomer] = useState(false);
  const pages = usePages(question, async (after: StatisticsCursor | null) => {
    const { sessions, cursor } = await getStatisticsSessions(range, filter, after);
    // Checked only on an empty first page, so a log with rows costs no extra read.
    if (!after && sessions.length === 0) setNewcomer((await getStatisticsJourneyDays()).length === 0);
    return { items: sessions, cursor };
  });
  const { edit } = pages;
  const [removal, setRemoval] = useState<Removal | null>(null);
  // A removal from an earlier question is dropped during render, so its slide can't go on to edit
  // the new rows.
  if (removal && removal.question !== question) setRemoval(null);

  useEffect(() => {
    if (!removal) return;
    const slide = Animated.timing(removal.progress, {
      toValue: 1,
      delay: LEAVE_DELAY_MS * scale,
      duration: LEAVE_MS * scale,
      useNativeDriver,
    });
    slide.start(({ finished }) => {
      // A stopped slide leaves the rows alone; otherwise the cleanup below would still lead to an
      // edit.
      if (!finished) return;
      edit((rows) => rows.filter((row) => !isTaggedWith(removal.target, row)));
      setRemoval(null);
    });
    return () => slide.stop();
  }, [edit, removal, scale]);

  /** Rejects when the tag was not written; answers whether rows slide out. */
  async function assign(target: StatisticsSessionRow, tag: TagReference): Promise<boolean> {
    const isWritten = await (target.pathId
      ? updateIntentionPathCategory(target.pathId, tag.id)
      : updateSessionCategory(target.id, tag.id));
    if (!isWritten) throw new Error("Statistics tag assignment was not applied");
    // The next focus on its card in the plan would bring the old tag back.
    const plannedTag = tag.id === UNCLASSIFIED_CATEGORY_ID ? null : tag.id;
    if (target.pathId) setPlannedTag(target.pathId, plannedTag).catch(() => undefined);
    onDataChange();
    // With tag A as the filter, a row given B no longer belongs, while one given A stays; without
    // a filter both stay.
    const stays = tags.length === 0 || filter.categoryIds.includes(tag.id);
    if (isReview && !stays) {
      setRemoval({ target, question, progress: new Animated.Value(0) });
      return true;
    }
    // Either gives the matching rows the new tag or, by returning an empty array to flatMap,
    // leaves them out.
    edit((rows) =>
      rows.flatMap((row) => {
        if (!isTaggedWith(target, row)) return row;
        return stays ? { ...row, categoryId: tag.id, categoryName: tag.name } : [];
      }),
    );
    return false;
  }

  return {
    pages,
    isNewcomer,
    question,
    filter,
    removal,
    assign,
    readAgain: () => setReads((count) => count + 1),
  };
}
