import { asArray, asFields, asFinite, asOneOf } from "@/core/parse";
import { createOneTimeMark } from "@/core/storage/oneTimeMark";
import { createRecord, createStrictRecord } from "@/core/storage/record";

/** New terms get a new key, and so are asked for again. */
const consent = createOneTimeMark("@ostrel/smart-wyla/consent/v7", "true");
export const readConsent = consent.isSet;
export const saveConsent = consent.set;

export interface WylaOnboarding {
  introduced: boolean;
  /** The user has called him at least once. */
  woke: boolean;
  /** How often the hint to call him was shown. */
  hints: number;
}

export const emptyOnboarding: WylaOnboarding = { introduced: false, woke: false, hints: 0 };

const onboarding = createRecord<WylaOnboarding>({
  key: "@ostrel/smart-wyla/onboarding/v1",
  empty: () => emptyOnboarding,
  parse(stored) {
    const { introduced, woke, hints } = asFields(stored) ?? {};
    const shown = Math.max(0, Math.floor(asFinite(hints) ?? 0));
    return { introduced: introduced === true, woke: woke === true, hints: shown };
  },
});
export const readOnboarding = onboarding.read;
export const saveOnboarding = onboarding.write;

export interface SummaryItem {
  id: string;
  role: "user" | "assistant";
  text: string;
}

export const SUMMARY_KEY = "@ostrel/smart-wyla/summary/v1";
const SUMMARY_ITEMS = 60;

const summary = createStrictRecord<readonly SummaryItem[]>({
  key: SUMMARY_KEY,
  invalidCode: "invalid_summary",
  empty: () => [],
  parse: (stored) => (asArray(stored) ?? []).filter(isSummaryItem).slice(-SUMMARY_ITEMS),
  serialize: (items) => items.slice(-SUMMARY_ITEMS),
});

/** Fails for a text that is no JSON, so that the chat can say that its past is lost. */
export const readSummary = summary.read;
export const saveSummary = summary.write;

function isSummaryItem(value: unknown): value is SummaryItem {
  const { id, role, text } = asFields(value) ?? {};
  return typeof id === "string" && typeof text === "string" && asOneOf(role, ["user", "assistant"]) !== null;
}
