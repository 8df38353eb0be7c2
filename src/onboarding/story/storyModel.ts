import { spokenWordCount, type WordTimeline, wordTimeline } from "@/companion/speech/transcript";

export const STORY_BEAT_COUNT = 3;
export const LAST_BEAT = STORY_BEAT_COUNT - 1;
/** How long each beat's shot lasts while stills stand in for the films. */
export const STORY_SHOT_SECONDS = [8, 8, 3] as const;
/** Seconds into each beat's shot at which its first word shows. */
export const STORY_WORDS_AFTER = [1.2, 0.8, 0.4] as const;

/** A timeline spreads its words over 0.92 of the length it is given. */
const SECONDS_PER_WORD = 0.3 / 0.92;

/** A beat's shot plays once; then its loop repeats until the user taps. */
export interface StoryState {
  beat: number;
  phase: "shot" | "loop";
}

export const STORY_START: StoryState = { beat: 0, phase: "shot" };
export const STORY_END: StoryState = { beat: LAST_BEAT, phase: "loop" };

export interface BeatSchedule {
  text: string;
  /** The positions of the words after which a new row starts. */
  breaksAfter: number[];
  timeline: WordTimeline;
}

export function storyShotEnded(state: StoryState): StoryState {
  return state.phase === "shot" ? { beat: state.beat, phase: "loop" } : state;
}

/** A tap first brings out the words that are still to come, and only then moves on. */
export function storyTap(state: StoryState, allWordsShown = false): StoryState {
  const movesOn = state.beat < LAST_BEAT && (allWordsShown || state.phase === "loop");
  return movesOn ? { beat: state.beat + 1, phase: "shot" } : storyShotEnded(state);
}

export function storyTold({ beat, phase }: StoryState, allWordsShown = false): boolean {
  return beat === LAST_BEAT && (allWordsShown || phase === "loop");
}

export function storyRows(text: string): Omit<BeatSchedule, "timeline"> {
  const rows = text
    .split("\n")
    .map((row) => row.trim())
    .filter(Boolean);
  let words = 0;
  const breaksAfter = rows.slice(0, -1).map((row) => (words += row.split(" ").length) - 1);
  return { text: rows.join(" "), breaksAfter };
}

export function beatSchedule(line: string): BeatSchedule {
  const rows = storyRows(line);
  return { ...rows, timeline: wordTimeline(rows.text, rows.text.split(" ").length * SECONDS_PER_WORD) };
}

/** How many words show `seconds` into the beat's shot. */
export function shownWords({ beat, phase }: StoryState, { timeline }: BeatSchedule, seconds: number): number {
  if (phase === "loop") return timeline.words.length;
  return spokenWordCount(timeline, Math.round((seconds - STORY_WORDS_AFTER[beat]!) * 1000));
}
