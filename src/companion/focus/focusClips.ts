/*
 * Builds the clips that the companion can play: a path, a length in seconds and the words spoken,
 * chosen by tone and cue or by tone and plant state. The lengths are kept in tables here, while
 * the words come from the text modules, so both must have an entry for the same keys. When the
 * module loads, each cue in each tone is checked for sound, and a single one that can't sound
 * makes the readiness flag false for all. The lines about the plant are not part of that check.
 */
import { canSound } from "@/companion/voice/canSound";
import { type Clip, createClip } from "@/companion/voice/clip";
import { growthStrings } from "@/core/texts/growthStrings";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { type WylaFocusTone, wylaFocusTones } from "./focusCompanionSettings";
import type { PlantStatus } from "./plantStatus";

/**
 * Seconds by cue and tone. The keys are also the file names and the source of the cue type, so
 * renaming one changes the path that is looked up. A cue added here takes part in the readiness
 * check.
 */
const CUE_SECONDS = {
  focus_round_start_first: { calm: 9.091, spiritual: 12.121, direct: 10.998 },
  focus_round_start_middle_01: { calm: 7.706, spiritual: 10.762, direct: 7.706 },
  focus_round_start_middle_02: { calm: 7.393, spiritual: 10.188, direct: 11.076 },
  focus_round_start_final: { calm: 6.844, spiritual: 9.326, direct: 10.606 },
  focus_rescue_early_urge: { calm: 10.371, spiritual: 14.106, direct: 12.278 },
  focus_rescue_mid_pause: { calm: 9.482, spiritual: 10.841, direct: 11.311 },
  focus_goal_gradient_01: { calm: 5.486, spiritual: 7.471, direct: 7.889 },
  focus_goal_gradient_02: { calm: 5.721, spiritual: 7.628, direct: 7.158 },
  focus_break_zeigarnik_first: { calm: 11.964, spiritual: 13.087, direct: 11.807 },
  focus_break_zeigarnik_next: { calm: 8.281, spiritual: 10.031, direct: 7.967 },
  focus_break_return: { calm: 7.079, spiritual: 8.986, direct: 6.922 },
  focus_session_complete_closure: { calm: 11.964, spiritual: 15.647, direct: 17.006 },
  focus_tap_early_01: { calm: 11.807, spiritual: 13.479, direct: 11.729 },
  focus_tap_early_02: { calm: 14.524, spiritual: 14.602, direct: 15.229 },
  focus_tap_mid_01: { calm: 15.804, spiritual: 17.319, direct: 16.118 },
  focus_tap_mid_02: { calm: 15.882, spiritual: 18.442, direct: 15.882 },
  focus_tap_mid_03: { calm: 12.826, spiritual: 15.073, direct: 13.087 },
  focus_tap_late_01: { calm: 13.401, spiritual: 13.636, direct: 12.748 },
  focus_tap_late_02: { calm: 13.166, spiritual: 13.949, direct: 12.826 },
  focus_tap_crisis_deal: { calm: 16.927, spiritual: 16.274, direct: 16.509 },
  focus_tap_deep_rounds: { calm: 14.524, spiritual: 18.678, direct: 15.229 },
  focus_tap_during_break: { calm: 13.479, spiritual: 14.838, direct: 12.591 },
  focus_growth_intro: { calm: 11.5, spiritual: 15.2, direct: 11.8 },
  focus_growth_first_bloom: { calm: 9.718, spiritual: 9.326, direct: 7.811 },
} as const;

/**
 * Each pair is in the order of the line index: the first length belongs to the file ending in 01,
 * the second to 02.
 */
const POT_SECONDS = {
  sprout: { calm: [4.6, 4.1], spiritual: [4.5, 4.1], direct: [2.14, 2.99] },
  growing: { calm: [3.6, 4.4], spiritual: [3.6, 3.1], direct: [2.324, 2.636] },
  nearBloom: { calm: [3.4, 2.591], spiritual: [2.725, 2.671], direct: [2.372, 2.6] },
  bloomed: { calm: [2.853, 2.807], spiritual: [3.2, 3.1], direct: [2.08, 2.489] },
  skipped: { calm: [6, 7.1], spiritual: [6.3, 7.2], direct: [6.7, 7.1] },
} as const;

/**
 * The calm recordings lie directly in the common folder; the other two tones have a folder within
 * it.
 */
const FOLDERS = { calm: "companion", spiritual: "companion/spiritual", direct: "companion/direct" } as const;

export type FocusCue = keyof typeof CUE_SECONDS;

/**
 * For the direct tone and focus_break_return this gives companion/direct/focus_break_return, 6.922
 * seconds long, with the direct wording.
 */
export function focusCompanionRecording(tone: WylaFocusTone, cue: FocusCue): Clip {
  return createClip(`${FOLDERS[tone]}/${cue}`, CUE_SECONDS[cue][tone], wylaFocusStrings.toneCues[tone][cue]);
}

/** Whether each line is recorded in each tone, so that he can speak without having been touched. */
export const focusCompanionAudioReady = wylaFocusTones.every((tone) =>
  Object.keys(CUE_SECONDS).every((cue) => canSound(focusCompanionRecording(tone, cue as FocusCue), true)),
);

/** One of the two lines about a plant in that state. */
export function potCompanionRecording(tone: WylaFocusTone, status: PlantStatus, index: 0 | 1): Clip {
  // File numbers begin at 1 and the index at 0, and one state is spelt differently in file names:
  // nearBloom with index 1 becomes focus_pot_near_bloom_02.
  const file = `focus_pot_${status === "nearBloom" ? "near_bloom" : status}_0${index + 1}`;
  return createClip(
    `${FOLDERS[tone]}/${file}`,
    POT_SECONDS[status][tone][index],
    growthStrings.potStatus[tone][status][index]!,
  );
}
