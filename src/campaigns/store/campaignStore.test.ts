/*
 * Runs the campaign store against a scripted server and fakes for storage, the secure store and
 * notifications. The first two tests load the state directly; the others open a store, let time
 * pass and look at the view or at the requests sent. What the first registration is to meet has to
 * be prepared before open, because the store loads its state and registers as soon as it starts.
 */
import { createSignal } from "@/core/state/signal";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { secrets, secureStoreFailure } from "@/platform/secureStore.fake";
import { leaveAppFor, pass, scriptedServer, settings } from "@tests/campaigns/scriptedServer";
import { makeCampaign } from "@tests/servers/campaigns/shelf";
import { CAMPAIGN_SECRET_KEY, CAMPAIGN_STATE_KEY, loadCampaignState } from "./campaignState";
import { createCampaignStore } from "./campaignStore";
import { STARTING_CAMPAIGNS } from "./campaignView";

// Jest lifts this call above the imports, so the factory must require the module itself. The store
// then reads the same settings object that a test can change.
jest.mock("@/core/settings", () => require("@tests/campaigns/scriptedServer").settings);
const server = scriptedServer();

const REGISTER = "campaign-installations";
const ID = "0a1b2c3d-0000-4000-8000-000000000001";
/**
 * 64 characters of hex, the form in which loadCampaignState accepts a secret.
 */
const SECRET = "ab".repeat(32);
const registrations = () => server.sent(REGISTER).map(({ body }) => body);
/**
 * Written straight to storage, so a test can store forms that saveCampaignState would not write,
 * such as one with the secret.
 */
const keep = (record: object) =>
  keyValueStore.setItem(CAMPAIGN_STATE_KEY, JSON.stringify({ id: ID, ...record }));

async function open() {
  const store = server.run(createCampaignStore(createSignal(STARTING_CAMPAIGNS)));
  await pass();
  return store;
}

test("a record of the earlier form gives its secret to the secure store, and its default consent is turned on", async () => {
  // Off at revision 0 counts as never asked, so the load answers on at revision 1.
  await keep({ secret: SECRET, pushConsent: false, consentRevision: 0 });
  expect(await loadCampaignState()).toMatchObject({
    id: ID,
    secret: SECRET,
    pushConsent: true,
    consentRevision: 1,
  });
  expect(await keyValueStore.getItem(CAMPAIGN_STATE_KEY)).not.toContain(SECRET);
  expect(secrets.get(CAMPAIGN_SECRET_KEY)).toBe(SECRET);
});

test("a record without its secret gets a new identity, but not while the secure store cannot be read", async () => {
  const kept = {
    pushConsent: false,
    consentRevision: 5,
    history: { 3: { views: 1, lastViewedAt: 1, snoozedUntil: 0, dismissed: true } },
  };
  await keep(kept);
  secureStoreFailure.current = new Error("locked");
  // The failure must come through: if it counted as a missing secret, a locked store would cost
  // the installation its id.
  await expect(loadCampaignState()).rejects.toThrow("locked");
  expect(await keyValueStore.getItem(CAMPAIGN_STATE_KEY)).toContain(ID);

  secureStoreFailure.current = null;
  const state = await loadCampaignState();
  // Consent off at revision 5 is a choice and stays off.
  expect(state).toMatchObject(kept);
  expect(state.id).not.toBe(ID);
  // A second load finds the new id and the new secret together, and so makes no further identity.
  expect(await loadCampaignState()).toEqual(state);
});

test("a damaged record stays as it is, and a retry reads it again", async () => {
  await keyValueStore.setItem(CAMPAIGN_STATE_KEY, "{broken");
  const store = await open();
  expect(store.view.get()).toMatchObject({ state: null, syncStatus: "error" });
  expect(await keyValueStore.getItem(CAMPAIGN_STATE_KEY)).toBe("{broken");

  await keyValueStore.setItem(CAMPAIGN_STATE_KEY, "");
  // While the state is null, a sync loads the record again instead of registering.
  void store.retrySync();
  await pass();
  expect(store.view.get().syncStatus).toBe("ready");
});

test("the installation registers once, and again for a new token or after a day", async () => {
  const store = await open();
  // One second short of VISIT_GAP_MS, so the visit goes on; the registration is still current and
  // is not sent again.
  await leaveAppFor(29_000);
  expect(store.view.get()).toMatchObject({
    session: 0,
    pushRegistrationStatus: "ready",
    permissionGranted: true,
  });
  expect(registrations()).toMatchObject([{ platform: "android", consent: true, token: "push-device-1" }]);

  notifications.changeDeviceToken("device-2");
  await pass();
  // A whole day makes the registration due with the same token, and is also long enough for a new
  // visit.
  await leaveAppFor(86_400_000);
  expect(registrations().map((body) => body?.token)).toEqual([
    "push-device-1",
    "push-device-2",
    "push-device-2",
  ]);
  expect(store.view.get().session).toBe(1);
});

