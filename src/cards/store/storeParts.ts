/*
 * Bundles the shared state, day plan, settings and loading that groups of operations pick their
 * needs from.
 */
import type { CardsSettings } from "./createCardsSettings";
import type { DayPlan } from "./dayPlan";
import type { Loading } from "./loading";
import type { StoreCore } from "./storeCore";

/** What the operations are made over. */
export interface StoreParts {
  core: StoreCore;
  plan: DayPlan;
  settings: CardsSettings;
  loading: Loading;
}
