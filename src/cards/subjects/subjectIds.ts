/** Every subject together: a scope, never a place. */
export const ALL_SCOPE = "all";
/** Where decks of no subject are. */
export const FREE_SCOPE = "free";
export const SUBJECT_TITLE_MAX = 60;

const NUMBER = "[1-9][0-9]{0,14}";
const CUSTOM = /^u-[0-9a-f]{8}$/;
const UNIT = new RegExp(`^s-${NUMBER}(:[a-z0-9_-]{1,40})?$`);
const LIBRARY = new RegExp(`^(pack:cp-${NUMBER}|s-${NUMBER}(:[a-z0-9_-]{1,40})?)$`);
const DECK = /^[A-Za-z0-9_-]{1,80}$/;

const matches =
  (form: RegExp) =>
  (value: unknown): value is string =>
    typeof value === "string" && form.test(value);

export const isCustomSubjectId = matches(CUSTOM);
export const isLibrarySubjectId = matches(LIBRARY);
/** A whole section of the catalog, or one subject of it. */
export const isSectionUnitId = matches(UNIT);
export const isDeckKey = matches(DECK);

export function isPlaceId(value: unknown): value is string {
  return value === FREE_SCOPE || isCustomSubjectId(value) || isLibrarySubjectId(value);
}

export function isScopeId(value: unknown): value is string {
  return value === ALL_SCOPE || isPlaceId(value);
}
