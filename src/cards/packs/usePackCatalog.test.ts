import { act, renderHook, waitFor } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/keyValue.fake";
import cardPacks, { CATALOG_ROUTE } from "@tests/servers/services/cardPacks";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { createPackSession, packSession } from "./packSession";
import { PACK_CATALOG_KEY } from "./storedPackCatalog";
import { PACK_COVERS_KEY } from "./storedPackCovers";
import { PACK_EXPERIMENTS_KEY } from "./storedPackExperiments";
import { useExamSections, usePackCatalog, useStoredPackCatalog } from "./usePackCatalog";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();

/**
 * Object.assign keeps the packSession object and swaps its members, so the hooks, which look
 * members up on that same object, meet the new session without the module being loaded again.
 */
const restart = () => Object.assign(packSession, createPackSession());
/**
 * A missing key is parsed as "null", so toBeNull() passes for an absent entry as well as for a
 * stored null.
 */
const stored = (key: string) => JSON.parse(keyValueStore.entries.get(key) ?? "null");
const soon = (check: () => void) => waitFor(check, { timeout: 10_000 });
/**
 * A timer callback runs after the promise callbacks that are already queued, which gives work that
 * nobody awaits a turn before the checks.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));
const COVER = { id: "a".repeat(64), width: 3, height: 4 };

async function visit() {
  await restart().loadPackCatalog();
  await settled();
}

beforeEach(() => {
  jest.restoreAllMocks();
  keyValueStore.reset();
  restart();
});

test("two views share one request, and keep their catalog when a later one fails", async () => {
  const { result } = renderHook(() => ({ shelf: usePackCatalog(), ...useExamSections() }));
  expect(result.current).toMatchObject({ shelf: { status: "loading" }, exams: null });
  await soon(() => expect(result.current.exams).toHaveLength(2));
  expect(servers.received(CATALOG_ROUTE)).toHaveLength(1);

  // The view already holds a catalog, so the failure changes only the reason: the status stays
  // "ready" and a 429 is told as "busy".
  servers.failNext(CATALOG_ROUTE, { status: 429 });
  await act(result.current.shelf.reload);
  expect(result.current.shelf).toMatchObject({ status: "ready", reason: "busy", catalog: expect.anything() });
});

test("without the server the stored copy stands, until the region is refused", async () => {
  await visit();
  restart();
  servers.stop();
  const { result } = renderHook(() => ({ fresh: usePackCatalog(), copy: useStoredPackCatalog() }));
  await soon(() => expect(result.current.fresh).toMatchObject({ status: "error", reason: "connection" }));
  expect(result.current.copy.catalog?.packs).toHaveLength(8);

  servers.resume();
  servers.service(cardPacks).refuseRegion();
  await act(result.current.fresh.reload);
  expect(result.current).toMatchObject({ fresh: { reason: "region" }, copy: { ready: true, catalog: null } });
  await soon(() => expect(stored(PACK_CATALOG_KEY)).toBeNull());
});

test("a refusal wins over a copy that is still being read, and over the catalog before it", async () => {
  await visit();
  const text = keyValueStore.entries.get(PACK_CATALOG_KEY)!;
  let finishRead!: (text: string) => void;
  // Only the first getItem call is held open. The old text is delivered last, after a catalog has
  // arrived and a refusal has followed it, and must not bring the stored copy back.
  jest.spyOn(keyValueStore, "getItem").mockReturnValueOnce(new Promise((resolve) => (finishRead = resolve)));
  const session = restart();
  void session.stored.load();
  await session.requestCatalog();
  servers.service(cardPacks).refuseRegion();
  await expect(session.requestCatalog()).rejects.toMatchObject({ reason: "region" });
  finishRead(text);
  await settled();
  expect([session.stored.get(), stored(PACK_CATALOG_KEY)]).toEqual([null, null]);
});

test("the seed stays, covers follow the catalog, and the same answer is not written again", async () => {
  // Of these three covers only "cp-77" is expected to outlast the visit; "cp-2" and the entry
  // without fields disappear, and the visit adds four others.
  keyValueStore.entries.set(PACK_COVERS_KEY, JSON.stringify({ "cp-2": COVER, "cp-77": COVER, "cp-78": {} }));
  // This seed does not have the expected 16 hex digits, so loading must yield a new one. That new
  // seed then has to survive the catalog's write and the next restart.
  keyValueStore.entries.set(PACK_EXPERIMENTS_KEY, JSON.stringify({ seed: "too short" }));
  const { seed } = await packSession.experiments.load();
  expect(seed).toMatch(/^[0-9a-f]{16}$/);
  servers.service(cardPacks).extras.experiments = { examPacks: "off" };
  await visit();
  expect(stored(PACK_EXPERIMENTS_KEY)).toMatchObject({ seed, experiments: { examPacks: "off" } });
  expect(Object.keys(stored(PACK_COVERS_KEY)).sort()).toEqual(["cp-1", "cp-4", "cp-5", "cp-7", "cp-77"]);

  // The spy is set after the first visit, so it sees only the writes of the second, whose session
  // starts anew and meets the same answer.
  const write = jest.spyOn(keyValueStore, "setItem");
  await visit();
  expect(write).not.toHaveBeenCalled();
  // With false the hook sends no request and shows the session's catalog. The exams are an empty
  // list and not null, because the status is not "loading".
  const { result } = renderHook(() => useExamSections(false));
  expect(result.current).toMatchObject({ exams: [], seed });
});

test("what could not be read is not written over", async () => {
  const before = { [PACK_COVERS_KEY]: { "cp-77": COVER }, [PACK_EXPERIMENTS_KEY]: { seed: "1".repeat(16) } };
  for (const [key, value] of Object.entries(before)) keyValueStore.entries.set(key, JSON.stringify(value));
  servers.service(cardPacks).extras.experiments = { examPacks: "off" };
  // Reads fail from here on. The session must still take up the server's covers and experiments in
  // memory, yet leave both stored entries alone; a write would lose the seed that could not be
  // read.
  keyValueStore.failReads = new Error("busy");
  await visit();
  expect(packSession.covers.get()).toHaveProperty("cp-1");
  expect(packSession.experiments.get()?.experiments?.examPacks).toBe("off");
  for (const [key, value] of Object.entries(before)) expect(stored(key)).toEqual(value);
});
