import { successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { Intentions } from "@/intentions/store/intentions";
import { draftForScope, EDIT_SCOPES, scopesForSave } from "@/planning/editor/editScopes";
import { editPath, toggleWithPath } from "@/planning/linkedPaths";
import type { PlanningEditScope } from "@/planning/model/occurrenceEdits";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import type { PlanningData } from "@/planning/model/planningData";
import type { Planning } from "@/planning/planningStore";
import { formatShortPlanningDate } from "@/planning/planningWording";

const texts = appStrings.planning.feedback;

export interface Feedback {
  id: number;
  message: string;
  isFailure: boolean;
  /** The data that its change left. Undo is offered only while the plan still is this. */
  undoFrom: PlanningData | null;
}

export interface ScopeChoice {
  occurrence: PlanningOccurrence;
  /** Null for a deletion. */
  draft: PlanningIntentionInput | null;
  scopes: readonly PlanningEditScope[];
}

interface ScreenState {
  /** Null for today, whichever day that is. */
  chosenDay: LocalDayKey | null;
  feedback: Feedback | null;
  /** The last opening stays, as does the last choice, so that a layer can leave with its content. */
  editing: { id: number; occurrence: PlanningOccurrence | null } | null;
  isEditorOpen: boolean;
  choice: ScopeChoice | null;
  isChoiceOpen: boolean;
  isApplying: boolean;
  isMovingPast: boolean;
}

type Paths = Pick<
  Intentions,
  "renameIntentionPath" | "updateIntentionPathCategory" | "updateIntentionPathStatus"
>;

export type ScreenStore = ReturnType<typeof createScreenStore>;

/** What the user does on the planning tab: each change, its linked focus path, and what is told of it. */
export function createScreenStore(planning: Planning, paths: Paths) {
  const state = createSignal<ScreenState>({
    chosenDay: null,
    feedback: null,
    editing: null,
    isEditorOpen: false,
    choice: null,
    isChoiceOpen: false,
    isApplying: false,
    isMovingPast: false,
  });
  const patch = (next: Partial<ScreenState>) => changeFields(state, next);
  let lastId = 0;

  function selectDay(day: LocalDayKey) {
    patch({ chosenDay: day === toLocalDayKey(Date.now()) ? null : day });
  }

  function tell(message: string, undoFrom: PlanningData | null = null) {
    patch({ feedback: { id: (lastId += 1), message, undoFrom, isFailure: message === texts.failed } });
  }

  const fail = () => tell(texts.failed);

  /** Answers the data that the change left; null when it changed nothing, and so has nothing to undo. */
  async function change(operation: () => Promise<void>): Promise<PlanningData | null> {
    const before = planning.getLatestData();
    await operation();
    const after = planning.getLatestData();
    return after === before ? null : after;
  }

  async function toggle(occurrence: PlanningOccurrence) {
    const after = await change(() => toggleWithPath(planning, paths, occurrence));
    successFeedback();
    // Undo would not take the path's new status back.
    const undoFrom = occurrence.linkedPathId ? null : after;
    tell(occurrence.status === "open" ? texts.completed : texts.reopened, undoFrom);
  }

  async function schedule(occurrence: PlanningOccurrence, day: LocalDayKey) {
    const after = await change(() => planning.moveOccurrence(occurrence, day));
    successFeedback();
    tell(texts.scheduledFor(formatShortPlanningDate(day)), after);
  }

  async function movePast(occurrences: readonly PlanningOccurrence[], today: LocalDayKey) {
    const after = await change(() => planning.moveOccurrences(occurrences, today));
    successFeedback();
    tell(texts.movedToToday(occurrences.length), after);
    selectDay(today);
  }

  /** Not what the user has opened since: a slow save can be left. */
  function close(saved: ScreenState["editing"]) {
    if (state.get().editing === saved) patch({ isEditorOpen: false, isChoiceOpen: false });
  }

  async function create(draft: PlanningIntentionInput) {
    const { editing } = state.get();
    await planning.createIntention(draft);
    successFeedback();
    close(editing);
    if (draft.scheduledDate) selectDay(draft.scheduledDate);
    else tell(texts.savedUnscheduled);
  }

  async function update(
    occurrence: PlanningOccurrence,
    draft: PlanningIntentionInput,
    scope: PlanningEditScope,
  ) {
    const { editing } = state.get();
    const input = draftForScope(planning.getLatestData(), occurrence, draft, scope);
    const after = await change(() => planning.updateOccurrence(occurrence, input, scope));
    const isPathEdited = await editPath(paths, occurrence, draft);
    successFeedback();
    close(editing);
    const day = draft.scheduledDate;
    if (day === occurrence.occurrenceDate) return;
    if (!day) return tell(texts.savedUnscheduled);
    selectDay(day);
    // Undo would not take the path's new title or tag back.
    tell(texts.scheduledFor(formatShortPlanningDate(day)), isPathEdited ? null : after);
  }

  async function remove(occurrence: PlanningOccurrence, scope: PlanningEditScope) {
    const { editing } = state.get();
    const after = await change(() => planning.deleteOccurrence(occurrence, scope));
    successFeedback();
    close(editing);
    tell(texts.archived, after);
  }

  /** A second tap while the first is at work does nothing. */
  async function once(flag: "isApplying" | "isMovingPast", work: () => Promise<void>) {
    if (state.get()[flag]) return;
    patch({ [flag]: true });
    await work().catch(fail);
    patch({ [flag]: false });
  }

  return {
    state,
    selectDay,
    toggleIntention: (occurrence: PlanningOccurrence) => toggle(occurrence).catch(fail),
    scheduleUnscheduled: (occurrence: PlanningOccurrence, day: LocalDayKey) =>
      schedule(occurrence, day).catch(fail),
    movePastIntentionsToToday: (occurrences: readonly PlanningOccurrence[], today: LocalDayKey) =>
      once("isMovingPast", () => movePast(occurrences, today)),
    reorder: (ids: readonly string[]) => planning.reorderIntentions(ids).catch(fail),

    openEditor: (occurrence: PlanningOccurrence | null) =>
      patch({ editing: { id: (lastId += 1), occurrence }, isEditorOpen: true }),
    closeEditor: () => patch({ isEditorOpen: false, isChoiceOpen: false }),
    /** A failure goes back to the editor, which tells it unless it was left. */
    async saveEditor(occurrence: PlanningOccurrence | null, draft: PlanningIntentionInput): Promise<void> {
      if (!occurrence?.isRecurring) {
        const { editing } = state.get();
        try {
          return await (occurrence ? update(occurrence, draft, "all") : create(draft));
        } catch (error) {
          if (!state.get().isEditorOpen || state.get().editing !== editing) fail();
          throw error;
        }
      }
      patch({ choice: { occurrence, draft, scopes: scopesForSave(occurrence, draft) }, isChoiceOpen: true });
    },
    /** A one-time intention goes without a question: it can be brought back. */
    async requestDelete(occurrence: PlanningOccurrence): Promise<void> {
      if (!occurrence.isRecurring) return once("isApplying", () => remove(occurrence, "all"));
      patch({ choice: { occurrence, draft: null, scopes: EDIT_SCOPES }, isChoiceOpen: true });
    },
    async applyScope(scope: PlanningEditScope): Promise<void> {
      const { choice, isChoiceOpen } = state.get();
      if (!choice || !isChoiceOpen) return;
      const { occurrence, draft } = choice;
      await once("isApplying", () => (draft ? update(occurrence, draft, scope) : remove(occurrence, scope)));
    },
    cancelScope: () => patch({ isChoiceOpen: false }),

    async undo({ undoFrom }: Feedback): Promise<void> {
      if (undoFrom !== planning.getLatestData()) return tell(texts.nothingToUndo);
      await planning
        .undoLastMutation()
        .then((isUndone) => tell(isUndone ? texts.undone : texts.nothingToUndo), fail);
    },
    dismissFeedback(feedback: Feedback) {
      if (state.get().feedback === feedback) patch({ feedback: null });
    },
  };
}
