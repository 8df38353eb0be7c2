/*
 * Tests the banner slot together with real campaign and banner stores, against a scripted server,
 * a fake key-value store and a fake link opener. Most tests set the server's banners first, open a
 * slot, and then move its scene or the time to see what it shows. Leaving the screen and returning
 * is the step that lets a slot take up a banner, so the expectations lean on it throughout.
 */
import { createCampaignStore } from "@/campaigns/store/campaignStore";
import { STARTING_CAMPAIGNS } from "@/campaigns/store/campaignView";
import { createSignal } from "@/core/state/signal";
import { EMPTY_GUIDED_CONTENT_CATALOG } from "@/guided/catalog/guidedCatalog";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedLinks } from "@/platform/links.fake";
import { leaveAppFor, pass, scriptedServer, settings } from "@tests/campaigns/scriptedServer";
import { makeBanner, makeCampaign } from "@tests/servers/campaigns/shelf";
import { BANNER_HISTORY_KEY, IMAGE_BANNER_STORAGE_KEY } from "./bannerHistory";
import { createBannerSlot, type SlotScene } from "./bannerSlot";
import { createBannerStore } from "./bannerStore";
import { parseImageBanner } from "./imageBanner";

jest.mock("@/core/settings", () => require("@tests/campaigns/scriptedServer").settings);
const server = scriptedServer();

const HOUR = 3_600_000;
const toPage = (value: string) => ({ type: "url", value });
const banner = (id: string, fields: object = {}, rules: object = {}) =>
  makeBanner(id, ["habits"], fields, rules);

/**
 * The first scene is set before the catalog has arrived, so the slot comes out of here with
 * nothing taken up. A test has to call comeBack to see a banner.
 */
async function openSlot() {
  const campaigns = server.run(createCampaignStore(createSignal(STARTING_CAMPAIGNS)));
  const store = server.run(createBannerStore(campaigns));
  const slot = server.run(createBannerSlot(store, "habits", async () => EMPTY_GUIDED_CONTENT_CATALOG));
  const set = (scene: Partial<SlotScene>) =>
    slot.update({ isFocused: true, present: true, allowed: true, adoptOnPresent: false, ...scene });
  set({});
  await pass();
  const shown = () => slot.view.get().banner?.id;
  // Focus must be lost and gained again: setting the same focused scene twice would not count as
  // coming to the front.
  function comeBack() {
    set({ isFocused: false });
    set({});
    return shown();
  }
  return { ...slot, store, campaigns, set, shown, comeBack };
}

// Each row makes a record that the parser must refuse as a whole, for example a window from 5 to
// 5, which holds no moment, or a delay of 0 hours.
test.each<[object, object]>([
  [{ rules: null }, {}],
  [{ preview: false }, {}],
  [{ startsAt: 5, endsAt: 5 }, {}],
  [{ endsAt: undefined }, {}],
  [{ imageUrl: "https://pictures.test\\@other.test/a.jpg" }, {}],
  [{ destination: { type: "campaign", value: "4" } }, { campaignId: "5" }],
  [{}, { destinations: { android: { type: "campaign", value: "4" } } }],
  [{}, { recurrence: { mode: "delay", hours: 0 } }],
  [{}, { placementPlatforms: { habits: ["android"], home: ["android"] } }],
])("a banner with %j and the rules %j is refused", (fields, rules) =>
  expect(parseImageBanner(banner("1", fields, rules))).toBeNull(),
);

// Ids are compared as numbers: 9 goes before 10, although as text "10" would sort first.
test.each([
  ["the lower id among equals", [banner("10"), banner("9", { rules: undefined })], "9"],
  [
    "a preview before all, whatever its time",
    [banner("1", { priority: 100 }), banner("2", { preview: true, endsAt: 5 })],
    "2",
  ],
  [
    "none for a later version, another platform or an unlisted campaign",
    [
      banner("1", {}, { minVersion: "2.10.0" }),
      banner("2", {}, { placementPlatforms: { habits: ["ios"] } }),
      banner("3", {}, { campaignId: "8" }),
    ],
    undefined,
  ],
])("the choice: %s", async (_name, banners, expected) => {
  server.banners = banners;
  expect((await openSlot()).comeBack()).toBe(expected);
});

test("nothing moves while the screen is in front: a late banner waits, and one that ends leaves its room", async () => {
  // The server's clock runs a day ahead. Banner 1 ends a day and five seconds from now by the
  // device, which is five seconds from now by the server, so the wait below ends it only if server
  // time is used.
  server.ahead = 24 * HOUR;
  server.banners = [banner("1", { endsAt: Date.now() + 24 * HOUR + 5000 }), banner("2")];
  const slot = await openSlot();
  expect(slot.view.get().hasRoom).toBe(false);
  expect(slot.comeBack()).toBe("1");
  slot.impression();
  slot.impression();
  await pass(5000);
  // The room stays although its banner is gone, and banner 2 gets in only with the next return.
  expect(slot.view.get()).toMatchObject({ hasRoom: true, banner: null });
  expect(slot.comeBack()).toBe("2");
  // The slot goes and comes back while the focus stays. Without adoptOnPresent this takes up
  // nothing; with it, further down, banner 2 appears.
  slot.set({ present: false });
  slot.set({});
  expect([slot.view.get().hasRoom, server.events()]).toEqual([false, ["1 view"]]);
  slot.set({ present: false });
  slot.set({ adoptOnPresent: true });
  expect(slot.shown()).toBe("2");
});

