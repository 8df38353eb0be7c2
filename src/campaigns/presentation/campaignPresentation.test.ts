/*
 * Runs the presentation against a scripted server and the fakes of the platform, and looks at what
 * a user would see, which events the server got and which links were opened. openHost() plays the
 * screen: it creates a store and a presentation, feeds it inputs and empties the route when asked.
 * Time moves by pass() and leaveAppFor(), so the waits below are measured against the 1400 ms that
 * a screen must be still.
 */
import { markInvitedLaunch } from "@/campaigns/invitedLaunch";
import { createCampaignStore } from "@/campaigns/store/campaignStore";
import { STARTING_CAMPAIGNS } from "@/campaigns/store/campaignView";
import { createSignal } from "@/core/state/signal";
import { EMPTY_GUIDED_CONTENT_CATALOG } from "@/guided/catalog/guidedCatalog";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedLinks, refusedLinks } from "@/platform/links.fake";
import { leaveAppFor, pass, scriptedServer } from "@tests/campaigns/scriptedServer";
import { button, makeCampaign } from "@tests/servers/campaigns/shelf";
import { createCampaignPresentation } from "./campaignPresentation";
import type { PresentationInputs } from "./presentationState";

// Jest lifts this call above the imports, so the factory has to require the module itself.
jest.mock("@/core/settings", () => require("@tests/campaigns/scriptedServer").settings);
const server = scriptedServer();

const PAGE = "https://offer.test/";
const DAY = 86_400_000;
const withLink = (fields: object = {}) =>
  makeCampaign("1", { buttons: [button("url", "افتح", PAGE)], ...fields });
const guided = {
  get: () => ({
    hasLibrary: false,
    hasMeditations: false,
    // The catalog is empty, so a course, a content or a guided tab is never offered in these
    // tests.
    refreshCatalog: async () => EMPTY_GUIDED_CONTENT_CATALOG,
  }),
};

/**
 * Two hosts can share one store, as two screens of the app do. `set` lays the given fields over
 * the last inputs, and `seen` keeps each id that was visible, even if only for a moment.
 */
async function openHost(
  given: Partial<PresentationInputs> = {},
  store = server.run(createCampaignStore(createSignal(STARTING_CAMPAIGNS))),
) {
  await pass();
  let inputs: PresentationInputs = { allowed: true, mayOpen: true };
  // Stands in for the route: clearing the link comes back as an update within the same call.
  const presentation = server.run(
    createCampaignPresentation(store, guided, () => set({ campaignId: undefined })),
  );
  function set(next: Partial<PresentationInputs>) {
    inputs = { ...inputs, ...next };
    presentation.update(inputs);
  }
  const seen = new Set<string | undefined>();
  const shown = () => (presentation.view.get().visible ? presentation.view.get().campaign?.id : undefined);
  presentation.view.subscribe(() => shown() && seen.add(shown()));
  set(given);
  await pass();
  return { ...presentation, store, set, shown, seen };
}

// Campaign 1 is a banner, which the tabs do not take, so they pick 2 when 1200 + 200 ms are over.
// Their losing `mayOpen` does not close it, and the home screen gets nothing, as the visit is
// used. Half a minute away begins a new visit, in which home shows 1.
test("one campaign comes by itself in a visit, on whichever screen is free first, and its own dialog does not end it", async () => {
  server.campaigns = [makeCampaign("1", { presentation: "banner" }), makeCampaign("2")];
  const home = await openHost({ mayOpen: false });
  const tabs = await openHost({ presentations: ["modal"] }, home.store);
  await pass(1200);
  expect(tabs.shown()).toBeUndefined();
  await pass(200);
  tabs.set({ mayOpen: false });
  home.set({ mayOpen: true });
  await pass(5000);
  expect([home.shown(), tabs.shown(), home.store.view.get().presentationBusy]).toEqual([
    undefined,
    "2",
    true,
  ]);

  tabs.dismiss();
  await pass(5000);
  expect([home.shown(), home.store.view.get().presentationBusy]).toEqual([undefined, false]);
  await leaveAppFor(30_000);
  await pass(1500);
  expect(server.events()).toEqual(["2 view", "2 dismiss", "1 view"]);
});

// Moment 1 meets an empty list and is spent when its timer fires, so the campaign that arrives
// later gains nothing from it. Moment 2 comes while the screen is not allowed; no timer runs then,
// and it is still unspent when the screen is free.
test("a cycle's moment waits for the rest, and is used up even when nothing fits it", async () => {
  const host = await openHost({ cycleMoment: 1 });
  await pass(2000);
  server.campaigns = [makeCampaign("1", { moments: ["cycle_complete"] })];
  await leaveAppFor(1000);
  await pass(2000);
  host.set({ cycleMoment: 2, allowed: false });
  await pass(2000);
  expect(host.seen.size).toBe(0);
  host.set({ allowed: true });
  await pass(1500);
  expect(host.shown()).toBe("1");
});

