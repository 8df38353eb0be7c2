/*
 * Runs the keeper against fakes of the file system and the key-value store, with a mocked fetch in
 * place of the server. A test first puts a state on the device with the functions the feature
 * itself uses, then opens a keeper and has it load or refresh. What it checks afterwards is the
 * view, the files in the guided folder and the stored records. The fakes are module-wide and
 * emptied before each test, while the keeper and its view are made anew by open().
 */
import { guidedFileUri } from "@/guided/downloads/guidedFiles";
import { saveForOffline } from "@/guided/downloads/saveForOffline";
import { createGuidedContent } from "@/guided/guidedContent";
import { loadLessonDetails, storeLessonDetails } from "@/guided/lesson/storedLessonDetails";
import { loadPlaybackState, updatePlaybackState } from "@/guided/playback/playbackRecords";
import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCatalogKeeper } from "./catalogKeeper";
import type { GuidedContentCatalog, GuidedContentItem } from "./guidedCatalog";
import { catalogOf, lesson, meditation, RECORDING } from "./sampleCatalog";
import { loadStoredCatalog, storeCatalog } from "./storedCatalog";

/**
 * Must equal the key in storedCatalog.ts. If the two drifted apart, the damaged catalog below
 * would land where nobody reads it, and that test would pass on an empty store.
 */
const KEY = "@vererazu/guided-content/catalog-v3";
const fetchCatalog = jest.fn<Promise<GuidedContentCatalog>, []>();
const heldFiles = () => files.list(guidedFileUri());

function open() {
  const view = createGuidedContent(async () => undefined).catalog;
  // Set to true here, so that a false seen later can only come from load().
  view.update((fields) => ({ ...fields, isCatalogLoading: true }));
  const titles = () => view.get().catalog.items.map(({ title }) => title);
  return { view, titles, keeper: createCatalogKeeper(view, fetchCatalog) };
}

function download(item: GuidedContentItem) {
  // The fake answers a download from this map, so the address has to be filled before
  // saveForOffline asks for it.
  files.downloads.set(item.audioUrl!, { body: RECORDING });
  return saveForOffline(item, {
    signal: new AbortController().signal,
    isAvailable: () => true,
    onProgress() {},
  });
}

beforeEach(() => {
  keyValueStore.reset();
  files.reset();
  // Offline is the default: a test that sets no answer sees its refreshes fail.
  fetchCatalog.mockReset().mockRejectedValue(new Error("offline"));
});
// Takes the spies off the shared fakes, which reset() is not relied on to do.
afterEach(() => jest.restoreAllMocks());

test("a start shows the stored catalog; the refresh behind it only takes away, but stores all", async () => {
  await storeCatalog(catalogOf([meditation("a"), meditation("gone"), lesson("b", "text")]));
  const fresh = catalogOf([
    meditation("new"),
    lesson("b", "text"),
    meditation("a", { title: "renamed", revision: "r2" }),
  ]);
  // The answer differs in every way at once: "gone" is missing, "new" is added, "a" is moved,
  // renamed and revised, and the library is hidden.
  fetchCatalog.mockResolvedValue({ ...fresh, surfaces: { library: "hidden", meditations: "published" } });
  const { view, titles, keeper } = open();
  await keeper.load();
  expect(view.get()).toMatchObject({ isCatalogLoading: false, hasLibrary: true });

  // load() has already begun a quiet refresh, and this call joins it. That is why one fetch is
  // counted, and why awaiting it is enough to see the result.
  await keeper.refreshCatalog({ deferPresentation: true });
  expect(fetchCatalog).toHaveBeenCalledTimes(1);
  expect(titles()).toEqual(["title of a", "title of b"]);
  expect(view.get()).toMatchObject({ hasLibrary: false, catalog: { items: [{ revision: "r2" }, {}] } });
  expect((await loadStoredCatalog())?.items).toEqual(fresh.items);

  // Both calls share a fetch, but how to present is decided by each caller after it. Were it
  // decided inside the shared part, the first caller's wish to defer would also bind the second,
  // and "new" would stay away.
  await Promise.all([keeper.refreshCatalog({ deferPresentation: true }), keeper.refreshCatalog()]);
  expect(titles()).toEqual(["title of new", "title of b", "renamed"]);
});

