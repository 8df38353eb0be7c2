/*
 * Animates a change in a habit's journey. The layout effect compares the last standing it saw with
 * the new one, counts the shown progress across, then fades in added days through `reveal`, and
 * keeps the change available for a while. Passing `before` makes the first render start from that
 * earlier standing, so a change can play on opening.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { Animated } from "react-native";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import type { LocalDayKey } from "@/core/time/days";
import { type Habit, habitJourneyId } from "@/habits/records/habit";
import type { HabitJourneyDays } from "@/habits/rules/habitJourneyDays";
import { useNativeDriver } from "@/platform/view/animation";

interface Standing {
  /** Another habit, journey or day is shown at once, without a movement. */
  identity: string;
  progress: number;
  count: number;
}

interface JourneyChange {
  identity: string;
  /** The journey's days before the change. */
  from: number;
  loss: number;
  added: number;
}

/**
 * Counting and fading take 720 ms together, so the change is still shown for about a second after
 * them.
 */
const COUNT_MS = 420;
const REVEAL_MS = 300;
const CHANGE_SHOWN_MS = 1800;

/**
 * Going from 12 to 9 credits and from 30 to 33 days gives a loss of 3 and 3 added from index 30.
 */
function changeBetween(old: Standing, now: Standing): JourneyChange | undefined {
  if (old.identity !== now.identity || (old.progress === now.progress && old.count === now.count))
    return undefined;
  return {
    identity: now.identity,
    from: old.count,
    loss: Math.max(0, old.progress - now.progress),
    added: Math.max(0, now.count - old.count),
  };
}

/** Counts from the old credit to the new one, then reveals the days that the change has added. */
export function useHabitJourneyMotion(
  habit: Habit,
  day: LocalDayKey,
  journey: HabitJourneyDays,
  before?: HabitJourneyDays,
) {
  const identity = `${habit.id}/${habitJourneyId(habit)}/${day}`;
  const { progress, count } = journey;
  const reduceMotion = useReduceMotionSetting(true);
  const opening = { identity, progress: (before ?? journey).progress, count: (before ?? journey).count };
  const seen = useRef(opening);
  const [shown, setShown] = useState({ identity, progress: opening.progress });
  const [change, setChange] = useState(() => changeBetween(opening, { identity, progress, count }));
  const [reveal] = useState(() => new Animated.Value(opening.count < count ? 0 : 1));

  useLayoutEffect(() => {
    // The setting is not known yet. Returning before `seen` is updated keeps the change for the
    // run that knows it.
    if (reduceMotion === null) return;
    const old = seen.current;
    seen.current = { identity, progress, count };
    const next = changeBetween(old, seen.current);
    const moves = next !== undefined && !reduceMotion;
    // Many frames round to the same number; handing back the same object spares a render for them.
    const show = (value: number) =>
      setShown((now) =>
        now.identity === identity && now.progress === value ? now : { identity, progress: value },
      );
    setChange(next);
    // The old number and the hidden days must be in place before the frame is painted, or the
    // result would flash up before the movement.
    show(moves ? old.progress : progress);
    reveal.setValue(moves && next.added > 0 ? 0 : 1);
    if (!next) return;

    const counter = new Animated.Value(old.progress);
    counter.addListener(({ value }) => show(Math.round(value)));
    const movement = Animated.sequence([
      // Read back at every frame, so it stays with the script.
      Animated.timing(counter, { toValue: progress, duration: COUNT_MS, useNativeDriver: false }),
      Animated.timing(reveal, { toValue: 1, duration: REVEAL_MS, useNativeDriver }),
    ]);
    if (moves) movement.start();
    // This runs without movement too, so a reader with reduced motion also sees the change for its
    // time.
    const timer = setTimeout(() => setChange(undefined), CHANGE_SHOWN_MS);
    // A newer change or an unmount ends the old count, so it cannot write over the later number.
    return () => {
      clearTimeout(timer);
      counter.removeAllListeners();
      movement.stop();
    };
  }, [identity, progress, count, reduceMotion, reveal]);

  // On the first render for another habit, journey or day the state still belongs to the old one,
  // so it is passed over.
  return {
    progress: shown.identity === identity ? shown.progress : progress,
    change: change?.identity === identity ? change : undefined,
    reveal,
  };
}
