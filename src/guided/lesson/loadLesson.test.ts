/*
 * Runs `loadLesson` against a test server and a fake key-value store. Each test begins with the
 * words "stored" on the device, and `load` records every state that the loader produces, so a test
 * can look at the last one or at all of them. The table of answers checks the words shown, the
 * failure, and the words left on the device together.
 */
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { lesson } from "@/guided/catalog/sampleCatalog";
import { keyValueStore } from "@/platform/keyValue.fake";
import { json, refuse } from "@tests/servers/reply";
import { CONTENT_ROOT } from "@tests/servers/route";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { type LessonState, loadLesson, NO_LESSON } from "./loadLesson";
import { loadLessonDetails, storeLessonDetails } from "./storedLessonDetails";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();

const ROUTE = `POST ${CONTENT_ROOT}/lessons/a` as const;
const text = lesson("a", "text");
const saying = (words: string, id = "a") => ({
  version: 1,
  id,
  blocks: [{ type: "paragraph" as const, runs: [{ text: words, bold: false, italic: false, url: null }] }],
  resources: [],
});
const wordsOf = (details: LessonState["details"]) => details?.blocks[0]?.runs[0]?.text ?? null;

async function load(item: GuidedContentItem, first = NO_LESSON) {
  const states = [first];
  // Applies each change to the latest state, as a React setter does with a function.
  const update = (change: (shown: LessonState) => LessonState) => void states.push(change(states.at(-1)!));
  await loadLesson(item, { signal: new AbortController().signal, update, onHeldChange() {} });
  return { states, last: states.at(-1)! };
}

beforeEach(async () => {
  keyValueStore.reset();
  await storeLessonDetails(text, saying("stored"));
});

/**
 * The status is the same as for "not found", so only the code in the body separates the two.
 */
const region = refuse(404, "pgc_region_unavailable");
// The last three columns are the words shown, the failure and the words kept. Only "not found"
// removes the stored copy; a region refusal hides the text unless the lesson is held, and leaves
// the copy in place.
test.each([
  ["a fresh text", text, json(saying("fresh")), "fresh", null, "fresh"],
  ["a refusal", text, refuse(403, "forbidden"), "stored", "server", "stored"],
  ["another lesson", text, json(saying("fresh", "b")), "stored", "server", "stored"],
  ["not found", text, refuse(404, "not_found"), null, "unavailable", null],
  ["the region", text, region, null, "region", "stored"],
  [
    "the region, for a held lesson",
    { ...text, regionRestricted: true as const },
    region,
    "stored",
    null,
    "stored",
  ],
  [
    "the region, without the file",
    lesson("a", "audio", { regionRestricted: true }),
    region,
    null,
    "region",
    "stored",
  ],
])("the server answers %s", async (_name, item, answer, shown, failure, kept) => {
  servers.on(ROUTE, () => answer);
  const { last } = await load(item);
  expect([wordsOf(last.details), last.failure]).toEqual([shown, failure]);
  // `loadLesson` has waited for its own write or removal, so this reads the final content.
  expect(wordsOf(await loadLessonDetails(item))).toBe(kept);
});

test("a lesson that is only on the device asks nobody", async () => {
  // The stored text makes the restricted lesson a held one, so `offlineOnly` ends the load without
  // a failure and before any request.
  const { last } = await load({ ...text, regionRestricted: true, offlineOnly: true });
  expect(last).toMatchObject({ cached: true, failure: null });
  expect(servers.received()).toEqual([]);
});

test("a second load neither empties the page nor pushes a notice above the text", async () => {
  servers.stop();
  const shown = { ...NO_LESSON, details: saying("shown") };
  const { states, last } = await load(text, shown);
  // Compares identity, not words: the device's copy must not replace what is on screen, nor may
  // `cached` turn true on the way.
  expect(states.every(({ details, cached }) => details === shown.details && !cached)).toBe(true);
  expect(last.failure).toBe("connection");
});

test("a text that cannot be stored shows all the same", async () => {
  servers.on(ROUTE, () => saying("fresh"));
  // Set after `beforeEach` has stored its text, so it is the fresh text's write that fails.
  keyValueStore.failWrites = new Error("full");
  const { last } = await load(text);
  expect([wordsOf(last.details), last.saveFailed]).toEqual(["fresh", true]);
});
