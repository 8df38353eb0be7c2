import { waitFor } from "@testing-library/react-native";
import { emptyDevice, loadedCards } from "@/cards/store/testStore";
import { recoverCardsAssist, requestCardsAssist } from "@/companion/cards/cardRequests";
import { cardsAssistIssue } from "@/companion/cards/cardsAssistIssue";
import { createCardsDrafter } from "@/companion/cards/cardsDrafter";
import { createAsker, pointsDue } from "@/companion/cards/createAsker";
import {
  forgetAccountGenerations,
  readGenerationElsewhere,
  readPendingGeneration,
} from "@/companion/cards/pendingGeneration";
import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { walletIdOf } from "@/companion/client/identityToken";
import { WylaError } from "@/companion/client/wylaError";
import { approveUsage } from "@/companion/usage/usageApproval";
import { createUsageGate } from "@/companion/usage/usageGate";
import { publishAccountWalletScope } from "@/companion/wallet/accountWalletScope";
import { collectPaid } from "@/companion/wallet/collectPaid";
import { readWalletOwner } from "@/companion/wallet/walletOwner";
import { saveSession } from "@/core/account/accountSession";
import { secrets } from "@/platform/secureStore.fake";
import { file } from "@tests/servers/reply";
import accounts, { type Person } from "@tests/servers/services/accounts";
import wylaCards, { CARDS_ROUTE, JOB_ROUTE } from "@tests/servers/services/wylaCards";
import wylaWallets from "@tests/servers/services/wylaWallets";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { createSmartWylaStore } from "./smartWylaStore";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
jest.mock("@/campaigns/push/getCampaignPushToken", () => ({ getCampaignPushToken: async () => "push-1" }));
const servers = standInForEachTest();
const service = () => servers.service(wylaWallets);

let store: ReturnType<typeof createSmartWylaStore>;
let stop: () => void;
const wyla = () => store.wyla.get();

beforeEach(async () => {
  secrets.clear();
  await emptyDevice();
  service().issue("points");
  publishAccountWalletScope({ ready: true, owner: null });
  store = createSmartWylaStore(() => true);
  stop = store.start();
  await Promise.all([wyla().whenReady(), wyla().refreshWallet()]);
});
afterEach(() => stop());

async function signIn(person: Person = "salma") {
  await saveSession(servers.service(accounts).signIn(person).token);
  publishAccountWalletScope({ ready: true, owner: `${servers.origin}:apple:${person}` });
}

test.each([
  { name: "an account without a wallet takes the guest's", guest: 45, own: null, signedIn: 45, after: 40 },
  { name: "welcome points are not brought along", guest: 40, own: 7, signedIn: 7, after: 40 },
  { name: "more than those is merged", guest: 45, own: 7, signedIn: 52, after: 0 },
  { name: "a refused merge keeps them apart", guest: 45, own: 7, refused: true, signedIn: 7, after: 45 },
])("$name", async ({ guest, own, refused, signedIn, after }) => {
  service().wallets[0]!.balance = guest;
  if (own) service().add({ owner: "apple:salma", balance: own });
  if (refused) service().refuseMerges();
  await signIn();
  expect(wyla().balance).toBeNull();
  expect(await wyla().ensureBalance()).toBe(signedIn);
  publishAccountWalletScope({ ready: true, owner: null });
  expect(await wyla().ensureBalance()).toBe(after);
});

test("neither a read nor an answer from before a sign-in shows the guest's balance", async () => {
  service().add({ owner: "apple:salma", balance: 7 });
  const releases = [servers.stallNext("GET /api/smart-wyla/wallet"), servers.stallNext(CARDS_ROUTE)];
  const read = wyla().refreshWallet();
  const answer = requestCardsAssist({ requestId: "r", mode: "explain", text: "س" });
  await Promise.all([servers.waitFor("GET /api/smart-wyla/wallet", 2), servers.waitFor(CARDS_ROUTE)]);
  await signIn();
  await ensureIdentity();
  releases.forEach((release) => release());
  await read;
  wyla().applyUsage(await answer);
  expect(wyla().balance).toBe(7);
});

test.each([
  [503, true],
  [429, false],
])("a read that meets %d is tried again: %s", async (status, isRead) => {
  servers.failNext("GET /api/smart-wyla/wallet", { status });
  expect(await wyla().refreshWallet()).toBe(isRead);
});

