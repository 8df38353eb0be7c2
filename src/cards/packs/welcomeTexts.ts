/*
 * Checks the welcome texts that come from the server and later fills in their placeholders. One
 * table of limits and permitted placeholders serves both steps: parsing drops each field that
 * breaks its rules without touching the others, and filling in refuses a text whose values are
 * missing.
 */
import { asFields } from "@/core/parse";

/** Texts that the server may replace, each with its longest length and what may be filled in. */
export const WELCOME_TEXT_FIELDS = {
  openingTitleExams: { limit: 80, placeholders: [] },
  openingSubtitleExams: { limit: 160, placeholders: ["exams"] },
  openingTitleNone: { limit: 80, placeholders: [] },
  openingSubtitleNone: { limit: 160, placeholders: [] },
  studyHeadline: { limit: 90, placeholders: ["exam"] },
  studySubtitle: { limit: 180, placeholders: ["exam", "count"] },
  examHint: { limit: 100, placeholders: [] },
  horizonHint: { limit: 100, placeholders: ["exam"] },
} as const satisfies Record<string, { limit: number; placeholders: readonly Placeholder[] }>;

type Placeholder = "exam" | "exams" | "count";
type WelcomeTextField = keyof typeof WELCOME_TEXT_FIELDS;
export type WelcomeTexts = Partial<Record<WelcomeTextField, string>>;

const PLACEHOLDERS = /\{(exam|exams|count)\}/g;

/**
 * Undefined when no field passes, also for input without usable fields, so a caller does not get
 * an empty object.
 */
export function parseWelcomeTexts(value: unknown): WelcomeTexts | undefined {
  const fields = asFields(value) ?? {};
  const texts = Object.entries(WELCOME_TEXT_FIELDS).flatMap(([field, { limit, placeholders }]) => {
    const given = fields[field];
    const text = typeof given === "string" ? given.trim() : "";
    return text && isAllowed(text, limit, placeholders) ? [[field, text]] : [];
  });
  return texts.length > 0 ? (Object.fromEntries(texts) as WelcomeTexts) : undefined;
}

function isAllowed(text: string, limit: number, placeholders: readonly string[]): boolean {
  if (/[\r\n<>]/.test(text) || [...text].length > limit) return false;
  // Permitted placeholders vanish and others turn into "{", so any brace that is left means
  // refusal. "{exam}" fails in openingTitleNone, and "{name}" or a lone "}" fails everywhere. The
  // limit above counts code points of the text before anything is filled in.
  return !/[{}]/.test(text.replace(PLACEHOLDERS, (_, name) => (placeholders.includes(name) ? "" : "{")));
}

/** Null when the text is not there or lacks a value; the app's own text stands then. */
export function welcomeText(
  texts: WelcomeTexts | undefined,
  field: WelcomeTextField,
  values: Partial<Record<Placeholder, string>> = {},
): string | null {
  const text = texts?.[field];
  if (!text) return null;
  const placeholders: readonly Placeholder[] = WELCOME_TEXT_FIELDS[field].placeholders;
  // An empty value counts as missing, so no sentence is shown with a gap in it.
  if (placeholders.some((name) => text.includes(`{${name}}`) && !values[name])) return null;
  return text.replace(PLACEHOLDERS, (_, name: Placeholder) => values[name] ?? "");
}
