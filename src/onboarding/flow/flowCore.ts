import type { PackDemoCard } from "@/cards/packs/examUnits";
import type { PackSummary } from "@/cards/packs/packCatalog";
import type { WylaMove } from "@/companion/figure/figureInputs";
import type { Clock } from "@/companion/figure/keyedTimers";
import type { NotificationAskState } from "@/core/notifications/notificationPermission";
import { changeFields, createSignal } from "@/core/state/signal";
import type { GateOperations } from "../gate/onboardingGate";
import type { SetDailyReminder } from "../reminder/useDailyReminder";
import { FIRST_FLOW_STATE, type FlowState, type Stage } from "./flowState";
import { placeOf } from "./flowSteps";

/** All that the flow needs of the app around it. */
export interface FlowServices {
  gate: GateOperations;
  clock: Clock;
  /** The user came for another page or a room, which shows after the flow in place of its own landing. */
  isOpenedByLink(): boolean;
  stopVoice(): void;
  fadeOutStory(ms: number): void;
  loadDemoCard(pack: PackSummary): Promise<PackDemoCard | null>;
  /** Saves the pack as a deck, and gives its id. */
  startPack(pack: PackSummary): Promise<string>;
  showCardsTab(): Promise<unknown>;
  readPermission(): Promise<NotificationAskState>;
  setReminder: SetDailyReminder;
}

/** The state that the parts of the flow share. */
export function createFlowCore(services: FlowServices) {
  const state = createSignal(FIRST_FLOW_STATE);
  const timers = new Set<() => void>();
  const change = (fields: Partial<FlowState>) => changeFields(state, fields);
  return {
    ...services,
    state,
    change,
    move: (id: WylaMove["id"]) => change({ move: { id, key: (state.get().move?.key ?? 0) + 1 } }),
    later: (ms: number, action: () => void) => void timers.add(services.clock.after(ms, action)),
    cancelTimers() {
      timers.forEach((cancel) => cancel());
      timers.clear();
    },
    /** The user's action, which counts only on its own stage and while nothing else is under way. */
    on<Given extends unknown[]>(stage: Stage | "any", action: (now: FlowState, ...given: Given) => unknown) {
      return (...given: Given) => {
        const now = state.get();
        if (now.busy || now.handedOff || (stage !== "any" && placeOf(now).stage !== stage)) return;
        void action(now, ...given);
      };
    },
  };
}

export type FlowCore = ReturnType<typeof createFlowCore>;