test.each<[string, () => unknown, object]>([
  [
    "a refusal",
    () => (server.answers[REGISTER] = 409),
    { pushRegistrationStatus: "server-error", pushRegistrationErrorCode: "SERVER_409", syncStatus: "error" },
  ],
  [
    "a silent server",
    () => (server.answers[REGISTER] = "silent"),
    { pushRegistrationStatus: "offline", syncStatus: "loading" },
  ],
  [
    "a silent push service",
    () => (notifications.failPushToken = "stall"),
    { pushRegistrationStatus: "token-error", pushRegistrationErrorCode: "PUSH_TOKEN" },
  ],
  [
    "a newer consent at the server",
    () => (server.answers[REGISTER] = { consent: false, consentRevision: 7 }),
    { pushRegistrationStatus: "idle", state: { pushConsent: false } },
  ],
])("the registration meets %s", async (_name, prepare, expected) => {
  prepare();
  const store = await open();
  // Two passes: asking for the token also reports it as changed.
  await pass(24_000);
  expect(store.view.get()).toMatchObject(expected);
});

test("a token that is back after a failure is registered again, though it is the same", async () => {
  await open();
  notifications.failPushToken = new Error("no service");
  await leaveAppFor(1000);
  notifications.failPushToken = null;
  await leaveAppFor(1000);
  // The registration without a token came between, so the last fingerprint no longer matches that
  // of the first.
  expect(registrations().map((body) => body?.token)).toEqual(["push-device-1", null, "push-device-1"]);
});

test.each([true, false])(
  "only turning the news on asks for the permission (push service: %s)",
  async (hasPushService) => {
    Object.assign(notifications, {
      hasPushService,
      current: { granted: false, canAskAgain: true, status: "undetermined" },
    });
    const store = await open();
    void store.changeConsent(false);
    // Ignored, as the first change is still under way; the consent stays off.
    void store.changeConsent(true);
    await pass();
    expect(notifications.timesAsked).toBe(0);
    expect(registrations().at(-1)).toMatchObject({ consent: false, token: null });

    void store.changeConsent(true);
    await pass();
    expect(notifications.timesAsked).toBe(Number(hasPushService));
    expect(registrations().at(-1)).toMatchObject({
      consent: true,
      token: hasPushService ? "push-device-1" : null,
    });
  },
);

test("a failing list is emptied, and asked for ever more seldom", async () => {
  server.campaigns = [makeCampaign("1"), makeCampaign("0")];
  const store = await open();
  expect(store.view.get().campaigns).toHaveLength(1);
  // fetchCampaigns accepts versions 1 to 3, so from now on each request for the list fails.
  server.answers.campaigns = { schemaVersion: 4, campaigns: server.campaigns };
  await pass(96 * 60_000);
  const minutes = server
    .sent("campaigns")
    .map(({ at }, _index, [first]) => Math.round((at - first!.at) / 60_000));
  // The success at 0 is followed by a wait of 5 minutes; the failures then bring waits of 10, 20,
  // 30 and 30.
  expect(minutes).toEqual([0, 5, 15, 35, 65, 95]);
  expect(store.view.get().campaigns).toEqual([]);
});

test("without a content server there is an identity, and nothing else", async () => {
  settings.CONTENT_API_BASE = "";
  const store = await open();
  // Ten minutes would be enough for a timed refresh after five, if a timer ran.
  await leaveAppFor(600_000);
  expect(store.view.get().state?.id).toHaveLength(36);
  expect([server.requests, notifications.channels.size]).toEqual([[], 0]);
});

test("what is seen before the first registration is told after it", async () => {
  const EVENTS = "campaigns/13/events";
  server.answers[REGISTER] = "silent";
  const store = await open();
  void store.recordEvent("13", "view", "a-view");
  void store.recordEvent("13", "open", "a-open");
  // Two time limits of 12 seconds pass; the sync status stays on loading, so the events are held.
  await pass(24_000);
  expect(server.sent(EVENTS)).toEqual([]);

  delete server.answers[REGISTER];
  void store.retrySync();
  await pass();
  // The held events go out in the order in which they were recorded.
  expect(server.sent(EVENTS).map(({ body }) => body?.kind)).toEqual(["view", "open"]);
});
