/*
 * Keeps the saved and the parked thoughts in one signal for the screens and turns user actions
 * into changes of the stored records. An action never writes thoughts into that signal: it changes
 * the records, and their subscription runs publish, which derives the visible state anew. A
 * reminder is planned after a successful save and withdrawn once no saved thought is left to show.
 * Until start has run and the vault has loaded, changes to the vault are answered with a failure.
 */
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal } from "@/core/state/signal";
import type { RecordStorage } from "@/core/storage/blankAsMissing";
import { toLocalDayKey } from "@/core/time/days";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { waitForReadinessStorage } from "@/readiness/readinessStorage";
import { readParkedThoughts, updateParkedThoughts } from "./parkedThoughts";
import { createThoughtDraft } from "./thoughtDraft";
import { mergeThoughts, type ThoughtVaultEntry } from "./thoughtEntries";
import { dismissThoughtSuggestions, eligibleThoughts } from "./thoughtSuggestions";
import {
  addThought,
  EMPTY_THOUGHT_VAULT,
  isVaultReminderPending,
  normalizeThoughtText,
  removeThought,
  type VaultThought,
} from "./thoughtVaultRecord";
import { createVaultRecords } from "./vaultRecords";
import { createVaultReminder, type ReminderNotification } from "./vaultReminder";

export type CreateIntention = (input: PlanningIntentionInput, importId: string) => Promise<unknown>;

interface Needs {
  storage: RecordStorage;
  notification: ReminderNotification;
  now(): number;
  /** Null while the plan has not loaded. */
  getPlanning(): CreateIntention | null;
}

export interface ThoughtVaultState {
  isReady: boolean;
  hasLoadError: boolean;
  /** The parked thoughts and what was seen have loaded too. */
  suggestionsReady: boolean;
  thoughts: readonly VaultThought[];
  allThoughts: readonly ThoughtVaultEntry[];
  /** As of the last change: a reminder of the saved thoughts is still to come. */
  isReminderPending: boolean;
  /** Once there is something to show for it: the thoughts, or that they could not be loaded. */
  isReviewRequested: boolean;
  isReviewPresented: boolean;
}

type ThoughtRef = Pick<ThoughtVaultEntry, "source" | "id">;

