/*
 * Runs the intention, protection and cards steps: each handler reads the shared flow state,
 * changes it, and lets the companion react. Reactions come as beats queued through `core.later`;
 * once a beat is in `beats`, the spoken line turns from question to answer. An intention goes from
 * asking or writing to sprouting, and waits there until `endSprout` makes it seeded.
 */
import { WYLA_GLANCE_LEAD_MS } from "@/companion/figure/wylaLeadTimes";
import { focusCommitmentFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import type { Halo } from "../figure/OnboardingWyla";
import { trackOnboardingStep } from "../onboardingAnalytics";
import type { FlowCore } from "./flowCore";
import type { Beat, FlowState } from "./flowState";

/** From the end of the sprout's film. */
const CHEER_AFTER_MS = 520;
/**
 * Counted from the same moment as the cheer, so the beat comes 1100 ms after that move (1620 -
 * 520).
 */
const PLANTED_AFTER_MS = 1620;
const PROTECTED_AFTER_MS = 900;
const KEPT_AFTER_MS = 700;

/** The intention and the demos, and how the companion answers them. */
export function createFlowScenes(core: FlowCore) {
  const { state, change } = core;

  function reach(beat: Beat, afterMs: number) {
    // The beats are read when the timer fires, not when it is set, so one that was added during
    // the wait is kept.
    core.later(afterMs, () => change({ beats: [...state.get().beats, beat] }));
  }

  function lightPot(tone: Halo["tone"]) {
    const { halo, potGlance } = state.get();
    // `lit` rises with each call, so two glows of the same tone still differ: no halo gives 1, the
    // next gives 2.
    change({ halo: { lit: (halo?.lit ?? 0) + 1, tone }, potGlance: potGlance + 1 });
  }

  /** Where a sprout stands he looks at it first, and speaks then. */
  function react(beat: Beat, tone: Halo["tone"], afterMs: number) {
    if (state.get().intentionPhase !== "seeded") return reach(beat, afterMs);
    lightPot(tone);
    // The longer delay wins, so the beat never comes before the glance has had its lead.
    reach(beat, Math.max(afterMs, WYLA_GLANCE_LEAD_MS));
  }

  function plant({ intentionPhase }: FlowState, text: string) {
    // A second tap during or after the sprout must not replace the intention or start the film
    // again.
    if (intentionPhase === "sprouting" || intentionPhase === "seeded" || !text.trim()) return;
    selectionFeedback();
    core.stopVoice();
    change({ intention: text.trim(), intentionPhase: "sprouting" });
  }

  return {
    plant: core.on("intention", plant),
    writeOwn: core.on("intention", ({ intentionPhase }) => {
      if (intentionPhase !== "asking") return;
      selectionFeedback();
      change({ intention: "", intentionPhase: "writing" });
    }),
    typeIntention(intention: string) {
      if (state.get().intentionPhase === "writing") change({ intention });
    },
    /** A blank field gives the ready intentions back. Putting the keyboard away plants a written one. */
    leaveField: core.on("intention", (now, by: "blur" | "keyboard") => {
      // A blur with text in the field changes nothing: the phase stays "writing" and the text is
      // kept.
      if (now.intentionPhase !== "writing") return;
      if (!now.intention.trim()) change({ intentionPhase: "asking" });
      else if (by === "keyboard") plant(now, now.intention);
    }),
    endSprout() {
      if (state.get().intentionPhase !== "sprouting") return;
      change({ intentionPhase: "seeded" });
      core.later(CHEER_AFTER_MS, () => core.move("cheer"));
      reach("planted", PLANTED_AFTER_MS);
    },
    lock: core.on("protection", ({ locked }) => {
      if (locked) return;
      change({ locked: true });
      focusCommitmentFeedback();
      react("protected", "protect", PROTECTED_AFTER_MS);
    }),
    readFile() {
      trackOnboardingStep("cards_upload");
      core.move("ponder");
    },
    flipCard: () => trackOnboardingStep("cards_flip"),
    keepCard: core.on("cards", ({ cardGraded }, grade: string) => {
      trackOnboardingStep(`cards_${grade}`);
      // Every grade is tracked, but only the first one sets the flag and queues "kept".
      if (cardGraded) return;
      change({ cardGraded: true });
      react("kept", "keep", KEPT_AFTER_MS);
    }),
    bloom: () => lightPot("keep"),
  };
}