test("only large requests are asked about, one at a time, and the end answers no", async () => {
  service().wallets[0]!.kind = "budget";
  await wyla().refreshWallet();
  expect(await approveUsage(200, 2_000_000)).toBe(true);
  const answers = Promise.all([3, 4, 5].map((share) => approveUsage(share, share * 1_000_000)));
  await waitFor(() => expect(wyla().approval?.percent).toBe(3));
  const first = wyla().approval!;
  wyla().answerApproval(first, true);
  await waitFor(() => expect(wyla().approval?.percent).toBe(4));
  wyla().answerApproval(first, true);
  stop();
  expect(await answers).toEqual([true, false, false]);
});

test("the drafter collects a lost answer without paying again, and takes it back", async () => {
  const getCards = await loadedCards();
  const { draft, undo } = createCardsDrafter(getCards().wyla);
  const lesson = { kind: "text", text: "النواة تحفظ المادة الوراثية" } as const;
  servers.breakNext(CARDS_ROUTE);
  const { requestId } = (await draft(lesson)) as { requestId: string };
  expect(await draft(lesson)).toEqual({ status: "issue", issue: "busy" });
  expect(await draft(lesson, { recoveryId: requestId, count: 5 })).toMatchObject({
    count: 1,
    note: expect.any(String),
  });
  expect([service().wallets[0]!.balance, getCards().drafts.length]).toEqual([35, 1]);
  await undo(requestId);
  expect(getCards().drafts).toEqual([]);
});

test("cards whose price could not be asked were never ordered, and the next press starts anew", async () => {
  const { draft } = createCardsDrafter((await loadedCards())().wyla);
  const lesson = { kind: "text", text: "النواة تحفظ المادة الوراثية" } as const;
  servers.breakNext("POST /api/smart-wyla/usage/quote");
  expect(await draft(lesson)).toEqual({ status: "issue", issue: "connection" });
  expect(await draft(lesson)).toMatchObject({ status: "done" });
  expect(service().wallets[0]!.balance).toBe(35);
});

test("cards that were paid for outlast a service that asks for a newer app", async () => {
  const { draft } = createCardsDrafter((await loadedCards())().wyla);
  servers.breakNext(CARDS_ROUTE);
  await draft({ kind: "text", text: "النواة تحفظ المادة الوراثية" });
  const { requestId: recoveryId } = (await readPendingGeneration())!;
  servers.failNext(JOB_ROUTE, { status: 426 });
  expect(await draft(null, { recoveryId })).toMatchObject({ issue: "update" });
  expect(await readPendingGeneration()).toMatchObject({ requestId: recoveryId });
});

test("cards that took long to send are not given up while the service is at work on them", async () => {
  const { draft } = createCardsDrafter((await loadedCards())().wyla);
  const finish = servers.service(wylaCards).takeLong();
  const release = servers.stallNext(CARDS_ROUTE);
  const sent = draft({ kind: "text", text: "النواة تحفظ المادة الوراثية" });
  await servers.waitFor(CARDS_ROUTE);
  const { requestId: recoveryId } = (await readPendingGeneration())!;
  const clock = jest.spyOn(Date, "now").mockReturnValue(Date.now() + 840_000);
  release();
  await servers.waitFor(JOB_ROUTE);
  clock.mockReturnValue(Date.now() + 120_000);
  expect(await draft(null, { recoveryId })).toMatchObject({ issue: "connection", requestId: recoveryId });
  finish();
  expect(await sent).toMatchObject({ status: "done" });
}, 20_000);

test("cards that a guest has paid for are collected after a sign-in by the guest's wallet alone", async () => {
  const { draft } = createCardsDrafter((await loadedCards())().wyla);
  servers.breakNext(CARDS_ROUTE);
  const lost = await draft({ kind: "text", text: "النواة تحفظ المادة الوراثية" });
  service().add({ owner: "apple:salma" });
  await signIn();
  const { requestId: recoveryId } = lost as { requestId: string };
  expect(await draft(null, { recoveryId })).toMatchObject({ status: "done" });
  expect(servers.received(JOB_ROUTE)).toHaveLength(1);

  // The service may close the guest's wallet once the account's has taken it in, with all that waited there.
  const { token, guestToken } = (await readWalletOwner())!;
  const ask = async (held: string) => {
    if (held === guestToken) throw new WylaError("identity");
    return { result: {} };
  };
  expect(await collectPaid(token!, walletIdOf(guestToken!), ask)).toMatchObject({ result: {} });
});

