/*
 * Keeps what the cards tab remembers in one held record. Stored text goes through parseState,
 * which leaves out each field that fails its check, and the setters pass changeTabState a function
 * that builds the next value from the current one. currentSubjectsView joins the remembered units
 * with the subjects record, so that subjects can be derived where no catalog is at hand.
 */
import type { Deck } from "@/cards/content/types";
import type { ExamUnit } from "@/cards/packs/examUnits";
import { isPackId, isSectionId } from "@/cards/packs/packIds";
import { asArray, asFields, parseJson } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { deriveSubjects } from "./deriveSubjects";
import { createHeldRecord } from "./heldRecord";
import { isPlaceId, isScopeId, isSectionUnitId } from "./subjectIds";
import type { SubjectsView } from "./subjects";
import { currentSubjectsRecord } from "./subjectsRecord";

/** What the cards tab remembers between runs. */
export interface CardsTabState {
  version: 1;
  scope?: string;
  /** Subjects that were offered an exam date. */
  sheets?: readonly string[];
  /** The exams of the last catalog, which name the subjects while there is none. */
  units?: Readonly<Record<string, ExamUnit>>;
  /** Where decks of the companion's cards go. */
  draftPlace?: string;
  guideTip?: true;
}

export const EXAM_SCOPES_KEY = "@ostrel/cards/exam-scopes/v1";
export const EMPTY_EXAM_SCOPES: CardsTabState = { version: 1 };

const MAX_SHEETS = 100;
const MAX_UNITS = 300;
const MAX_UNIT_PACKS = 200;
const MAX_UNIT_TITLE = 120;

export function parseExamScopes(text: string | null): CardsTabState {
  return (text ? parseState(parseJson(text)) : null) ?? EMPTY_EXAM_SCOPES;
}

function parseState(value: unknown): CardsTabState | null {
  const fields = asFields(value);
  // Another version counts as nothing stored: parseExamScopes turns this null into the empty
  // state.
  if (fields?.version !== 1) return null;
  // "mine" is what the free place was called once.
  const scope = fields.scope === "mine" ? "free" : fields.scope;
  // Duplicates go before the cut, and the cut keeps the end of the list, where markSheet puts the
  // newest places: of 103 different ones the first 3 are lost.
  const sheets = [...new Set((asArray(fields.sheets) ?? []).filter(isPlaceId))].slice(-MAX_SHEETS);
  const units = parseUnits(fields.units);
  // A failed check spreads false, which adds no key, so an unusable field is absent rather than
  // undefined.
  return {
    version: 1,
    ...(isScopeId(scope) && { scope }),
    ...(sheets.length > 0 && { sheets }),
    ...(Object.keys(units).length > 0 && { units }),
    ...(isPlaceId(fields.draftPlace) && { draftPlace: fields.draftPlace }),
    ...(fields.guideTip === true && { guideTip: true as const }),
  };
}

function parseUnits(value: unknown): Record<string, ExamUnit> {
  const units: [string, ExamUnit][] = [];
  // The limit counts entries before they are checked, so broken ones use up places too.
  for (const [id, given] of Object.entries(asFields(value) ?? {}).slice(0, MAX_UNITS)) {
    const fields = asFields(given);
    if (!fields || !isSectionUnitId(id) || !isSectionId(fields.sectionId)) continue;
    const title = typeof fields.title === "string" ? cutText(fields.title.trim(), MAX_UNIT_TITLE) : "";
    const packIds = (asArray(fields.packIds) ?? []).filter(isPackId).slice(0, MAX_UNIT_PACKS);
    // The id comes from the key, whatever the entry itself says. A unit needs a title and at least
    // one valid pack to be kept.
    if (title && packIds.length > 0) units.push([id, { id, sectionId: fields.sectionId, title, packIds }]);
  }
  return Object.fromEntries(units);
}

const state = createHeldRecord<CardsTabState>({
  key: EXAM_SCOPES_KEY,
  empty: EMPTY_EXAM_SCOPES,
  parse: parseState,
});

export const readTabState = state.read;
export const currentTabState = state.held.get;
export const subscribeTabState = state.held.subscribe;
export const heldTabState = state.held;

/** Counts for this run even when it cannot be stored. */
export function changeTabState(change: (value: CardsTabState) => CardsTabState): void {
  state.change(change).catch(() => undefined);
}

export function chooseExamScope(scope: string): void {
  changeTabState((value) => ({ ...value, scope }));
}

export function forgetExamScope(): void {
  // Takes the key out altogether, so that useCardsTab gives null for the scope again.
  changeTabState(({ scope: _scope, ...value }) => value);
}

export function setDraftPlace(draftPlace: string): void {
  changeTabState((value) => ({ ...value, draftPlace }));
}

export function markSheet(place: string): void {
  changeTabState((value) => {
    const { sheets = [] } = value;
    // A known place gives back the same object. With 100 places held, a new one pushes out the
    // oldest.
    return sheets.includes(place) ? value : { ...value, sheets: [...sheets, place].slice(-MAX_SHEETS) };
  });
}

export function markGuideTip(): void {
  changeTabState((value) => ({ ...value, guideTip: true }));
}

/** The subjects for code outside the screens; null until the record has been read. */
export function currentSubjectsView(decks: readonly Deck[], now = Date.now()): SubjectsView | null {
  const record = currentSubjectsRecord();
  // The units are undefined while no tab state is held; the subjects are derived all the same.
  return record && deriveSubjects({ decks, catalog: null, record, known: currentTabState()?.units, now });
}
