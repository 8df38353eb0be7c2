import type { ComponentProps } from "react";
import { AbsentPart } from "@/core/kit/absent";
import type { ControlTile } from "@/core/kit/ControlTile";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

// The talk with the companion is not built yet: this module gives the others what they ask of it.

export const WylaCommandBridge = AbsentPart;
export const WylaAccountBridge = AbsentPart;

/** Its row in a control sheet; null while it is not there. */
export function useSmartWylaTile(_leave: () => void): ComponentProps<typeof ControlTile> | null {
  return null;
}

/** The timer as the companion's commands see it. */
export interface WylaTimerSurface {
  ready: boolean;
  status: TimerStatus;
  phase: TimerPhase;
  round: number;
  intention: string;
  minutes: number;
  endsAt: number | null;
  intentionChange(text: string): void;
  toggle(): void;
  end(): void;
  extend(seconds: number): boolean;
}

export function useWylaTimerCommands(_surface: WylaTimerSurface): void {}

const unavailable = (): Promise<void> => Promise.reject(new Error("The companion is unavailable"));

export function useWylaFailure(): { description: string | null; copy(): Promise<void> } {
  return { description: null, copy: unavailable };
}
