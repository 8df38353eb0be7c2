/*
 * Walks the wording tables as one flat list of paths and values and holds it to three rules: no
 * text is empty or in stray Latin letters, no longer sentence repeats within a group, and no
 * function ignores a required argument. entriesOf does the flattening, and the excepted paths are
 * dropped before the three tests share the result. Functions are called with samples from a seeded
 * sequence, so each run draws the same values.
 */
import { appStrings } from "./appStrings";
import { cardsStrings } from "./cardsStrings";
import { cardSubjectsStrings } from "./cardSubjectsStrings";
import { focusRoomsStrings } from "./focusRoomsStrings";
import { growthStrings } from "./growthStrings";
import { selfTestStrings } from "./selfTestStrings";
import { tomorrowAnchorStrings } from "./tomorrowAnchorStrings";
import { watchStrings } from "./watchStrings";
import { wylaFocusStrings } from "./wylaFocusStrings";

type Wording = (...values: unknown[]) => unknown;

/**
 * appStrings is spread, so each of its groups becomes a name of its own, and that first name is
 * the group for the repetition test.
 */
const tables: Record<string, object> = {
  ...appStrings,
  cardsStrings,
  cardSubjectsStrings,
  focusRoomsStrings,
  growthStrings,
  selfTestStrings,
  tomorrowAnchorStrings,
  watchStrings,
  wylaFocusStrings,
};
/**
 * Argument types are unknown at run time, so each position draws from this one mixture. A wording
 * that reacts only to a value absent here would be reported as ignoring its argument.
 */
const samples = [
  0,
  1,
  2,
  7,
  90,
  4000,
  90_000,
  "نص",
  "today",
  "wyla_cards",
  "audio",
  "completed",
  "meditation",
  "hours",
  "chapter",
  "soon",
  "days",
  "2025-03-07",
  true,
  false,
  ["أ"],
  null,
];
const latinNames =
  /\b(PDF|YouTube|ABC234|Google|Apple|GeoNames|Installed apps|Downloaded apps|Allow restricted settings)\b/g;
/** Texts that are empty, a word of the code, or said twice on purpose. */
const exceptions =
  /^cardsStrings\.(demo\.cards\.\d\.(kind|back|hint)|pack\.errors\.missing)$|^selfTestStrings\.hub\.issues\.cancelled$/;

/**
 * Arrays are walked too, and their indexes become path steps, which is why an exception can hold a
 * digit.
 */
function entriesOf(value: unknown, path: string): [string, unknown][] {
  if (typeof value !== "object" || value === null) return [[path, value]];
  return Object.entries(value).flatMap(([key, child]) => entriesOf(child, `${path}.${key}`));
}

function told(wording: Wording, values: unknown[]): string {
  try {
    return JSON.stringify(wording(...values)) ?? "";
  } catch {
    // A sample of the wrong type may throw; that counts as an empty text.
    return "";
  }
}

/** Whether changing this argument alone ever changes the text. */
function reads(wording: Wording, position: number): boolean {
  let seed = 1;
  const pick = () => {
    seed = (seed * 16_807) % 2_147_483_647;
    return samples[seed % samples.length];
  };
  return Array.from({ length: 500 }).some(() => {
    const values = Array.from({ length: wording.length }, pick);
    // with copies the list and replaces one position, so a difference can come from that argument
    // alone. One differing pair in 500 is enough.
    return told(wording, values) !== told(wording, values.with(position, pick()));
  });
}

const entries = Object.entries(tables)
  .flatMap(([name, table]) => entriesOf(table, name))
  .filter(([path]) => !exceptions.test(path));

test("no text is empty, in Latin letters or left open", () => {
  // Allowed names are removed before the search for Latin letters. A value that is neither a text
  // nor a function also counts as a stub.
  const stubs = entries.filter(([, value]) =>
    typeof value === "string"
      ? value.trim() === "" || /[A-Za-z]|TODO/.test(value.replace(latinNames, ""))
      : typeof value !== "function",
  );
  expect(stubs).toEqual([]);
});

test("no sentence stands for two things in one group", () => {
  const seen = new Map<string, string>();
  const repeated = entries.flatMap(([path, value]) => {
    // Texts under five words may repeat, as short labels do.
    if (typeof value !== "string" || value.split(" ").length < 5) return [];
    const key = `${path.split(".")[0]}: ${value}`;
    const first = seen.get(key);
    seen.set(key, path);
    return first ? [[first, path, value]] : [];
  });
  expect(repeated).toEqual([]);
});

test("every wording uses all that it is given", () => {
  const ignored = entries.flatMap(([path, value]) => {
    if (typeof value !== "function") return [];
    const wording = value as Wording;
    // length stops before the first parameter with a default, so daysBefore of examPace is not
    // checked.
    return Array.from({ length: wording.length }, (_, position) => position)
      .filter((position) => !reads(wording, position))
      .map((position) => `${path}, argument ${position + 1}`);
  });
  expect(ignored).toEqual([]);
});