test("cards that an account has paid for wait there, and hold up no guest", async () => {
  const getCards = await loadedCards();
  const { draft } = createCardsDrafter(getCards().wyla);
  const lesson = { kind: "text", text: "النواة تحفظ المادة الوراثية" } as const;
  const signOut = () => publishAccountWalletScope({ ready: true, owner: null });
  const account = service().add({ owner: "apple:salma", balance: 7 });
  await signIn();
  servers.breakNext(CARDS_ROUTE);
  const { requestId: recoveryId } = (await draft(lesson)) as { requestId: string };

  signOut();
  expect(await readPendingGeneration()).toBeNull();
  expect(await draft(null, { recoveryId })).toEqual({ status: "issue", issue: "otherWallet" });
  expect(await draft(lesson)).toMatchObject({ status: "done" });
  await signIn();
  expect(await readPendingGeneration()).toMatchObject({ requestId: recoveryId });
  expect(await draft(null, { recoveryId })).toMatchObject({ status: "done" });
  expect(account.balance).toBe(2);

  servers.breakNext(CARDS_ROUTE);
  account.balance = 7;
  await draft(lesson);
  const { wallet } = (await readPendingGeneration())!;
  const collect = () => collectPaid("", wallet, async () => ({}));
  await signIn("omar");
  await ensureIdentity();
  await forgetAccountGenerations();
  expect(await readGenerationElsewhere()).not.toBeNull();
  await expect(collect()).rejects.toThrow("other_wallet");
  await signIn();
  await ensureIdentity();
  await forgetAccountGenerations();
  signOut();
  expect([await readPendingGeneration(), await readGenerationElsewhere()]).toEqual([null, null]);
  await expect(collect()).rejects.toThrow("request_expired");
});

test.each([true, false])("a step that waits for a sign-in ends once, signed in: %s", (isSignedIn) => {
  const resume = { go: jest.fn(), drop: jest.fn() };
  wyla().signInToContinue(resume);
  wyla().signInEnded(isSignedIn);
  wyla().abandonSignIn();
  wyla().abandonSignIn();
  expect([resume.go.mock.calls.length, resume.drop.mock.calls.length]).toEqual(isSignedIn ? [1, 0] : [0, 1]);
});

test("neither a refusal nor the agreement to extra credit follows the user into another wallet", async () => {
  wyla().setAutoExtra(false);
  wyla().agreeExtra();
  wyla().noteRefusal({
    dailyLimit: { limit: "chat", resetsAt: null, extra: 0, price: 1 },
    sampleEnded: true,
  });
  expect(wyla()).toMatchObject({
    extraToday: true,
    usage: { dailyLimit: { limit: "chat" }, sampleEnded: true },
  });
  service().add({ owner: "apple:salma", balance: 7 });
  await signIn();
  await wyla().ensureBalance();
  expect(wyla()).toMatchObject({ extraToday: false, usage: { dailyLimit: null, sampleEnded: false } });
});

