/*
 * Checks the preferences store and its parser: changes made during a read are replayed over the
 * stored record, a failed read keeps later changes out of storage, and damaged text loses only the
 * fields that can't be used.
 */
import { createHelpPreferences, parseWylaHelpPreferences, type WylaHelpPreferences } from "./helpPreferences";

const hear = (key: string) => (now: WylaHelpPreferences) => ({ ...now, heard: [...now.heard, key] });

test("a hint shown during a slow read does not switch the help on again", async () => {
  // Holds the read open until the test answers it, so that the first update comes before the
  // stored record is known.
  let resolve = (_text: string) => {};
  const promise = new Promise<string>((answer) => (resolve = answer));
  const setItem = jest.fn(async (_key: string, _text: string) => {});
  const { state, load, update } = createHelpPreferences({ getItem: () => promise, setItem });
  const told: boolean[] = [];
  state.subscribe(() => told.push(state.get()!.showInPages));
  const loading = load();
  await update(hear("hint:plan"));
  expect(setItem).not.toHaveBeenCalled();

  const tuck = { side: "right", y: 0.5 };
  resolve(JSON.stringify({ showInPages: false, tuck, heard: ["old"] }));
  await loading;
  await update(hear("old"));
  // In order: the defaults with the hint added, the stored record with the hint replayed on it,
  // and the update that repeats a known key.
  expect(told).toEqual([true, false, false]);
  expect(JSON.parse(setItem.mock.lastCall![1])).toEqual({
    showInPages: false,
    tuck,
    heard: ["old", "hint:plan"],
  });
});

test("a record that could not be read is never written over", async () => {
  const setItem = jest.fn();
  const { load, update } = createHelpPreferences({
    getItem: () => Promise.reject(new Error("disk")),
    setItem,
  });
  await expect(load()).rejects.toThrow("disk");
  await update(hear("a"));
  // The update has filled the state, so load answers from it without a second read. The store
  // still counts as unread, and the next update is not written either.
  expect((await load()).heard).toEqual(["a"]);
  await update(hear("b"));
  expect(setItem).not.toHaveBeenCalled();
});

test.each([
  ["null", {}],
  ["{", {}],
  ['{"showInPages":"no","heard":["a",1,"b"],"tuck":{"side":"up","y":0}}', { heard: ["a", "b"] }],
  ['{"tuck":{"side":"left","y":7}}', { tuck: { side: "left", y: 1 } }],
])("of %s what can be used is kept", (text, kept) => {
  expect(parseWylaHelpPreferences(text)).toEqual({ showInPages: true, tuck: null, heard: [], ...kept });
});