// The three ids are what shows right after the closing, after an hour away from the app, and after
// one more hour in a newly opened slot. A delay of 2 hours therefore still gives banner 2 at the
// second look and banner 1 at the third.
test.each([
  ["never", 0, ["2", "2", "2"]],
  ["visit", 0, ["2", "1", "1"]],
  ["delay", 2, ["2", "2", "1"]],
])("a closed banner that recurs by %s", async (mode, hours, expected) => {
  server.ahead = 24 * HOUR;
  server.banners = [banner("1", {}, { recurrence: { mode, hours } }), banner("2")];
  const slot = await openSlot();
  slot.comeBack();
  slot.close();
  // Banner 2 could show, but it must not slip into the place of the one just closed.
  expect(slot.view.get().hasRoom).toBe(false);
  const later = [slot.comeBack()];
  await leaveAppFor(HOUR);
  later.push(slot.comeBack());
  await pass(HOUR);
  expect([...later, (await openSlot()).comeBack()]).toEqual(expected);
});

test("a banner goes for good with its campaign, and without an event", async () => {
  server.campaigns = [makeCampaign("8")];
  server.banners = [banner("1", {}, { campaignId: "8", dismissWithCampaign: true })];
  const slot = await openSlot();
  // The third turn takes the campaign's dismissal back. The banner must stay away all the same,
  // because the second turn wrote a closing into its own history.
  for (const dismissed of [false, true, false]) {
    const entry = { views: 1, lastViewedAt: 0, snoozedUntil: 0, dismissed };
    await slot.campaigns.updateState((state) => ({ ...state, history: { 8: entry } }));
    slot.comeBack();
    slot.impression();
  }
  expect([slot.shown(), server.events()]).toEqual([undefined, ["1 view"]]);
});

test("a tap leads on once, not after the screen was left, and not when the banner has changed", async () => {
  const rules = { destinations: { android: toPage("https://shop.test/android") } };
  server.banners = [banner("1", { destination: toPage("https://shop.test/") }, rules)];
  const slot = await openSlot();
  slot.comeBack();
  // The screen is left while this tap is still being checked, which cancels it: no link opens and
  // no notice appears.
  void slot.open();
  slot.comeBack();
  await pass();
  expect([openedLinks, slot.view.get().notice]).toEqual([[], null]);

  void slot.open();
  // Ignored, as the first tap is still busy; one link is expected in the end.
  void slot.open();
  await pass();
  // The record changes on the server between showing and tap. The tap must then fail with a
  // notice, and the changed record must show without a new return to the screen.
  server.banners = [banner("1", { sponsored: true }, rules)];
  void slot.open();
  await pass();
  expect(openedLinks).toEqual(["https://shop.test/android"]);
  expect(slot.view.get()).toMatchObject({ notice: "unavailable", busy: false, banner: { sponsored: true } });
});

test("a damaged history hides all banners and is kept; a closing that was not stored is stored by the retry", async () => {
  server.banners = [banner("1"), banner("2")];
  // An unknown version is refused, and the text must remain in storage unchanged rather than be
  // replaced by an empty history.
  await keyValueStore.setItem(BANNER_HISTORY_KEY, '{"version":3}');
  const slot = await openSlot();
  expect([slot.comeBack(), slot.view.get().notice]).toEqual([undefined, "storage"]);
  expect(await keyValueStore.getItem(BANNER_HISTORY_KEY)).toBe('{"version":3}');

  await keyValueStore.removeItem(BANNER_HISTORY_KEY);
  await keyValueStore.setItem(
    IMAGE_BANNER_STORAGE_KEY,
    JSON.stringify({ version: 1, source: settings.CONTENT_API_BASE, dismissed: ["1"] }),
  );
  // Coming back to the app starts another refresh, which now finds only the older list and takes
  // over the dismissal of banner 1.
  await leaveAppFor(1000);
  expect(slot.comeBack()).toBe("2");
  keyValueStore.failWrites = new Error("full");
  slot.close();
  await pass();
  expect(slot.view.get().notice).toBe("storage");
  keyValueStore.failWrites = null;
  // The failed closing of banner 2 is still held in memory, and a refresh writes it. The new slot
  // then has neither banner to show, which proves that it was stored.
  void slot.store.refresh();
  await pass();
  expect([slot.view.get().notice, (await openSlot()).comeBack()]).toEqual([null, undefined]);
});
