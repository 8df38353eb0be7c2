/*
 * Tests which items are news after a given revision, and when the hook shows a release or marks it
 * as seen. The hook tests go through start, with a stopped clock and fresh storage.
 */
import { renderHook } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/keyValue.fake";
import { stopClock } from "@tests/clock";
import { useWhatsNew } from "./useWhatsNew";
import {
  currentWhatsNewRelease,
  getUnseenWhatsNewRelease,
  getWhatsNewReleaseValidationErrors,
} from "./whatsNewRelease";
import { WHATS_NEW_SEEN_STORAGE_KEY as KEY } from "./whatsNewStorage";

test("the release is valid, or it would silently never show", () => {
  expect(getWhatsNewReleaseValidationErrors(currentWhatsNewRelease)).toEqual([]);
  const [item] = currentWhatsNewRelease.items;
  // A doubled item breaks the rule of unique ids, and that withholds the whole release.
  expect(getUnseenWhatsNewRelease(1, { ...currentWhatsNewRelease, items: [item!, item!] })).toBeNull();
});

test.each([
  [122, ["mistake-corrector", "quick-readiness-moods", "card-subjects"]],
  [123, ["mistake-corrector", "quick-readiness-moods"]],
  [124, ["mistake-corrector"]],
  [125, undefined],
])("after revision %i the news are %j", (lastSeen, ids) => {
  expect(getUnseenWhatsNewRelease(lastSeen, currentWhatsNewRelease)?.items.map(({ id }) => id)).toEqual(ids);
});

async function start(stored: string | null, options: Parameters<typeof useWhatsNew>[0]) {
  const clock = stopClock("2026-03-02T09:00");
  keyValueStore.reset();
  // Has to be stored before the hook mounts, because it reads the revision once, on mounting.
  if (stored !== null) await keyValueStore.setItem(KEY, stored);
  const hook = renderHook(useWhatsNew, { initialProps: options });
  await clock.advance(0);
  return { ...hook, clock };
}

// No value and "1.5" both count as never seen, so the current revision is stored without showing
// anything. A higher revision is left alone, and a replaced release is marked as seen.
test.each([
  [null, false, "125"],
  ["1.5", false, "125"],
  ["126", false, "126"],
  ["100", true, "125"],
])("with %j stored (replaced: %s) nothing shows, and %s is kept", async (stored, isReplaced, kept) => {
  const { result, clock } = await start(stored, { isPresentationAllowed: true, isReplaced });
  await clock.advance(5000);
  expect(result.current).toMatchObject({ isVisible: false, release: null });
  expect(await keyValueStore.getItem(KEY)).toBe(kept);
});

test("the news need an unbroken pause, then stay, and are not yet seen", async () => {
  const { result, rerender, clock } = await start("100", { isPresentationAllowed: true });
  await clock.advance(400);
  rerender({ isPresentationAllowed: false });
  rerender({ isPresentationAllowed: true });
  // 400 and 600 ms make a full second, but the break starts the pause over; it ends within the
  // next 50 ms.
  await clock.advance(600);
  expect(result.current.isVisible).toBe(false);
  await clock.advance(50);
  rerender({ isPresentationAllowed: false, isReplaced: true });
  expect(result.current.isVisible).toBe(true);
  expect(await keyValueStore.getItem(KEY)).toBe("100");
});
