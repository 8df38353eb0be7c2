/*
 * Turns the timer's time and the intention into the state of the plant in the pot. The component
 * draws nothing: it reads the ticking time, works out the growth and writes the result into the
 * `plant` signal, from which others can follow it without following the seconds.
 */
import { useLayoutEffect } from "react";
import { plantMinutesLeft } from "@/companion/focus/plantStatus";
import { roundJustStarted } from "@/companion/focus/useFocusSmiles";
import { focusTouchHintMoment } from "@/companion/help/heardKeys";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";
import { useFocusGrowth } from "@/garden/model/useFocusGrowth";
import { useHome } from "@/home/session/useHome";
import { useActiveIntentionSession } from "@/intentions/IntentionsProvider";
import { focusSnapshot } from "./focusSnapshot";

/**
 * Starts without a stage or a plant; the first layout effect of `PotGrowth` fills it.
 */
export function createPotPlant() {
  return createSignal({
    stage: null as PlantStage | null,
    plantId: null as string | null,
    prepareLook: undefined as FlowerLook | undefined,
    minutesLeft: null as number | null,
    isStarting: false,
    isHintMoment: false,
  });
}

export type PotPlant = ReturnType<typeof createPotPlant>;

/** Follows the timer's seconds in the figure's place, and passes on only what has changed for the plant. */
export function PotGrowth({ plant }: { plant: PotPlant }) {
  const { timer, draft } = useHome();
  const typed = useSignal(draft.state, ({ text }) => text);
  // The active session's text goes before the typed draft, which stands in only when there is no
  // such text at all; an empty one still counts.
  const intention = useActiveIntentionSession((session) => session?.originalText);
  const snapshot = focusSnapshot(useSignal(timer.time), timer);
  const { phase, status } = snapshot;
  const growth = useFocusGrowth({
    ...snapshot,
    // The flower stays in the pot through a break that has still to be started.
    status: status === "idle" && phase !== "focus" ? "paused" : status,
    ready: timer.isReady,
    rounds: timer.runtimeSettings.roundsBeforeLongBreak,
    intentionText: intention ?? typed,
  });
  const { stage, plantId, prepareLook, plantElapsed, continuing } = growth;
  // Has no dependencies, so it runs after every render, and as a layout effect it does so before
  // the screen is painted. `minutesLeft` is null as long as there is no stage.
  useLayoutEffect(() =>
    changeFields(plant, {
      stage,
      plantId,
      prepareLook,
      minutesLeft: stage && plantMinutesLeft({ ...snapshot, stage, plantElapsed, continuing }),
      isStarting: roundJustStarted(snapshot),
      isHintMoment: focusTouchHintMoment(snapshot),
    }),
  );
  return null;
}
