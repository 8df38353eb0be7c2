/*
 * Keeps beat, phase and elapsed time in one `Telling`, changed through updater functions by taps,
 * film reports and a clock. Reports move it while films run; once stills have shown for a while,
 * the interval does. What is drawn, such as the word count, is derived from it on each render.
 */
import { useEffect, useState } from "react";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useAppActive } from "@/core/state/useAppActive";
import { useLasting } from "@/core/state/useLasting";
import { appStrings } from "@/core/texts/appStrings";
import {
  beatSchedule,
  shownWords,
  STORY_END,
  STORY_SHOT_SECONDS,
  STORY_START,
  storyShotEnded,
  type StoryState,
  storyTap,
  storyTold,
} from "./storyModel";

export const BEAT_SCHEDULES = appStrings.onboarding.story.lines.map(beatSchedule);

/** Stills also show for the moment in which the system is asked about reduced motion. */
const STILLS_WAIT_MS = 400;
const TICK_MS = 100;

interface Telling {
  state: StoryState;
  /** How far the beat's shot has come. */
  ms: number;
}

/** Where the story stands. Its time comes from the shot, or from a clock while stills are shown. */
export function useStory(startAtEnd: boolean) {
  const reduced = useReduceMotion();
  const isAppActive = useAppActive();
  const [telling, setTelling] = useState<Telling>({ state: startAtEnd ? STORY_END : STORY_START, ms: 0 });
  const [showsStills, setStills] = useState(false);
  const [filmsPlay, setFilmsPlay] = useState(false);
  const keepsTime = useLasting(showsStills, STILLS_WAIT_MS);
  const { beat, phase } = telling.state;

  // The clock stops in the background and in a loop, and goes on from the `ms` reached so far.
  const ticks = keepsTime && isAppActive && phase === "shot";
  useEffect(() => {
    if (!ticks) return;
    const timer = setInterval(() => setTelling(tick), TICK_MS);
    return () => clearInterval(timer);
  }, [ticks]);

  // Under reduced motion all words count as shown at once, so a tap leads from shot to shot.
  function wordsOf({ state, ms }: Telling) {
    const schedule = BEAT_SCHEDULES[state.beat]!;
    const all = schedule.timeline.words.length;
    const count = reduced ? all : shownWords(state, schedule, ms / 1000);
    return { count, allShown: count >= all };
  }

  // Works from `now`, not from the rendered state, so two quick taps build on each other. The time
  // restarts with a new beat, but stays when the tap merely ends the shot.
  function tap() {
    setTelling((now) => {
      const state = storyTap(now.state, wordsOf(now).allShown);
      return { state, ms: state.beat === now.state.beat ? now.ms : 0 };
    });
  }

  // Drops a report whose beat a tap has already left behind.
  function inBeat(reported: number, change: (now: Telling) => Telling) {
    setTelling((now) => (now.state.beat === reported ? change(now) : now));
  }

  const { count, allShown } = wordsOf(telling);
  return {
    beat,
    phase,
    count,
    allShown,
    isTold: storyTold(telling.state, allShown),
    isPlaying: keepsTime ? isAppActive : filmsPlay,
    tap,
    reports: {
      // Time just moves forward: after 2.5 s a report of 2.4 s returns the same object and changes
      // nothing.
      onShotTime: (seconds: number, reported: number) =>
        inBeat(reported, (now) => (seconds * 1000 > now.ms ? { ...now, ms: seconds * 1000 } : now)),
      onShotEnd: (reported: number) =>
        inBeat(reported, (now) => ({ ...now, state: storyShotEnded(now.state) })),
      onStills: setStills,
      onPlaying: setFilmsPlay,
    },
  };
}

/**
 * The first shot ends on the 80th tick, at 8000 ms; the last, of 3 s, on its 30th.
 */
function tick({ state, ms }: Telling): Telling {
  const later = ms + TICK_MS;
  return {
    state: later >= STORY_SHOT_SECONDS[state.beat]! * 1000 ? storyShotEnded(state) : state,
    ms: later,
  };
}
