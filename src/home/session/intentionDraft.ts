import { changeFields, createSignal } from "@/core/state/signal";
import type { IntentionContinuation } from "@/intentions/closure/closureState";
import { toIntentionMatchKey } from "@/intentions/records/intentionMatch";
import type { PlanningFocusPlan } from "@/intentions/records/planningOccurrence";
import { type PlanningFocusRequest, publishFocusStartDraft } from "@/timer/session/focusStartRequest";

interface IntentionDraftState {
  text: string;
  /** The user has written something that no record knows yet. */
  isEdited: boolean;
  isFieldFocused: boolean;
  /** The kept intention that the next start takes up again. */
  continuation: Pick<IntentionContinuation, "pathId" | "sourceSessionId"> | null;
  /** The planned intention that was chosen for the next start. */
  planned: PlanningFocusRequest | null;
  /** Its own timer, for the next cycle. A cycle that has started holds its settings itself. */
  focusPlan: PlanningFocusPlan | null;
  /** That timer was asked for by itself, and so stays when the intention changes. */
  isPlanKept: boolean;
  /** The next cycle is a meditation of this name, not focus. */
  meditation: string | null;
  /** The next cycle is one short round, as the welcome has promised to someone who was long away. */
  isShortCycle: boolean;
  /** A planned intention that waits for the user's word before it replaces what they wrote. */
  replacement: PlanningFocusRequest | null;
  /** Focus starts as soon as the timer has taken this draft's settings. */
  isStartDue: boolean;
}

const EMPTY: IntentionDraftState = {
  text: "",
  isEdited: false,
  isFieldFocused: false,
  continuation: null,
  planned: null,
  focusPlan: null,
  isPlanKept: false,
  meditation: null,
  isShortCycle: false,
  replacement: null,
  isStartDue: false,
};

/** What stands in the intention field, and where it came from. */
export function createIntentionDraft(text: string) {
  const state = createSignal<IntentionDraftState>({ ...EMPTY, text });
  function change(next: Partial<IntentionDraftState>) {
    changeFields(state, next);
    // Exercises show it and start with it.
    if (next.text !== undefined) publishFocusStartDraft(next.text);
  }
  function keptPlan() {
    const { focusPlan, isPlanKept } = state.get();
    return isPlanKept && focusPlan ? { focusPlan, isPlanKept } : { focusPlan: null, isPlanKept: false };
  }
  function choosePlanned(planned: PlanningFocusRequest) {
    const { title, focusPlan } = planned.occurrence;
    change({ ...EMPTY, text: title, planned, ...(focusPlan ? { focusPlan } : keptPlan()) });
  }
  const clear = () => change({ ...EMPTY, ...keptPlan() });
  return {
    state,
    change,
    write: (next: string) =>
      change({
        text: next,
        isEdited: true,
        continuation: null,
        planned: null,
        meditation: null,
        ...keptPlan(),
      }),
    clear,
    /** The next intention may stand there already. */
    clearAnswered(intention: string) {
      if (toIntentionMatchKey(state.get().text) === toIntentionMatchKey(intention)) clear();
    },
    resume({ intention, pathId, sourceSessionId }: IntentionContinuation) {
      change({ ...EMPTY, ...keptPlan(), text: intention, continuation: { pathId, sourceSessionId } });
    },
    /** What the user has written stays, as the meditation's own words. */
    meditate(title: string) {
      const { text, isEdited } = state.get();
      change({ ...EMPTY, ...keptPlan(), text: isEdited && text.trim() ? text : title, meditation: title });
    },
    choosePlanned,
    offerPlanned(request: PlanningFocusRequest) {
      const { text: written, isEdited } = state.get();
      const isOther = toIntentionMatchKey(written) !== toIntentionMatchKey(request.occurrence.title);
      if (isEdited && written.trim() && isOther) change({ replacement: request });
      else choosePlanned(request);
    },
  };
}

export type IntentionDraft = ReturnType<typeof createIntentionDraft>;