test("a damaged stored catalog deletes nothing, and the server's takes its place", async () => {
  await download(meditation("a"));
  keyValueStore.entries.set(KEY, "{");
  const { view, keeper } = open();
  // With no usable stored catalog, load() turns to the server, which fails too. It then ends
  // loading without a reconciliation, so no file is measured against an empty list.
  await keeper.load();
  expect(view.get()).toMatchObject({ isCatalogLoading: false, hasMeditations: false });
  expect(await heldFiles()).toEqual(["a-r1.mp3"]);

  fetchCatalog.mockResolvedValue(catalogOf([meditation("a")]));
  await keeper.load();
  expect(view.get()).toMatchObject({ hasMeditations: true });
  expect((await loadStoredCatalog())?.items).toHaveLength(1);
  expect(await heldFiles()).toEqual(["a-r1.mp3"]);
});

test("whoever began offline gets everything with the first catalog that comes", async () => {
  const { titles, keeper } = open();
  await keeper.load();
  fetchCatalog.mockResolvedValue(catalogOf([meditation("a")]));
  // The view still holds EMPTY_GUIDED_CONTENT_CATALOG itself, which the keeper recognises by
  // identity, so deferring is ignored this once. The next refresh finds "a" on screen and holds
  // "b" back.
  await keeper.refreshCatalog({ deferPresentation: true });
  fetchCatalog.mockResolvedValue(catalogOf([meditation("a"), meditation("b")]));
  await keeper.refreshCatalog({ deferPresentation: true });
  expect(titles()).toEqual(["title of a"]);
});

test("a failed fetch or write deletes no file and no position", async () => {
  await download(meditation("a"));
  await updatePlaybackState("a", { positionSeconds: 40 });
  const { titles, keeper } = open();
  await expect(keeper.refreshCatalog()).rejects.toThrow("offline");
  fetchCatalog.mockResolvedValue(catalogOf([meditation("b")]));
  // Armed after the download and the position have been written, or one of those writes would use
  // up the single failure meant for the catalog.
  jest.spyOn(keyValueStore, "setItem").mockRejectedValueOnce(new Error("full"));
  await keeper.refreshCatalog();

  // The new catalog is shown although it could not be stored. Only the reconciliation, which would
  // have removed "a", is skipped.
  expect(titles()).toEqual(["title of b"]);
  expect(await heldFiles()).toEqual(["a-r1.mp3"]);
  expect(await loadPlaybackState("a")).toMatchObject({ positionSeconds: 40 });
});

test("what is withdrawn loses its file and text; a revised one serves until the new one has come", async () => {
  // "__proto__" and "constructor" are valid ids. Looked up in a plain object they would find
  // inherited members, so one of them is downloaded and the other must come out as unknown.
  const items = ["__proto__", "revised", "withdrawn"].map((id) => lesson(id, "audio"));
  for (const item of items) {
    await download(item);
    await updatePlaybackState(item.id, { positionSeconds: 40 });
    await storeLessonDetails(item, { id: item.id, blocks: [], resources: [] });
  }
  // A leftover of an interrupted download, with no record of its own. The listing below shows that
  // reconciling clears it away.
  await files.write(guidedFileUri("crash-r1.partial"), "half");
  const revised = { ...items[1]!, revision: "r2" };
  fetchCatalog.mockResolvedValue(catalogOf([items[0]!, revised, lesson("constructor", "audio")]));
  const { view, keeper } = open();
  await keeper.load();

  expect(await heldFiles()).toEqual(["__proto__-r1.mp3", "revised-r1.mp3"]);
  expect(view.get().downloadedLessonIds).toEqual(["__proto__", "revised"]);
  // The exact match matters: the fields about the download are gone, while the position outlives
  // the file.
  expect(await loadPlaybackState("withdrawn")).toEqual({ positionSeconds: 40 });
  expect(await loadPlaybackState("constructor")).toBeNull();
  // The text of "revised" was stored under r1 and is asked for under r2, and still comes back.
  // That of "withdrawn" is gone.
  const texts = await Promise.all([items[0]!, revised, items[2]!].map(loadLessonDetails));
  expect(texts.map(Boolean)).toEqual([true, true, false]);

  await download(revised);
  await keeper.refreshCatalog();
  // The old one may be playing.
  expect(await heldFiles()).toContain("revised-r1.mp3");
  expect(await loadPlaybackState("revised")).toMatchObject({ downloadedRevision: "r2", positionSeconds: 40 });
});

