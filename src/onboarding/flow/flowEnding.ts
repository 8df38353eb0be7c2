/*
 * Saves the answers, chooses where the user lands and hands over to the gate. When a reminder is
 * offered, the landing waits inside reminderAsk until the user answers, and is then carried out by
 * land. A landing on first packs opens the finale, which is still part of the flow, while the
 * others leave it at once. The busy flag holds off actions during waits, and handedOff does so
 * after the flow has ended.
 */
import type { Href } from "expo-router";
import { startPacks } from "@/cards/packs/examUnits";
import { EXPERIMENT_IDS, studyFocusLanding } from "@/cards/packs/packExperiments";
import { firstCardsHref, packStartFailure } from "@/cards/packs/packSaver";
import { focusCommitmentFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { trackOnboardingExperiment, trackOnboardingStep } from "../onboardingAnalytics";
import { offersReminderAsk, reminderTimeChoices, suggestedReminderTime } from "../reminder/reminderTimes";
import type { FlowCore } from "./flowCore";
import type { FlowState, Landing } from "./flowState";
import { choicesOf, landsOnCards, studies, studyOf } from "./flowSteps";

/** After the last step: the choices are saved, a reminder is offered, and the user lands in the app. */
export function createFlowEnding(core: FlowCore) {
  const { state, change, gate } = core;

  async function complete() {
    // Stays set through all the waits below, until the reminder ask or the finale clears it or
    // handedOff takes over.
    change({ busy: true });
    core.stopVoice();
    focusCommitmentFeedback();
    const now = state.get();
    // A failed save is swallowed, so that the user still reaches the landing.
    await gate.saveFlowChoices(...choicesOf(now)).catch(() => undefined);
    const landing = chooseLanding(now);
    if (landing.to !== "session") await core.showCardsTab().catch(() => undefined);
    const permission = await core.readPermission();
    if (!offersReminderAsk(permission, now.shelf.experiments.reminderAsk === "on")) return land(landing);

    const timeMinutes = suggestedReminderTime(new Date(core.clock.now()));
    // A landing on "start" counts as cards here, since only "session" is about focus.
    const kind = landing.to === "session" ? "focus" : "cards";
    change({
      busy: false,
      reminderAsk: { kind, times: reminderTimeChoices(timeMinutes), timeMinutes, landing },
    });
    core.move("smile");
    trackOnboardingStep("reminder");
  }

  function land(landing: Landing) {
    if (landing.to === "cards") return leaveToCards(null);
    // The first pack is preselected. It exists because chooseLanding gives "start" only with at
    // least one pack.
    if (landing.to === "start") {
      change({
        busy: false,
        reminderAsk: null,
        finale: { ...landing, pick: landing.picks[0]!, failure: null },
      });
      core.move("smile");
      return trackOnboardingStep("first_cards");
    }
    change({ handedOff: true });
    if (core.isOpenedByLink()) gate.finishFlow();
    else gate.finishFlowToFirstRound();
  }

  function leaveToCards(target: Href | null) {
    change({ handedOff: true });
    if (core.isOpenedByLink()) gate.finishFlow();
    else gate.finishFlowToCards(target);
  }

  // The "!" marks lean on core.on: the "reminder" and "finale" stages must come only while
  // reminderAsk or finale is set.
  const operations = {
    pickTime: core.on("reminder", ({ reminderAsk }, timeMinutes: number) => {
      selectionFeedback();
      change({ reminderAsk: { ...reminderAsk!, timeMinutes } });
    }),
    allowReminder: core.on("reminder", async ({ reminderAsk }) => {
      const { kind, timeMinutes, landing } = reminderAsk!;
      change({ busy: true });
      focusCommitmentFeedback();
      // A refusal changes only the tracked step; the user lands either way.
      trackOnboardingStep((await core.setReminder(kind, timeMinutes)) ? "reminder_on" : "reminder_denied");
      land(landing);
    }),
    remindLater: core.on("reminder", ({ reminderAsk }) => {
      selectionFeedback();
      trackOnboardingStep("reminder_later");
      land(reminderAsk!.landing);
    }),
    pickPack: core.on("finale", ({ finale }, id: string) => {
      // An unknown id leaves the pick as it was.
      const pick = finale!.picks.find((pack) => pack.id === id);
      selectionFeedback();
      if (pick) change({ finale: { ...finale!, pick, failure: null } });
    }),
    startFirstCards: core.on("finale", async ({ finale }) => {
      // The last failure goes, so that the next one is told anew.
      change({ busy: true, finale: { ...finale!, failure: null } });
      focusCommitmentFeedback();
      trackOnboardingStep("first_cards_start");
      try {
        // The flow is left only after the pack has become a deck, because the link needs the
        // deck's id.
        leaveToCards(firstCardsHref(await core.startPack(finale!.pick)));
      } catch (error) {
        const failure = packStartFailure(error);
        trackOnboardingStep(failure === "connection" ? "first_cards_offline" : "first_cards_failed");
        // Clearing busy lets the user try again or pick another pack.
        change({ busy: false, finale: { ...finale!, failure } });
      }
    }),
    browse: core.on("finale", (now) => {
      selectionFeedback();
      trackOnboardingStep("first_cards_library");
      const units = studyOf(now).units.map(({ id }) => id);
      leaveToCards({ pathname: "/cards-library", params: { units: units.join(",") } });
    }),
    tryTest: core.on("finale", ({ finale }) => {
      selectionFeedback();
      leaveToCards({ pathname: "/cards-test", params: { subject: finale!.unit.id } });
    }),
    restore: core.on("any", () => {
      change({ handedOff: true });
      core.stopVoice();
      gate.finishFlowToAccount();
    }),
  };
  return { complete, operations };
}

/**
 * A study flow without a catalog, a unit or packs falls back to the cards landing.
 */
function chooseLanding(state: FlowState): Landing {
  const { catalog } = state.shelf;
  const { isStudyFlow, unit } = studyOf(state);
  if (!isStudyFlow) return { to: goesToCards(state) ? "cards" : "session" };
  const picks = catalog && unit ? startPacks(catalog, unit, state.horizonAnswer) : [];
  return unit && picks.length > 0 ? { to: "start", unit, picks } : { to: "cards" };
}

/** For someone who wants both cards and focus, the server decides. */
function goesToCards({ goals, shelf: { experiments, seed } }: FlowState): boolean {
  if (!studies(goals) || !goals.includes("focus")) return landsOnCards(goals);
  // Without a seed no arm can be drawn, so only a fixed "cards" setting leads to cards; "split"
  // gives the session.
  if (!seed) return experiments.studyFocusLanding === "cards";
  const arm = studyFocusLanding(experiments, seed);
  // Only a real draw is reported to the experiment, not a fixed setting.
  if (experiments.studyFocusLanding === "split")
    trackOnboardingExperiment(EXPERIMENT_IDS.studyFocusLanding, arm);
  return arm === "cards";
}
