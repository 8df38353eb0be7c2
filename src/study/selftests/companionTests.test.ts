import { waitFor } from "@testing-library/react-native";
import { testCard, testDeck } from "@/cards/content/testCards";
import { insertDeckWithCards } from "@/cards/database/cardWrites";
import { requestQuickTest } from "@/cards/selftests/quickTestClient";
import { quickTestRequest } from "@/cards/selftests/quickTestRequest";
import { EMPTY_SELF_TESTS } from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests, currentSelfTests } from "@/cards/selftests/selfTestsStore";
import { emptyDevice, loadedCards } from "@/cards/store/testStore";
import type { Subject } from "@/cards/subjects/subjects";
import { companion, resetCompanion } from "@/companion/cards/testCompanion";
import { randomId } from "@/core/hash";
import quickTests, { QUICK_TEST_ROUTE } from "@tests/servers/services/quickTests";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { keepQuickTest } from "./pendingQuickTests";
import { createQuestionExplainer } from "./questionExplain";
import { createQuickTestMaker } from "./quickTestMaker";

const servers = standInForEachTest();
beforeEach(resetCompanion);

describe("a quick test", () => {
  const subject = {
    id: "u-00000001",
    title: "أحياء",
    deckIds: ["d"],
    mistakesDeckId: null,
  } as unknown as Subject;

  // Prepares a device with twelve cards, of which the first ten are graded, so c-10 and c-11 stay
  // unstudied. Each openPage call gives a new maker over the same storage, like a page opened
  // afresh.
  async function startMaker() {
    await emptyDevice();
    await changeSelfTests(() => EMPTY_SELF_TESTS);
    const cards = Array.from({ length: 12 }, (_, index) =>
      testCard(`c-${index}`, "d", { back: `جواب ${index}` }),
    );
    await insertDeckWithCards(testDeck("d"), cards);
    const getCards = await loadedCards();
    for (const { id } of cards.slice(0, 10)) await getCards().grade(id, 3);
    const onReady = jest.fn();
    const openPage = () => createQuickTestMaker(getCards, () => companion.gate, onReady);
    const maker = openPage();
    // Pressed twice on purpose: the exact counts in the tests hold only if the second press adds
    // no request. The outcome is the issue, or null when the test was made.
    async function make() {
      void maker.start(subject);
      void maker.start(subject);
      await waitFor(() => expect(maker.state.get().working).toBe(false), { timeout: 20_000 });
      return maker.state.get().issue;
    }
    return { make, onReady, openPage, chooseLength: maker.chooseLength };
  }

  test("is made of studied cards, and a lost answer is asked for again by the same id", async () => {
    companion.origin = servers.origin;
    const { make, onReady } = await startMaker();
    servers.failNext(QUICK_TEST_ROUTE, { status: 502 });
    expect([await make(), await make()]).toEqual(["connection", null]);
    const [lost, again, ...more] = servers.received(QUICK_TEST_ROUTE).map(({ json }) => json);
    // The two requests are equal in full, id included, and there is no third.
    expect([again, more]).toEqual([lost, []]);
    // Matches c-10 and c-11, the two cards that were never graded.
    expect(JSON.stringify(lost)).not.toMatch(/c-1[01]/);

    const { quick, tested } = await currentSelfTests();
    expect(quick[onReady.mock.calls[0][0]]?.questions).toHaveLength(5);
    expect(Object.keys(tested)).toHaveLength(5);
  });

  test("whose request was cut off comes to the next page, and is written once", async () => {
    companion.origin = servers.origin;
    const { make, onReady, openPage } = await startMaker();
    const cards = [1, 2, 3, 4].map((index) => testCard(`c-${index}`, "d", { back: `جواب ${index}` }));
    // Kept but never sent, as if the app had been closed in between.
    await keepQuickTest(subject.id, quickTestRequest(randomId(), 5, cards, ""));
    await openPage().recover("another");
    // Time stands an hour ahead while this page recovers. By then the lost test is reported as a
    // lost connection and not fetched; with the clock restored, the next page does fetch it.
    const clock = jest.spyOn(Date, "now").mockReturnValue(Date.now() + 3_600_000);
    const muchLater = openPage();
    await muchLater.recover(subject.id);
    clock.mockRestore();
    expect([muchLater.state.get().issue, onReady.mock.calls.length]).toEqual(["connection", 0]);
    await openPage().recover(subject.id);
    expect(onReady).toHaveBeenCalledTimes(1);

    // The request is held open so that a second page can recover the test while the first still
    // waits for it.
    const release = servers.stallNext(QUICK_TEST_ROUTE);
    const left = make();
    await servers.waitFor(QUICK_TEST_ROUTE, 2);
    const fetched = openPage().recover(subject.id);
    release();
    await Promise.all([left, fetched]);
    await openPage().recover(subject.id);
    // One request for the kept test and one for the pressed one. Neither the page that joined in
    // nor the recovery after it adds another.
    expect([servers.service(quickTests).count(), servers.received(QUICK_TEST_ROUTE).length]).toEqual([2, 2]);
    expect(Object.keys((await currentSelfTests()).quick)).toHaveLength(2);
  });

  test("that has failed costs nothing until the next press, and is then awaited on any page", async () => {
    companion.origin = servers.origin;
    const { make, openPage } = await startMaker();
    servers.failNext(QUICK_TEST_ROUTE, { status: 502 });
    expect(await make()).toBe("connection");
    const next = openPage();
    await next.recover(subject.id);
    // Recovering shows the old failure but sends nothing: the request awaited below as the second
    // is the one from the press.
    expect([next.state.get().issue, servers.service(quickTests).count()]).toEqual(["connection", 0]);
    const release = servers.stallNext(QUICK_TEST_ROUTE);
    const left = next.start(subject);
    await servers.waitFor(QUICK_TEST_ROUTE, 2);
    const last = openPage();
    const fetched = last.recover(subject.id);
    await waitFor(() => expect(last.state.get().working).toBe(true));
    release();
    await Promise.all([left, fetched]);
    expect([last.state.get().issue, servers.service(quickTests).count()]).toEqual([null, 1]);
  });

  // The last column counts the tests written after three presses. The first press always writes
  // one and loses it. A refusal that mayStillCome accepts keeps the request, so the third press
  // gets that same test and the count stays 1; after quiz_closed, a code it does not know, the
  // request is forgotten and a new test makes it 2.
  test.each([
    ["can't answer now", { status: 503, code: "unavailable" }, "unavailable", 1],
    ["has had enough for today", { status: 429, code: "rate", body: { limit: "day" } }, "dailyCap", 1],
    ["lacks its questions", { status: 200 }, "connection", 2],
    ["gives an unknown reason", { status: 409, code: "quiz_closed" }, "unavailable", 2],
  ] as const)("that was lost, while the service %s", async (_name, refusal, issue, written) => {
    companion.origin = servers.origin;
    const { make } = await startMaker();
    servers.breakNext(QUICK_TEST_ROUTE);
    expect(await make()).toBe("connection");
    servers.failNext(QUICK_TEST_ROUTE, refusal);
    expect([await make(), await make()]).toEqual([issue, null]);
    expect(servers.service(quickTests).count()).toBe(written);
  });

  test("that the service has let go of gives way to a new one at the same press", async () => {
    companion.origin = servers.origin;
    const { make, openPage, onReady } = await startMaker();
    servers.breakNext(QUICK_TEST_ROUTE);
    await make();
    servers.failNext(QUICK_TEST_ROUTE, { status: 410, code: "request_expired" });
    // A single press: the refusal uses up the lost request, and the new one follows without
    // another start. The count of 2 is the lost test and its successor.
    await openPage().start(subject);
    await waitFor(() => expect(onReady).toHaveBeenCalledTimes(1));
    expect(servers.service(quickTests).count()).toBe(2);
  });

  test("that was lost comes only at a press once the user has taken another", async () => {
    companion.origin = servers.origin;
    const { make, onReady, openPage, chooseLength } = await startMaker();
    servers.breakNext(QUICK_TEST_ROUTE);
    expect(await make()).toBe("connection");
    // Another length makes another test, and keepQuickTest then sets the earlier one's askedAt to
    // 0. Recovery passes it by, but a press with the old length brings it without writing a third.
    chooseLength(10);
    expect(await make()).toBeNull();
    await openPage().recover(subject.id);
    expect(onReady).toHaveBeenCalledTimes(1);
    chooseLength(5);
    expect(await make()).toBeNull();
    expect([onReady.mock.calls.length, servers.service(quickTests).count()]).toEqual([2, 2]);
  });

  test("is unavailable without the companion's server", async () => {
    // No origin is set here, unlike in the other tests, and resetCompanion has run before.
    expect(await (await startMaker()).make()).toBe("unavailable");
  });

  // The two sides of the limit: a test still being written at eight requests arrives, at nine it
  // is given up as busy.
  test.each([
    [8, "written"],
    [9, "busy"],
  ])("that is still being written at %i requests ends as %s", async (requests, expected) => {
    companion.origin = servers.origin;
    servers.service(quickTests).takeLong(requests);
    const cards = [1, 2, 3, 4].map((index) => testCard(`c-${index}`, "d", { back: `جواب ${index}` }));
    const asked = requestQuickTest(
      quickTestRequest(randomId(), 3, cards, ""),
      require("@/companion/cards/quickTestService").quickTestService,
      async () => {},
    );
    expect(
      await asked.then(
        () => "written",
        ({ issue }) => issue,
      ),
    ).toBe(expected);
  });
});

// The second try follows a lost connection and repeats the first id; the third follows another
// failure and gets a new one. The finished text is stored trimmed.
test("an explanation keeps its request id after a lost connection, and only then", async () => {
  const explainer = createQuestionExplainer("نموذج", () => companion.gate);
  companion.answers = ["connection", "failed", { result: { explanation: " هكذا " } }];
  for (let tries = 0; tries < 3; tries += 1) {
    explainer.ask("q-1", { text: "سؤال", options: ["أ", "ب"], correct: 0 });
    // Without this wait the next ask would be dropped, as the explainer ignores a question while
    // it is busy.
    await waitFor(() => expect(explainer.isBusy()).toBe(false));
  }
  const [first, second, third] = companion.requests.map(({ requestId }) => requestId);
  expect([second === first, third === first]).toEqual([true, false]);
  expect(explainer.states.get()).toEqual({ "q-1": { status: "done", text: "هكذا" } });
});