describe("a paid answer", () => {
  const question = { mode: "explain", text: "س" } as const;
  const request = { ...question, requestId: "r" };
  const explained = { result: { explanation: expect.any(String) } };

  test.each([
    [CARDS_ROUTE, { status: 504 }, "connection"],
    [CARDS_ROUTE, { status: 200 }, "connection"],
    [CARDS_ROUTE, { status: 503, code: "unavailable" }, "unavailable"],
    [JOB_ROUTE, { status: 503 }, "connection"],
    [JOB_ROUTE, { status: 429, code: "rate" }, "connection"],
    [JOB_ROUTE, { status: 502, code: "request_failed" }, "failed"],
  ] as const)("is given up only at the service's word: %s with %j is %s", async (route, failure, issue) => {
    servers.service(wylaCards).takeLong();
    servers.failNext(route, failure);
    expect(await requestCardsAssist(request).catch(cardsAssistIssue)).toBe(issue);
  });

  test("that takes long asks for a push", async () => {
    const finish = servers.service(wylaCards).takeLong();
    const answer = requestCardsAssist(request);
    const push = await servers.waitFor("PUT /api/ai/push");
    finish();
    expect([push.json, push.bearer]).toEqual([{ token: "push-1" }, service().wallets[0]!.token]);
    expect(await answer).toMatchObject(explained);
  }, 20_000);

  test("is not called expired while its request is still on the way", async () => {
    const release = servers.stallNext("POST /api/smart-wyla/usage/quote");
    const answer = requestCardsAssist({
      requestId: "r",
      mode: "drafts",
      text: "النواة تحفظ المادة الوراثية",
    });
    await servers.waitFor("POST /api/smart-wyla/usage/quote");
    const collected = recoverCardsAssist("r");
    release();
    expect(await collected).toEqual(await answer);
  });

  test("of the guest is collected after a sign-in, without the guest's balance", async () => {
    await requestCardsAssist(request);
    service().add({ owner: "apple:salma", balance: 7 });
    await signIn();
    expect(await recoverCardsAssist("r")).toMatchObject({ ...explained, remaining: undefined });
    await expect(recoverCardsAssist("other")).rejects.toMatchObject({ code: "request_expired" });
  });

  test("that was lost or came too late is not paid again on another page, and a new wish is", async () => {
    const paid = (isSeen: boolean) =>
      createAsker()(question, { useExtra: false }, () => isSeen).then(
        ({ remaining }) => remaining,
        cardsAssistIssue,
      );
    servers.breakNext(CARDS_ROUTE);
    expect(await paid(true)).toBe("connection");
    expect([pointsDue(question, 1), pointsDue({ ...question, text: "ص" }, 1)]).toEqual([0, 1]);
    expect([await paid(false), await paid(true), await paid(true)]).toEqual([39, 39, 38]);
    expect(await Promise.all([paid(true), paid(true)])).toEqual([37, 37]);
    servers.failNext(CARDS_ROUTE, { status: 200, times: 2 });
    expect([await paid(true), await paid(true), await paid(true)]).toEqual(["connection", "connection", 36]);
    const [empty, again, anew] = servers
      .received(CARDS_ROUTE)
      .slice(-3)
      .map(({ json }) => json.requestId);
    expect([again === empty, anew === empty]).toEqual([true, false]);
  });

  test("costs one point, whatever comes between the first press and the sight of it", async () => {
    const mishaps = {
      lost: () => servers.breakNext(CARDS_ROUTE),
      late: () => {},
      down: () => servers.failNext(CARDS_ROUTE, { status: 503 }),
      busy: () => servers.failNext(CARDS_ROUTE, { status: 409, code: "busy" }),
      limited: () => servers.failNext(CARDS_ROUTE, { status: 429, code: "rate" }),
    };
    const press = (text: string, isSeen: () => boolean) =>
      createAsker()({ ...question, text }, { useExtra: false }, isSeen).catch(cardsAssistIssue);
    const names = Object.keys(mishaps) as (keyof typeof mishaps)[];
    const paidOtherwise: string[] = [];
    for (const first of names)
      for (const second of names) {
        const text = `${first}, ${second}`;
        const before = service().wallets[0]!.balance;
        mishaps[first]();
        await press(text, () => false);
        mishaps[second]();
        await press(text, () => false);
        await press(text, () => true);
        if (before - service().wallets[0]!.balance !== 1) paidOtherwise.push(text);
      }
    expect(paidOtherwise).toEqual([]);
  });

  test("in whose place a web page came is asked for again, and not ordered anew", async () => {
    servers.on(CARDS_ROUTE, () => file(Buffer.from("<html>"), "text/html"));
    const press = () => createAsker()(question, { useExtra: false }).catch(cardsAssistIssue);
    await press();
    await press();
    const [first, second] = servers.received(CARDS_ROUTE).map(({ json }) => json.requestId);
    expect(second).toBe(first);
  });

  test("that the service refuses for good stands in the way of no other", async () => {
    const ask = (isSeen: boolean) => createAsker()(question, { useExtra: false }, () => isSeen);
    await ask(false);
    servers.failNext(CARDS_ROUTE, { status: 410, code: "request_expired" });
    await Promise.all([ask(true), ask(true)]);
    expect(service().wallets[0]!.balance).toBe(38);

    await ask(false);
    servers.failNext(CARDS_ROUTE, { status: 409, code: "not_known" });
    await expect(ask(true)).rejects.toThrow("not_known");
    await ask(true);
    expect(service().wallets[0]!.balance).toBe(36);
  });
});

describe("the gate", () => {
  function openGate() {
    // The chat's provider adds the wallet's view.
    let visible = false;
    const show = (isShown: boolean) => () => void (visible = isShown);
    const get = () => ({ ...wyla(), visible, configure: show(true), close: show(false) });
    const gate = createUsageGate({ ...store.wyla, get });
    return { ...gate, ...gate.operations, leave: gate.start(), action: jest.fn(), get };
  }

  test.each([false, true])(
    "after the consent runs its action once, unless its screen is gone: %s",
    async (isGone) => {
      const { gate, consentGiven, leave, action, state } = openGate();
      gate(5, action, "explain");
      await wyla().activate();
      consentGiven();
      consentGiven();
      expect(state.get().checking).toBe("explain");
      wyla().setAutoExtra(false);
      if (isGone) leave();
      await new Promise(setImmediate);
      expect([action.mock.calls, state.get().checking]).toEqual([
        isGone ? [] : [[{ useExtra: false }]],
        null,
      ]);
    },
  );

  test("sends a refused request again only when points have come", async () => {
    const { refused, action, get } = openGate();
    refused(5, action, { useExtra: false });
    await wyla().refreshWallet();
    expect(action).not.toHaveBeenCalled();
    for (const remaining of [60, 70]) wyla().applyUsage({ remaining });
    expect([action.mock.calls.length, get().visible]).toEqual([1, false]);
  });
});
