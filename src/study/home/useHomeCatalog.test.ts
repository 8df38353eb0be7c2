/*
 * Checks when the page's held catalog follows the live one, and what the page shows after a
 * refusal or a failure. A return to the page is played by turning the mocked focus off and on.
 * Checks made right after it see the state before the server's answer; those inside `soon` wait
 * for what follows.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { createPackSession, packSession } from "@/cards/packs/packSession";
import { keyValueStore } from "@/platform/keyValue.fake";
import cardPacks, { CATALOG_ROUTE } from "@tests/servers/services/cardPacks";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { useHomeCatalog } from "./useHomeCatalog";

/**
 * Jest hoists the mock above the imports and lets its factory use outer variables only if their
 * names begin with "mock". It is read at each render, so assigning to it takes effect on the next
 * one.
 */
let mockIsFocused = true;
jest.mock("expo-router", () => ({ useIsFocused: () => mockIsFocused }));
jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();

const soon = (check: () => void) => waitFor(check, { timeout: 10_000 });

async function openPage() {
  keyValueStore.reset();
  // Copies a new session's fields into the same object, because the other modules hold a reference
  // to it.
  Object.assign(packSession, createPackSession());
  const { result, rerender } = renderHook(() => useHomeCatalog(true));
  await soon(() => expect(result.current.isPresented).toBe(true));
  function comeBack() {
    // The loop assigns straight to the mocked focus and renders once for each value, so it ends
    // with the page in front.
    for (mockIsFocused of [false, true]) rerender({});
  }
  // `page` is a function because `result.current` is replaced with each render.
  return { page: () => result.current, comeBack };
}

test("a newer catalog waits for a change of the subjects, unless it takes a pack away", async () => {
  const { page, comeBack } = await openPage();
  const first = page().held;
  servers.service(cardPacks).revise("cp-1", { add: [["كم يساوي 20% من 50؟", "10"]] });
  comeBack();
  await soon(() => expect(page().live).not.toBe(first));
  // The new catalog came while the page was in front and took nothing away, so only `live` has
  // moved.
  expect(page().held).toBe(first);
  act(page().refresh);
  expect(page().held).toBe(page().live);

  servers.service(cardPacks).removePack("cp-2");
  comeBack();
  await soon(() => expect(page().held?.packs.map(({ id }) => id)).not.toContain("cp-2"));
});

test("a refused region has no library, also while the page asks again, until a catalog comes", async () => {
  const { page, comeBack } = await openPage();
  servers.service(cardPacks).refuseRegion();
  comeBack();
  await soon(() => expect(page()).toMatchObject({ hasLibrary: false, held: null }));

  servers.service(cardPacks).refuseRegion(false);
  comeBack();
  // Not awaited on purpose: the request has only begun, and the refusal must still stand without a
  // loading state.
  expect(page()).toMatchObject({ hasLibrary: false, held: null, isLoading: false });
  await soon(() => expect(page()).toMatchObject({ hasLibrary: true, held: expect.anything() }));
});

test("after a failure the shelf's placeholders do not come back at each return", async () => {
  // Set before the page opens, so that the very first request is the one that fails.
  servers.failNext(CATALOG_ROUTE, { status: 500 });
  const { page, comeBack } = await openPage();
  comeBack();
  expect(page()).toMatchObject({ hasLibrary: true, held: null, isLoading: false });
  await soon(() => expect(page().held).not.toBeNull());
});