/** Owns the saved and the parked thoughts. No operation throws: a failure is an answer. */
export function createThoughtVaultStore({ storage, notification, now, getPlanning }: Needs) {
  const { records, load, start, changeVault, changeSuggestions } = createVaultRecords(storage, now);
  const { draft, clear, guardSave } = createThoughtDraft();
  const state = createSignal<ThoughtVaultState>({
    isReady: false,
    hasLoadError: false,
    suggestionsReady: false,
    thoughts: EMPTY_THOUGHT_VAULT.thoughts,
    allThoughts: [],
    isReminderPending: false,
    isReviewRequested: false,
    isReviewPresented: false,
  });
  // Holds keys such as "vault:a1" while planSavedThought runs, so a second tap on the same thought
  // fails at once instead of running beside the first.
  const beingPlanned = new Set<string>();
  let wantsReview = false;
  // The parked list that allThoughts was last merged from. It is compared by reference in publish,
  // so it must be set there with each merge.
  let mergedParked = records.get().parked;

  const getVault = () => records.get().vault ?? EMPTY_THOUGHT_VAULT;
  // Reads the merged list from the state, not from the records, so after a change of the records
  // it is current only once publish has run.
  const getSuggestions = (at: number) =>
    eligibleThoughts(state.get().allThoughts, records.get().suggestions, at);
  // Only saved thoughts count, since the reminder is about them. A suggestions record that has not
  // loaded gives false, but an empty list gives true, even before the vault has loaded.
  const isAllSeen = () =>
    records.get().suggestions !== null && !getSuggestions(now()).some(({ source }) => source === "vault");
  // Turns a failed wait into false. The operation itself goes on, so follow-ups hang on the
  // original promise and not on this one.
  const inTime = (operation: Promise<boolean>) => waitForReadinessStorage(operation).catch(() => false);

  // While a review is requested, or when there is nothing unseen, a save plans no reminder.
  const isWanted = () => !wantsReview && !isAllSeen();
  const reminder = createVaultReminder({ notification, now, getVault, changeVault, isWanted });

  // Keeps the array of allThoughts when neither source list has changed by reference. A mere
  // change of wantsReview thus gives readers the same array and costs no merge. Parked thoughts
  // that have not loaded are merged as an empty list.
  function publish() {
    const { vault, parked, suggestions, hasLoadError } = records.get();
    const { thoughts } = getVault();
    const isSameList = thoughts === state.get().thoughts && parked === mergedParked;
    mergedParked = parked;
    changeFields(state, {
      isReady: vault !== null,
      hasLoadError,
      suggestionsReady: vault !== null && parked !== null && suggestions !== null,
      thoughts,
      allThoughts: isSameList ? state.get().allThoughts : mergeThoughts(thoughts, parked ?? []),
      isReminderPending: isVaultReminderPending(getVault(), now()),
      isReviewRequested: wantsReview && (vault !== null || hasLoadError),
    });
  }

  records.subscribe(() => {
    // Must come first: isAllSeen reads the merged list that this call renews.
    publish();
    // The test of reminderAt also ends the circle: cancel sets it to null, which changes the
    // records and leads back here, where nothing more is to be done.
    if (getVault().reminderAt !== null && isAllSeen()) void reminder.cancel();
  });

  // wantsReview lives outside the records, so nobody else would publish it. A request made before
  // loading is kept and shows once the vault or a load error is there.
  function setReviewWanted(isReviewWanted: boolean) {
    wantsReview = isReviewWanted;
    publish();
  }

  /** With an `id`, a second save under the same one adds nothing. */
  async function saveThought(written: string, id?: string): Promise<"empty" | "saved" | "failed"> {
    const text = normalizeThoughtText(written);
    if (!text) return "empty";
    const isSaved = await guardSave(text, async () => {
      const savedAt = now();
      // A save at 1000 gets an id such as "thought-1000-k3f9x2ab"; the random part tells apart
      // thoughts saved in the same millisecond.
      const thought = {
        id: id ?? `thought-${savedAt}-${Math.random().toString(36).slice(2, 10)}`,
        text,
        savedAt,
      };
      // The duplicate is looked for inside the queued change, where earlier saves are already in
      // the vault. Handing back the same vault skips the write and still answers true, so a
      // repeated save counts as saved.
      const isWritten = await changeVault((vault) =>
        vault.thoughts.some((other) => other.id === thought.id) ? vault : addThought(vault, thought),
      );
      if (isWritten) reminder.planAfterSave();
      return isWritten;
    });
    return isSaved ? "saved" : "failed";
  }

  function completeThought(id: string): Promise<boolean> {
    const removing = changeVault((vault) => removeThought(vault, id));
    // Hangs on the removal and not on the timed wait, so a removal that finishes late still
    // withdraws the reminder. By then getVault already gives the shortened list.
    void removing.then((isDone) => isDone && getVault().thoughts.length === 0 && void reminder.cancel());
    return inTime(removing);
  }

  function removeSavedThought({ source, id }: ThoughtRef): Promise<boolean> {
    // Only the vault's thoughts carry the reminder with them. For parked ones nothing is changed
    // in memory here; createVaultRecords takes in their new list through its subscription.
    if (source === "vault") return completeThought(id);
    return updateParkedThoughts((parked) => parked.filter((thought) => thought.id !== id)).then(
      () => true,
      () => false,
    );
  }

  /** A saved thought becomes an intention for today, a parked one an intention without a day. */
  async function planSavedThought({ source, id }: ThoughtRef): Promise<"added" | "failed"> {
    // The source is part of the key, so a saved and a parked thought with equal ids do not block
    // each other.
    const key = `${source}:${id}`;
    const createIntention = getPlanning();
    if (!createIntention || beingPlanned.has(key)) return "failed";
    beingPlanned.add(key);
    try {
      const isSaved = source === "vault";
      // Saved thoughts come from memory, parked ones are read again. If the thought is gone by
      // now, no intention is made.
      const thought = (isSaved ? getVault().thoughts : await readParkedThoughts()).find(
        (one) => one.id === id,
      );
      if (!thought) return "failed";
      const input = {
        title: thought.text,
        notes: "",
        recurrence: createPlanningRecurrence(),
        scheduledDate: isSaved ? toLocalDayKey(now()) : null,
        reminderMinutes: null,
      };
      // Under this id a second attempt makes no second intention.
      await waitForReadinessStorage(createIntention(input, isSaved ? id : `parked-${id}`));
      // The thought goes only after the intention has been made, so a failure in between loses
      // nothing. If just the removal fails, the answer is "failed" although the intention exists.
      return (await removeSavedThought({ source, id })) ? "added" : "failed";
    } catch {
      return "failed";
    } finally {
      // Runs on each way out, also after a failure, so that the thought can be tried again.
      beingPlanned.delete(key);
    }
  }

  async function dismissSuggestions(keys: readonly string[]): Promise<boolean> {
    // With no keys there is nothing to write, and the answer is a success even before the record
    // has loaded.
    if (keys.length === 0) return true;
    const dismissing = changeSuggestions((seen) =>
      dismissThoughtSuggestions(seen, keys, state.get().allThoughts),
    );
    // Also a reminder that is not recorded yet, because it waits for the permission.
    void dismissing.then((isDone) => isDone && isAllSeen() && void reminder.cancel());
    return inTime(dismissing);
  }

  // The vault is tested first, because before it has loaded an empty list does not mean that there
  // is nothing to remind of.
  function removeStrayReminder() {
    const { vault } = records.get();
    if (vault && (vault.thoughts.length === 0 || isAllSeen())) void reminder.cancel();
  }

  return {
    state,
    actions: {
      retryLoad: load,
      getDraft: draft.get,
      subscribeDraft: draft.subscribe,
      updateDraft: draft.set,
      clearDraft: clear,
      getSuggestions,
      dismissSuggestions,
      saveThought,
      completeThought,
      removeSavedThought,
      planSavedThought,
      addThoughtToPlanning: (id: string) => planSavedThought({ source: "vault", id }),
      requestReview: () => setReviewWanted(true),
      dismissReview: () => setReviewWanted(false),
      setReviewPresented: (isReviewPresented: boolean) => changeFields(state, { isReviewPresented }),
    },
    start(): () => void {
      // This start is the one from createVaultRecords, not the method around it. The returned
      // function ends the load and the listener for the app's return; the subscription to the
      // records lasts as long as the store.
      const stops = [start(), onAppReturn(removeStrayReminder)];
      return () => stops.forEach((stop) => stop());
    },
  };
}

export type ThoughtVaultStore = ReturnType<typeof createThoughtVaultStore>;
export type ThoughtVaultActions = ThoughtVaultStore["actions"];
