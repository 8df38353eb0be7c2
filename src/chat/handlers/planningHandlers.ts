/*
 * Carries out the chat's planning commands on the plan: create, update, move, complete and delete.
 * A run finds the occurrence that is meant, settles which days of a series it touches and refuses
 * bad arguments before it writes. Updates and completions are passed on to the linked focus path
 * too. The stores are read through get() when needed, so that what is read after an await is
 * current. Beside the runs stand the revision that shows whether a target has changed, the words
 * for its days and, for single intentions, the inverse command.
 */
import type { CommandArgs, CommandHandler, CommandResult } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import type { ClearableField, WylaAction } from "@/chat/plans/wylaAction";
import { groupBy } from "@/core/groupBy";
import { rememberedFor } from "@/core/state/rememberedFor";
import { appStrings } from "@/core/texts/appStrings";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { draftForScope, scopesForSave } from "@/planning/editor/editScopes";
import { editPath, toggleWithPath } from "@/planning/linkedPaths";
import type { PlanningEditScope } from "@/planning/model/occurrenceEdits";
import { findPlanningOccurrence } from "@/planning/model/occurrences";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import { type PlanningData, UNSCHEDULED_OCCURRENCE_KEY } from "@/planning/model/planningData";
import { check, DONE, done, outlineOf, revisionOf } from "./handlerRules";
import { planningDraft } from "./planningDraft";

/**
 * The command's words for a scope and those of the plan. Any other value, null included, finds
 * nothing, and requireScope then refuses it for a series.
 */
const SCOPES = new Map<unknown, PlanningEditScope>([
  ["occurrence", "single"],
  ["future", "future"],
  ["series", "all"],
]);

// A request's guards ask about every id in it, and the plan may hold years.
const intentionsById = rememberedFor(
  (intentions: PlanningData["intentions"]) => new Map(intentions.map((one) => [one.id, one])),
);
/**
 * Grouped by intention, so that a revision needn't walk through the states of the whole plan for
 * every id.
 */
const statesById = rememberedFor((states: PlanningData["occurrenceStates"]) =>
  groupBy(states, (state) => state.intentionId),
);

