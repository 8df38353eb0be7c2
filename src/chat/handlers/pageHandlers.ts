/*
 * Opens the app's pages and starts exercises on command. Both commands end in `showPage`, and its
 * answer decides between done and unavailable. Before that, `navigate` rules out tabs whose
 * content is missing, and `exercise.start` leaves a request that says which exercise is meant.
 */
import { UNAVAILABLE } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import { WYLA_ROUTES } from "@/chat/commands/wylaPlaces";
import { isWylaDestination } from "@/chat/declarations/navigateCommands";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { asOneOf } from "@/core/parse";
import { findBreathingExercise } from "@/readiness/breathing/breathingExercises";
import { isQuickMood } from "@/readiness/quick/quickMoodPlans";
import { requestExerciseStart, STARTABLE_EXERCISES } from "@/readiness/requests/exerciseStartRequest";
import { check, done, revisionOf } from "./handlerRules";
import { showPage } from "./showPage";

export function createPageHandlers(stores: BridgeStores): HandlersOf<"navigate" | "exercise"> {
  // Its result is also the revision of `navigate`, which therefore changes when one of the two
  // tabs appears or goes.
  function hiddenTabs(): string[] {
    const { hasLibrary, hasMeditations } = stores.content.get();
    return [...(hasLibrary ? [] : ["library"]), ...(hasMeditations ? [] : ["meditations"])];
  }

  return {
    navigate: {
      revision: () => revisionOf(hiddenTabs()),
      run({ key, date }) {
        check(isWylaDestination(key));
        const route = WYLA_ROUTES[key];
        const href = key === "planning" && date ? `${route}?day=${date}` : route;
        // A hidden tab ends the test early, so `showPage` isn't even called for it.
        return !hiddenTabs().includes(key) && showPage(href) ? done("opened") : UNAVAILABLE;
      },
    },
    "exercise.start": {
      // The exercises never change; whether one can start now is its screen's to say.
      revision: ({ id }) => revisionOf(findBreathingExercise(id ?? null)?.id),
      // No context lists them, so they have no guard.
      resolveTarget: ({ id }) => (id && findBreathingExercise(id) ? { id } : null),
      run({ key, id, value }) {
        const exercise = asOneOf(key, ["breathing", "quick", "visual"] as const);
        check(exercise);
        // Breathing needs the id of a known exercise, and the other two must come without an id.
        // The next check allows a value only for "quick", where it has to be a known mood.
        check(exercise === "breathing" ? findBreathingExercise(id ?? null) : id == null);
        check(value == null || (exercise === "quick" && isQuickMood(value)));
        // Filed before the page opens, so that the request is there when the screen appears. After
        // the checks at most one of `id` and `value` is set, so `variant` is the breathing
        // exercise, the mood or null.
        requestExerciseStart({ exercise, variant: id ?? value ?? null });
        return showPage(STARTABLE_EXERCISES[exercise].route) ? done("exercise_requested") : UNAVAILABLE;
      },
    },
  };
}