// Revision 2, fetched for the link, holds against the list that came before it with revision 1,
// and against a list that failed. A later list brings revision 3 in its place without a second
// view, and an empty one takes the campaign away.
test("a campaign from a link answers only to a list that was asked for later, and came", async () => {
  server.campaigns = [makeCampaign("1", { presentation: "none" })];
  server.unlisted = [makeCampaign("1", { revision: 2 })];
  const host = await openHost({ campaignId: "1", allowed: false });
  expect(server.sent("campaigns/1")).toEqual([]);
  host.set({ allowed: true });
  await pass();
  expect(host.view.get().campaign?.revision).toBe(2);

  server.answers.campaigns = "down";
  await leaveAppFor(1000);
  expect(host.shown()).toBe("1");
  Object.assign(server, { answers: {}, campaigns: [makeCampaign("1", { revision: 3 })] });
  await leaveAppFor(1000);
  expect(host.view.get().campaign?.revision).toBe(3);
  server.campaigns = [];
  await leaveAppFor(1000);
  expect([host.shown(), server.events()]).toEqual([undefined, ["1 view", "1 open"]]);
});

// The second push arrives while the campaign shows and is only crossed off. The third has the same
// key, but the route was empty in between, which made the presentation forget that key.
test("each push opens its campaign, one tapped while it shows brings it no second time", async () => {
  server.unlisted = [makeCampaign("1")];
  const host = await openHost({ campaignId: "1" });
  host.set({ campaignId: "1" });
  host.dismiss();
  await pass();
  expect(host.shown()).toBeUndefined();
  host.set({ campaignId: "1" });
  await pass();
  expect(host.shown()).toBe("1");
});

// The server does not know this campaign, so the link fails. Leaving the screen wipes the failure,
// and coming back does not revive it.
test("the notice of a failed link does not wait for the user on the screen", async () => {
  const host = await openHost({ campaignId: "1" });
  const failures = [true, false, true].map((allowed) => {
    host.set({ allowed });
    return host.view.get().error;
  });
  expect([failures, host.store.view.get().presentationBusy]).toEqual([[true, false, false], false]);
});

// The campaign ended at 5, long ago, yet the preview shows it and its button works. No event is
// sent and the history stays empty.
test("a preview shows outside its time, and leaves no trace", async () => {
  server.unlisted = [withLink({ endsAt: 5 })];
  const host = await openHost({ campaignId: "1", preview: "1" });
  await leaveAppFor(1000);
  expect(host.shown()).toBe("1");
  void host.act(0);
  await pass();
  expect([openedLinks, server.events(), host.store.view.get().state?.history]).toEqual([[PAGE], [], {}]);
});

// The first button is pressed while the campaign is still unseen, so `seen` stays empty although
// view, open and click are all reported.
test("a push that leads to the first button shows nothing on the way", async () => {
  server.unlisted = [withLink({ pushDestination: "primary" })];
  const host = await openHost({ campaignId: "1" });
  expect([openedLinks, host.seen.size, server.events()]).toEqual([
    [PAGE],
    0,
    ["1 view", "1 open", "1 click"],
  ]);

  // From a banner the same campaign is shown instead: no second link is opened.
  host.set({ campaignId: "1", fromBanner: "1", requestKey: "a" });
  await pass();
  expect([openedLinks.length, host.shown()]).toEqual([1, "1"]);
});

// The press fails before the campaign was ever visible; it then has to appear, or the notice would
// stand alone.
test.each([
  ["course", "c-1"],
  ["content", "p-1"],
  ["screen", "library"],
])("such a push shows its campaign with the notice when its %s is not offered", async (type, value) => {
  server.unlisted = [
    makeCampaign("1", { pushDestination: "primary", buttons: [button(type, "افتح", value)] }),
  ];
  const host = await openHost({ campaignId: "1" });
  expect(host.view.get()).toMatchObject({ visible: true, error: true, busy: false });
});

// Two presses make one request: of the two that are counted, the first belongs to the link and the
// second to the first press. `isTold` is false for the screen that was left, because leaving
// clears the failure.
test.each<[string, (host: Awaited<ReturnType<typeof openHost>>) => unknown, boolean]>([
  ["the screen is left", (host) => [false, true].forEach((allowed) => host.set({ allowed })), false],
  ["the app is left", () => moveApp("background"), true],
  ["the device refuses the link", () => refusedLinks.add(PAGE), true],
])("a button opens nothing when %s", async (_name, meanwhile, isTold) => {
  server.campaigns = [withLink()];
  const host = await openHost({ campaignId: "1" });
  void host.act(0);
  void host.act(0);
  meanwhile(host);
  await pass();
  // Has to come before the check, as an error is shown only while the app is active.
  moveApp("active");
  expect([openedLinks, host.view.get().error, server.sent("campaigns/1").length]).toEqual([[], isTold, 2]);
});

