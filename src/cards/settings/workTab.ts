/*
 * Remembers the last place of work in memory and in storage, and decides from it which tab opens.
 * Reading and noting share `known`: the first read fills it only if no note came first, and later
 * reads are answered from it.
 */
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { asFields, asOneOf, parseJson } from "@/core/parse";
import { keyValueStore } from "@/platform/keyValue";

/** Where the user last worked: at the timer or with the cards. */
type WorkTab = "focus" | "cards";

export const WORK_TAB_KEY = "@ostrel/app/work-tab/v1";

export function isWorkTab(value: unknown): value is WorkTab {
  return asOneOf(value, ["focus", "cards"]) !== null;
}

export function parseWorkTab(text: string | null): WorkTab | null {
  const fields = asFields(text === null ? null : parseJson(text));
  return fields?.version === 1 && isWorkTab(fields.tab) ? fields.tab : null;
}

// Undefined until it is read or noted.
let known: WorkTab | null | undefined;
const writes = createQueue();

const firstRead = createShared(async () => {
  // A failed read counts as nothing stored. `known` then becomes null and no longer undefined, so
  // the storage is not asked again.
  const stored = await keyValueStore.getItem(WORK_TAB_KEY).then(parseWorkTab, () => null);
  // A note made meanwhile is newer.
  if (known === undefined) known = stored;
});

export async function readWorkTab(): Promise<WorkTab | null> {
  if (known === undefined) await firstRead();
  return known ?? null;
}

export function noteWorkTab(tab: WorkTab, at = Date.now()): void {
  // Noting the same tab again keeps the earlier moment.
  if (tab === known) return;
  known = tab;
  const text = JSON.stringify({ version: 1, tab, at });
  // `known` is already set, so a failed write is noticed by nobody and the same tab is not written
  // again until another has been noted.
  writes(() => keyValueStore.setItem(WORK_TAB_KEY, text)).catch(() => undefined);
}

/** The tab that the app opens with. */
export function openingTab(launch: {
  worked: WorkTab | null;
  focusActive: boolean;
  externalLaunch: boolean;
  cardsTab: boolean;
}): WorkTab {
  const { worked, focusActive, externalLaunch, cardsTab } = launch;
  return !focusActive && !externalLaunch && worked === "cards" && cardsTab ? "cards" : "focus";
}