export function createPlanningHandlers({ planning, intentions }: BridgeStores): HandlersOf<"planning"> {
  /** A deleted intention stays in the plan, so its receipt can still name it. */
  const findIntention = (id: string) => intentionsById(planning.get().data.intentions).get(id);

  // Covers the intention, the state of the named day and an outline of all its states, so a change
  // to any of them can be noticed. Without an id, or with an unknown one, only the readiness of
  // the plan counts.
  function revision({ id, occurrenceDate }: CommandArgs): string {
    const { isReady, data } = planning.get();
    const intention = id == null ? undefined : findIntention(id);
    if (!intention) return revisionOf(isReady);
    const states = statesById(data.occurrenceStates).get(intention.id) ?? [];
    // An intention without a day has its state under a key of its own, which stands in for the
    // missing date.
    const day = occurrenceDate ?? UNSCHEDULED_OCCURRENCE_KEY;
    const own = states.find((state) => state.occurrenceDate === day);
    return revisionOf(isReady, intention, own, outlineOf(states));
  }

  function findOccurrence({ id, occurrenceDate }: CommandArgs): PlanningOccurrence | null {
    const { isReady, hasStorageError, data } = planning.get();
    // With a storage error nothing is found, so the commands that need an occurrence are refused
    // instead of writing to a plan that can't be relied on.
    if (!isReady || hasStorageError || id == null) return null;
    return findPlanningOccurrence(data, { intentionId: id, occurrenceDate: occurrenceDate ?? null });
  }

  // For the runs, which can't go on without an occurrence; inverse uses findOccurrence itself and
  // answers null.
  function requireOccurrence(args: CommandArgs): PlanningOccurrence {
    const occurrence = findOccurrence(args);
    check(occurrence);
    return occurrence;
  }

  async function requireCategory({ categoryId }: CommandArgs) {
    // An empty id needs no lookup: planningDraft turns it into null, which is how a restored
    // intention loses its category.
    if (categoryId) check(await intentions.get().getCategory(categoryId));
  }

  /** As in the editor, a reminder asks for the permission that it needs. */
  async function saved({ time }: CommandArgs): Promise<CommandResult> {
    // Called after the intention is written, so a missing permission never loses the edit. Without
    // a time in the command the user isn't asked at all.
    if (time == null) return DONE;
    const permission = await planning
      .get()
      .requestReminderPermission()
      .catch(() => null);
    // A null comes from the catch and means that asking failed; any other answer but "granted"
    // means that reminders are blocked.
    if (permission !== "granted") return done(permission ? "reminder_blocked" : "reminder_failed");
    // The intention was saved before the permission was there, so its reminder is tried again now.
    // The error flag is read from a fresh state afterwards.
    await planning.get().retryReminders();
    return planning.get().hasReminderError ? done("reminder_failed") : DONE;
  }

  // Has to be asked before the run, as it takes the old values from the occurrence that is still
  // in the plan.
  function inverse(args: CommandArgs): WylaAction | null {
    const occurrence = findOccurrence(args);
    // One edit can't bring a series back, nor take a new one apart.
    if (!occurrence || occurrence.isRecurring || (args.recurrence ?? "none") !== "none") return null;
    // The undo must look for the intention where the edit will have put it. For a move from the
    // 2nd to the 5th, occurrenceDate is the 5th and date is the 2nd.
    const dayAfter = args.clear?.includes("date") ? null : (args.date ?? occurrence.occurrenceDate);
    return { kind: "planning.update", args: { ...argsThatRestore(occurrence), occurrenceDate: dayAfter } };
  }

  // What the commands on an existing occurrence share. The scope given here only serves the
  // wording of the days; a run settles its own, and both must agree for the question to be true.
  const onOccurrence = (
    scopeOf: (args: CommandArgs) => PlanningEditScope | undefined,
    rest: Omit<CommandHandler, "revision">,
  ): CommandHandler => ({
    revision,
    targetTitle: (id) => findIntention(id)?.title,
    targetDays(args) {
      // A single or unknown intention gets no words about days, whatever scope the command names.
      const isRepeated = args.id != null && (findIntention(args.id)?.recurrence.kind ?? "none") !== "none";
      const scope = isRepeated && scopeOf(args);
      return scope ? appStrings.planning.scope[scope] : null;
    },
    ...rest,
  });
  const askedScope = (args: CommandArgs) => SCOPES.get(args.scope);

  /** Which days of a series are meant is the user's to say. */
  function requireScope(args: CommandArgs, { isRecurring }: PlanningOccurrence): PlanningEditScope {
    // Outside a series the scope of the command is ignored, so a missing or odd one does no harm
    // there.
    const scope = isRecurring ? askedScope(args) : "single";
    check(scope);
    return scope;
  }

  return {
    "planning.create": {
      revision,
      // Every check stands before createIntention, so a refused command leaves nothing in the
      // plan. The id of the new intention is derived from the command's id.
      async run(args, id) {
        const draft = planningDraft(args);
        check(planning.get().isReady);
        await requireCategory(args);
        await planning.get().createIntention(draft, `wyla-${id}`);
        return saved(args);
      },
    },
    "planning.update": onOccurrence(askedScope, {
      inverse,
      async run(args) {
        // The only wait before the write comes first: the occurrence, the scope and the draft are
        // then worked out from the plan as it is when updateOccurrence is called.
        await requireCategory(args);
        const occurrence = requireOccurrence(args);
        const scope = requireScope(args, occurrence);
        const draft = planningDraft(args, occurrence);
        // The store's own refusal would count as a storage error, and fail the commands that follow.
        check(!occurrence.isRecurring || fitsScope(occurrence, draft, scope));
        const { data, updateOccurrence } = planning.get();
        // A given count is meant from the edited day on, so the draft goes in untouched: endsAfter
        // 4 on the third day gives four more. Without one, draftForScope fits the draft to the
        // scope, and a series of four keeps its last two.
        const input = args.endsAfter == null ? draftForScope(data, occurrence, draft, scope) : draft;
        await updateOccurrence(occurrence, input, scope);
        // Takes the occurrence as it was before the edit along with the draft, so that the linked
        // path can follow the change.
        await editPath(intentions.get(), occurrence, draft);
        return saved(args);
      },
    }),
    "planning.move": onOccurrence(() => "single", {
      inverse,
      async run(args) {
        // A move needs a day to go to; taking the day away is left to planning.update.
        check(args.date);
        await planning.get().moveOccurrence(requireOccurrence(args), args.date);
        return DONE;
      },
    }),
    "planning.complete": onOccurrence(() => "single", {
      async run(args) {
        const occurrence = requireOccurrence(args);
        // toggleWithPath works in both directions, so without this check a repeated command would
        // open the day again.
        if (occurrence.status !== "completed")
          await toggleWithPath(planning.get(), intentions.get(), occurrence);
        return DONE;
      },
    }),
    "planning.delete": onOccurrence(askedScope, {
      async run(args) {
        const occurrence = requireOccurrence(args);
        // The scope is settled while the arguments are built, so a series without a valid scope is
        // refused before anything is deleted.
        await planning.get().deleteOccurrence(occurrence, requireScope(args, occurrence));
        return DONE;
      },
    }),
  };
}

/**
 * Only asked for occurrences of a series. A draft without a day never fits, not even for a single
 * time that leaves the series.
 */
function fitsScope(occurrence: PlanningOccurrence, draft: PlanningIntentionInput, scope: PlanningEditScope) {
  if (!draft.scheduledDate) return false;
  // One day that leaves its series happens once anyway.
  if (scope === "single" && draft.recurrence.kind === "none") return true;
  return scopesForSave(occurrence, draft).includes(scope);
}

/**
 * For a single intention only, as the recurrence is always "none". Every field is given, since
 * planningDraft keeps the present value of whatever is left out.
 */
function argsThatRestore(occurrence: PlanningOccurrence): CommandArgs {
  const { occurrenceDate: date, reminderMinutes: time, focusPlan } = occurrence;
  // A null alone would count as left out and keep what the edit added. If a time of 600 was set
  // where there was none, only "time" in clear takes it away again.
  const lacks: [ClearableField, unknown][] = [
    ["date", date],
    ["time", time],
    ["focusPlan", focusPlan],
  ];
  // The focus plan brings all four lengths, so that the defaults of recipeOf don't replace the
  // user's own breaks and rounds.
  return {
    id: occurrence.intentionId,
    text: occurrence.title,
    notes: occurrence.notes,
    categoryId: occurrence.categoryId ?? "",
    date,
    time,
    recurrence: "none",
    clear: lacks.filter(([, value]) => value === null).map(([field]) => field),
    ...(focusPlan && {
      minutes: focusPlan.focusMinutes,
      breakMinutes: focusPlan.shortBreakMinutes,
      longBreakMinutes: focusPlan.longBreakMinutes,
      rounds: focusPlan.rounds,
    }),
  };
}