// A press asks the server for the campaign again, and here that request fails. Closing the notice
// is not closing the campaign, so the history must not hold it as dismissed.
test("a campaign whose button failed stays after the notice, and opens at the next try", async () => {
  server.campaigns = [withLink()];
  const host = await openHost({ campaignId: "1" });
  server.answers["campaigns/1"] = 500;
  void host.act(0);
  await pass();
  host.closeNotice();
  expect([host.shown(), host.view.get().error]).toEqual(["1", false]);
  expect(host.store.view.get().state?.history[1]?.dismissed).toBe(false);
  server.answers = {};
  void host.act(0);
  await pass();
  expect(openedLinks).toEqual([PAGE]);
});

// Neither the cooldown of one hour, long over after a day, nor the later opening and click undo
// the dismissal.
test("a campaign that was closed stays away, also after it was opened once more from its link", async () => {
  server.campaigns = [withLink({ cooldownHours: 1 })];
  const host = await openHost({ campaignId: "1" });
  host.dismiss();
  host.set({ campaignId: "1" });
  await pass();
  void host.act(0);
  await pass();
  await leaveAppFor(DAY);
  await pass(2000);
  expect([openedLinks, host.shown()]).toEqual([[PAGE], undefined]);
});

// The server is a day ahead, so the campaign starts now by its clock and ends in 5 seconds. It
// shows after 1400 ms, and its view is stored in the device's time; the server's would lie a day
// beyond Date.now(). After 2000 + 3000 ms nothing is left: the campaign is gone, but its form
// stays for the message, and closing that sends no event.
test("a countdown ends by the server's clock, while the history keeps the device's", async () => {
  server.ahead = DAY;
  server.campaigns = [
    withLink({ showCountdown: true, startsAt: Date.now() + DAY, endsAt: Date.now() + DAY + 5000 }),
  ];
  const host = await openHost();
  await pass(2000);
  expect(host.store.view.get().state?.history[1]?.lastViewedAt).toBeLessThan(Date.now());
  await pass(3000);
  expect(host.view.get()).toMatchObject({
    visible: true,
    expired: true,
    campaign: null,
    presentation: "modal",
  });
  host.dismiss();
  expect(server.events()).toEqual(["1 view"]);
});

// The second answer differs only in the address of the film, which is enough to refuse it and
// raise the notice.
test("a video plays only while the server still offers the very same", async () => {
  const film = (url: string) => [withLink({ video: { version: 1, url, aspectRatio: 1 } })];
  server.unlisted = film("https://films.test/a.mp4");
  const host = await openHost({ campaignId: "1" });
  const prepare = async () => (await Promise.all([host.prepareVideo(), pass()]))[0];
  expect(await prepare()).toBe(true);
  server.unlisted = film("https://films.test/b.mp4");
  expect([await prepare(), host.view.get().error]).toEqual([false, true]);
});

// The campaign was visible once, as `seen` tells, and went when the write failed.
test("a campaign whose view cannot be stored is dropped", async () => {
  server.campaigns = [withLink()];
  const host = await openHost();
  keyValueStore.failWrites = new Error("full");
  await pass(2000);
  expect([host.seen.size, host.shown()]).toEqual([1, undefined]);
});

// Without automatic campaigns, 2 never comes. Campaign 1 is in no list and still survives the
// return to the app, because such a page does not follow the list for what a link brought. A
// cycle's moment does work here, and brings 3.
test("a page of its own shows what it was opened for, and closes with it", async () => {
  server.campaigns = [makeCampaign("2"), makeCampaign("3", { moments: ["cycle_complete"] })];
  server.unlisted = [withLink()];
  const onClosed = jest.fn();
  const host = await openHost({ automatic: false, onClosed });
  await pass(5000);
  expect(host.shown()).toBeUndefined();
  host.set({ campaignId: "1" });
  await pass();
  await leaveAppFor(1000);
  expect(host.shown()).toBe("1");
  void host.act(0);
  await pass();
  expect([openedLinks, onClosed.mock.calls.length]).toEqual([[PAGE], 1]);

  await leaveAppFor(30_000);
  host.set({ cycleMoment: 1 });
  await pass(1500);
  expect(host.shown()).toBe("3");
  host.dismiss();
  expect(onClosed).toHaveBeenCalledTimes(2);
});

// Last: the mark holds for the rest of the run.
test("after an invitation only a link brings a campaign", async () => {
  server.campaigns = [withLink()];
  const host = await openHost();
  markInvitedLaunch();
  await pass(5000);
  expect(host.shown()).toBeUndefined();
  host.set({ campaignId: "1" });
  await pass();
  expect(host.shown()).toBe("1");
});
