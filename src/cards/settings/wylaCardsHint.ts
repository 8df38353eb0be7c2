import { asFields, asInteger } from "@/core/parse";
import { createRecord } from "@/core/storage/record";

export const WYLA_CARDS_HINT_KEY = "@ostrel/cards/wyla-hint/v1";
/** Cards written by hand in one visit, after which the companion may offer to write them. */
export const WYLA_CARDS_HINT_AFTER = 5;
const MAX_OFFERS = 2;

const record = createRecord({
  key: WYLA_CARDS_HINT_KEY,
  empty: () => ({ shown: 0, dismissed: false }),
  parse: (stored) => {
    const { shown, dismissed } = asFields(stored) ?? {};
    return { shown: asInteger(shown, 0) ?? 0, dismissed: dismissed === true };
  },
});

/** Whether the hint may show now; if so, that counts as one offer. */
export async function takeWylaCardsHint(): Promise<boolean> {
  let isOffered = false;
  try {
    await record.update((hint) => {
      isOffered = !hint.dismissed && hint.shown < MAX_OFFERS;
      return isOffered ? { ...hint, shown: hint.shown + 1 } : hint;
    });
    return isOffered;
  } catch {
    return false;
  }
}

export function dismissWylaCardsHint(): void {
  record.update((hint) => ({ ...hint, dismissed: true })).catch(() => undefined);
}
