/*
 * Builds the companion's clips from a table of recordings and the app's transcripts, and takes
 * turns between two wordings where a family has them.
 */
import { readinessTranscripts } from "@/core/texts/app/readinessVoice";
import { type Clip, createClip } from "./clip";

/** File and seconds. */
const LINES = {
  introReadiness: ["intro_readiness_tab", 11.5],
  introMindDump: ["intro_mind_dump", 23.37],
  introDisconnect: ["intro_disconnect", 27.402],
  introVisualFocus: ["intro_visual_focus", 17.2],
  introRecall: ["intro_memory_lock", 19.566],
  introBreathing: ["intro_breathing", 16.666],
  start: ["ready_context_start", 11.3],
  paused: ["ready_context_distracted", 14.5],
  break: ["ready_context_study_break", 10.05],
  vault: ["ready_vault_pending", 8.4],
  done1: ["quick_prep_done_1", 7.001],
  done2: ["quick_prep_done_2", 7.079],
  saved1: ["mind_dump_saved_1", 9.404],
  saved2: ["mind_dump_saved_2", 8.359],
  discarded: ["mind_dump_dissipated", 5.741],
  review: ["mind_dump_review", 10.371],
} as const;

export type CompanionClipId = keyof typeof LINES;

/** What the companion says around the readiness exercises. */
export function companionClip(id: CompanionClipId): Clip {
  // The id finds the words, the table the file: `introRecall` takes its own transcript but plays
  // `intro_memory_lock`. The seconds here give way to a recording's own length where one is
  // bundled.
  const [file, seconds] = LINES[id];
  return createClip(`companion/${file}`, seconds, readinessTranscripts[id]);
}

const variants = { saved: 0, done: 0 };

/** A line that comes often has two wordings, which take turns. */
export function nextCompanionVariant<Family extends keyof typeof variants>(family: Family) {
  // The first call for "saved" gives "saved1", the next "saved2", then "saved1" again. The
  // counters belong to the module, so all callers share the turn.
  return `${family}${variants[family]++ % 2 === 0 ? 1 : 2}` as const;
}
