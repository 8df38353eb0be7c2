import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useState } from "react";
import { Animated, Easing } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { growthStrings } from "@/core/texts/growthStrings";
import { inBloomOrder } from "@/garden/model/growthPlant";
import { recordMeadowLine, recordMeadowWeek } from "@/garden/model/growthStore";
import { type MeadowLine, meadowLineDue } from "@/garden/model/meadowMemory";
import { currentMeadow, meadowWeekPlants } from "@/garden/model/meadowWeeks";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useNativeDriver } from "@/platform/view/animation";
import { assignMeadowSlots } from "./assignMeadowSlots";
import type { MeadowScene } from "./IsletMeadow";
import { isletMeadowArt } from "./isletMeadowArt";
import type { MeadowArt } from "./meadowArt";
import { useMeadowReveal } from "./useMeadowReveal";

export const MEADOW_WEEK_FADE_MS = 900;

const LINES = { arrival: growthStrings.meadowArrival, kept: growthStrings.meadowKept };

interface Options {
  /** The meadow is part of the scene. */
  active: boolean;
  /** It can be seen: fades, reveals and lines wait for this. */
  inView: boolean;
  /** The flower that stands in the pot, and so not yet on the islet. */
  potId: string | null;
  resting?: boolean;
  art?: MeadowArt;
}

/** The life of the islet: the week's flowers, their coming in, and the turn of the week. */
export function useIsletMeadow({ active, inView, potId, resting = true, art = isletMeadowArt }: Options) {
  const plants = useGrowthStore(({ state }) => state.plants);
  const memory = useGrowthStore(({ state }) => state.meadow);
  const weekStartDay = useWeekStartDay();
  const reduceMotion = useReduceMotion(true);

  // A new layout is how a new flower is noticed, so it must not be made without a reason.
  const { current, shown } = useMemo(() => {
    const now = active ? currentMeadow({ plants, memory, weekStartDay, excludeId: potId }) : null;
    if (!now) return { current: null, shown: null };
    const { week, weekStartDay: firstDay } = memory;
    // The old week stays until it has been seen to fade.
    const meadow =
      now.newWeek && week !== null && firstDay !== null
        ? { week, plants: meadowWeekPlants(plants, week, firstDay) }
        : now;
    return {
      current: now,
      shown: { week: meadow.week, ...assignMeadowSlots(inBloomOrder(meadow.plants), art) },
    };
  }, [active, art, memory, plants, potId, weekStartDay]);
  const hasFlowers = shown !== null && shown.placed.length > 0;

  const [lines, setLines] = useState({ held: null as MeadowLine | null, raised: [] as MeadowLine[] });
  const mayRaise = (line: MeadowLine) => meadowLineDue(memory, line) && !lines.raised.includes(line);
  const raise = (line: MeadowLine) => setLines({ held: line, raised: [...lines.raised, line] });

  useEffect(() => {
    if (current && memory.week === null) recordMeadowWeek(current.week, current.weekStartDay);
  }, [current, memory.week]);

  const [opacity] = useState(() => new Animated.Value(1));
  const turnover = current?.newWeek ? `${memory.week}>${current.week}` : null;
  const turnWeek = useEffectEvent(() => {
    if (hasFlowers && mayRaise("kept")) raise("kept");
    if (current) recordMeadowWeek(current.week, current.weekStartDay);
  });
  const fades = hasFlowers && !reduceMotion;
  useLayoutEffect(() => {
    if (turnover === null) return opacity.setValue(1);
    if (!inView) return;
    const duration = fades ? MEADOW_WEEK_FADE_MS : 0;
    const fade = Animated.timing(opacity, {
      toValue: 0,
      duration,
      easing: Easing.inOut(Easing.quad),
      useNativeDriver,
    });
    fade.start(({ finished }) => finished && turnWeek());
    return () => fade.stop();
  }, [fades, inView, opacity, turnover]);

  const { reveal, glow, celebrating } = useMeadowReveal(shown, inView, reduceMotion);

  const [drawn, setDrawn] = useState<readonly string[]>([]);
  if (!active && drawn.length > 0) setDrawn([]);
  const isSeen = inView && turnover === null && shown?.placed.some(({ plant }) => drawn.includes(plant.id));
  if (isSeen && resting && mayRaise("arrival")) raise("arrival");

  const { held } = lines;
  const scene: MeadowScene | null = hasFlowers ? { placed: shown.placed, opacity, reveal, glow } : null;
  return {
    scene,
    celebrating,
    /** For the companion to say. It stays due until `lineShown` is called. */
    line: held && { key: `meadow:${held}`, text: LINES[held] },
    lineShown() {
      if (held) recordMeadowLine(held);
    },
    lineDone: () => setLines((now) => ({ ...now, held: null })),
    /** The `onDrawn` of both layers. */
    flowerDrawn: (plantId: string) => setDrawn((now) => (now.includes(plantId) ? now : [...now, plantId])),
  };
}
