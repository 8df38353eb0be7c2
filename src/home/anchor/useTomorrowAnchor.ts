/*
 * Holds the kept record in state, null until the first load has finished, and derives from it the
 * anchor for the given day and the suggested minutes. Saving runs in two steps: the intention is
 * created in planning first, and then the anchor that points to it goes into the record and into
 * state. A failure before or during creation is answered with "error", while a record that can't
 * be written doesn't change the answer.
 */
import { useEffect, useRef, useState } from "react";
import type { LocalDayKey } from "@/core/time/days";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { usePlanning } from "@/planning/PlanningProvider";
import {
  anchorForDay,
  anchorIntentionKey,
  EMPTY_TOMORROW_ANCHOR_RECORD,
  normalizeAnchorTitle,
  suggestAnchorMinutes,
  type TomorrowAnchor,
  type TomorrowAnchorRecord,
} from "./tomorrowAnchor";
import { loadTomorrowAnchorRecord, updateTomorrowAnchorRecord } from "./tomorrowAnchorRecord";

/**
 * "planned" means saved without a reminder, whether none was asked for or permission wasn't
 * granted.
 */
export type AnchorAnswer = "error" | "planned" | "reminder";

/** Tomorrow's first intention, and what saves one as a planned intention. */
export function useTomorrowAnchor(tomorrow: LocalDayKey) {
  const { hasToday: isPlanningReady, createIntention, requestReminderPermission } = usePlanning();
  const [record, setRecord] = useState<TomorrowAnchorRecord | null>(null);
  // A ref rather than state, because a second call in the same render must already see it.
  const isSaving = useRef(false);

  // The flag keeps a load that ends after unmounting from setting state.
  useEffect(() => {
    let isGone = false;
    void loadTomorrowAnchorRecord().then((loaded) => {
      if (!isGone) setRecord(loaded);
    });
    return () => {
      isGone = true;
    };
  }, []);

  /** Without minutes there is no reminder; nor is there one when notifications are refused. */
  async function save(text: string, minutes: number | null): Promise<AnchorAnswer> {
    const title = normalizeAnchorTitle(text);
    // Blocks a second save while one is running, so that a double press doesn't create two
    // intentions.
    if (!title || isSaving.current || !isPlanningReady) return "error";
    isSaving.current = true;
    try {
      // A failing request counts as a refusal: with minutes 480 and no grant, the intention is
      // still saved and the answer is "planned".
      const permission = minutes === null ? null : await requestReminderPermission().catch(() => null);
      const reminderMinutes = permission === "granted" ? minutes : null;
      const createdAt = Date.now();
      // The same key goes to createIntention and into intentionId below, which ties the anchor to
      // its intention.
      const key = anchorIntentionKey(tomorrow, createdAt);
      const input = {
        title,
        notes: "",
        scheduledDate: tomorrow,
        recurrence: createPlanningRecurrence(),
        reminderMinutes,
        categoryId: null,
        focusPlan: null,
      };
      // Must come before keep, so that no anchor is recorded for an intention that failed.
      await createIntention(input, key);
      await keep({
        createdAt,
        day: tomorrow,
        intentionId: `imported-${key}`,
        minutes: reminderMinutes,
        title,
      });
      return reminderMinutes === null ? "planned" : "reminder";
    } catch {
      return "error";
    } finally {
      isSaving.current = false;
    }
  }

  /** The planned intention exists by now: the card shows it, also when this can't be written. */
  async function keep(anchor: TomorrowAnchor) {
    // Replaces the anchor alone, so the other fields of the record, such as starts, survive.
    const withAnchor = (current: TomorrowAnchorRecord) => ({ ...current, anchor });
    const written = await updateTomorrowAnchorRecord(withAnchor).catch(() => null);
    setRecord((shown) => written ?? withAnchor(shown ?? EMPTY_TOMORROW_ANCHOR_RECORD));
  }

  return {
    isReady: isPlanningReady && record !== null,
    existing: anchorForDay(record, tomorrow),
    suggestions: suggestAnchorMinutes(record?.starts ?? []),
    save,
  };
}
