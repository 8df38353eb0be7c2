import { changeFields, createSignal } from "@/core/state/signal";
import type { IntentionContinuation } from "@/intentions/closure/closureState";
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
}

const EMPTY: IntentionDraftState = {
  text: "",
  isEdited: false,
  isFieldFocused: false,
  continuation: null,
  planned: null,
};

/** What stands in the intention field, and where it came from. */
export function createIntentionDraft(text: string) {
  const state = createSignal<IntentionDraftState>({ ...EMPTY, text });
  function change(next: Partial<IntentionDraftState>) {
    changeFields(state, next);
    // Exercises show it and start with it.
    if (next.text !== undefined) publishFocusStartDraft(next.text);
  }
  return {
    state,
    change,
    write: (next: string) => change({ text: next, isEdited: true, continuation: null, planned: null }),
    clear: () => change(EMPTY),
    resume({ intention, pathId, sourceSessionId }: IntentionContinuation) {
      change({ ...EMPTY, text: intention, continuation: { pathId, sourceSessionId } });
    },
    choosePlanned: (planned: PlanningFocusRequest, text = "") => change({ ...EMPTY, text, planned }),
  };
}

export type IntentionDraft = ReturnType<typeof createIntentionDraft>;