const [talk, calm, rain] = [lesson("talk", "audio"), meditation("calm"), meditation("rain")];
// A kind is judged only by a list that has items of that kind. With [rain], "calm" is missing
// among meditations and goes, but no lesson is listed, so "talk" stays. The kept names are in
// alphabetical order, as the listing gives them.
test.each<[string, GuidedContentCatalog, string[]]>([
  ["hidden", catalogOf([], { surfaces: { library: "hidden", meditations: "hidden" } }), ["calm", "talk"]],
  ["empty", catalogOf([]), ["calm", "talk"]],
  ["without lessons", catalogOf([rain]), ["talk"]],
  ["without meditations", catalogOf([lesson("other", "text")]), ["calm"]],
])("a list that is %s says nothing of what was in it", async (_name, catalog, kept) => {
  for (const item of [talk, calm]) await download(item);
  await storeLessonDetails(talk, { id: "talk", blocks: [], resources: [] });
  fetchCatalog.mockResolvedValue(catalog);
  await open().keeper.refreshCatalog();
  expect(await heldFiles()).toEqual(kept.map((id) => `${id}-r1.mp3`));
  expect(Boolean(await loadLessonDetails(talk))).toBe(kept.includes("talk"));
});

test("a lesson that leaves the region stays, with its course, only for whoever holds it", async () => {
  const [held, other] = [lesson("p-1", "audio"), lesson("p-2", "audio")];
  await storeCatalog(catalogOf([held, other]));
  await download(held);
  // Both lessons are named as unavailable, but only p-1 is on the device. The ids have the form
  // p-1 because the parser refuses any other in this list.
  fetchCatalog.mockResolvedValue(catalogOf([], { collections: [], unavailableRegionIds: ["p-1", "p-2"] }));
  const { view, keeper } = open();
  await keeper.refreshCatalog();
  // The second round starts from what the first one stored, so the kept lesson and its course must
  // survive being merged again.
  await keeper.refreshCatalog();

  // Arrays have to match in length here, so this also proves that p-2 is gone.
  expect(view.get().catalog).toMatchObject({
    collections: [{ id: "course" }],
    items: [{ id: "p-1", offlineOnly: true, audioUrl: null }],
  });
  expect(await heldFiles()).toEqual(["p-1-r1.mp3"]);
});

test("a download outlasts an update that has moved the app's folders", async () => {
  const item = lesson("a", "audio");
  await storeCatalog(catalogOf([item]));
  await download(item);
  // The record now points into a folder that no longer exists, while the file lies in the present
  // one under the same name. The file must be found by its name, not by the recorded address.
  await updatePlaybackState("a", { downloadedUri: "file:///before/Documents/guided-content/a-r1.mp3" });
  const { view, keeper } = open();
  await keeper.load();

  expect(await heldFiles()).toEqual(["a-r1.mp3"]);
  expect(view.get().downloadedLessonIds).toEqual(["a"]);
});

test("a download that begins and ends during a reconciliation survives it", async () => {
  const item = meditation("a");
  fetchCatalog.mockResolvedValue(catalogOf([item]));
  const list = files.list;
  // The whole download runs inside the first listing, before the real one is taken. The listing
  // then has a file that no record read earlier can mention, and it must not pass for a leftover.
  jest.spyOn(files, "list").mockImplementationOnce(async (uri) => {
    await download(item);
    return list(uri);
  });
  await open().keeper.refreshCatalog();

  expect(await heldFiles()).toEqual(["a-r1.mp3"]);
  expect(await loadPlaybackState("a")).toMatchObject({ downloadedRevision: "r1" });
});
