/*
 * Runs the atmosphere store against a fake key-value store and a fake app state, so that failed
 * reads, failed writes and a return to the foreground can be staged. The tests go through `open`,
 * which starts a fresh store and waits for its first read. Storage is reset before a test, and the
 * running store is stopped after it.
 */
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createFocusAtmosphereStore, FOCUS_ATMOSPHERE_STORAGE_KEY as KEY } from "./focusAtmosphereStore";

const settled = () => new Promise((resolve) => setTimeout(resolve, 10));

let stop = () => {};

beforeEach(() => keyValueStore.reset());
afterEach(() => stop());

async function open() {
  const { state, start } = createFocusAtmosphereStore();
  stop = start();
  await settled();
  return state;
}

// The bare lian is not valid JSON, and "sea" is well formed but no known id. Both end at the
// default with the status idle, so an unusable value does not count as a failed read.
test.each([
  ['"adam"', "adam"],
  ["lian", "lake"],
  ['"sea"', "lake"],
  [null, "lake"],
])("the stored %s puts the scene %s in force", async (stored, scene) => {
  if (stored !== null) keyValueStore.entries.set(KEY, stored);
  const state = await open();
  expect(state.get()).toMatchObject({
    effectiveAtmosphereId: scene,
    isReady: true,
    persistenceStatus: "idle",
  });
});

test("a choice that could not be read is read again, not written over", async () => {
  keyValueStore.entries.set(KEY, '"adam"');
  keyValueStore.failReads = new Error("locked");
  const state = await open();
  expect(state.get()).toMatchObject({
    effectiveAtmosphereId: "lake",
    isReady: true,
    persistenceStatus: "error",
  });

  keyValueStore.failReads = null;
  // The status is "error" and nothing was chosen, so the return leads through `retryPersistence`
  // to `load` and not to `save`.
  moveApp("background");
  moveApp("active");
  await settled();
  expect(state.get()).toMatchObject({ effectiveAtmosphereId: "adam", persistenceStatus: "idle" });
  expect(keyValueStore.entries.get(KEY)).toBe('"adam"');
});

test("a choice takes effect at once, and only the last one decides the status", async () => {
  const state = await open();
  const statuses: string[] = [];
  state.subscribe(() => statuses.push(state.get().persistenceStatus));
  const { selectAtmosphere } = state.get();
  // The second call starts before the first write has settled, which makes the first one outdated:
  // its result no longer touches the status.
  const saves = [selectAtmosphere("lian"), selectAtmosphere("adam")];
  expect(state.get().effectiveAtmosphereId).toBe("adam");
  await Promise.all(saves);
  expect(keyValueStore.entries.get(KEY)).toBe('"adam"');
  expect(statuses.filter((status) => status === "saved")).toHaveLength(1);
});

test("a choice that could not be saved stays in force, and is saved when the app returns", async () => {
  const state = await open();
  keyValueStore.failWrites = new Error("full");
  await state.get().selectAtmosphere("lian");
  expect(state.get()).toMatchObject({ effectiveAtmosphereId: "lian", persistenceStatus: "error" });
  keyValueStore.failWrites = null;
  moveApp("background");
  moveApp("active");
  await settled();
  expect(state.get().persistenceStatus).toBe("saved");
  expect(keyValueStore.entries.get(KEY)).toBe('"lian"');
});
