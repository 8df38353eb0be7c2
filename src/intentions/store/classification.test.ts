/*
 * Runs the store on the fake database with the classification request mocked, and checks when a
 * text is sent, which answers may still be applied and what ends up stored. holdService keeps a
 * request open until the test calls the function it returned, so that a choice, an edit or the end
 * of the session can fall between question and answer. Results are read from the stored rows and
 * from the running session.
 */
import { openDatabase } from "@/platform/database.fake";
import { classifyIntentions, IntentionAnalysisError } from "./classificationClient";
import { foundCategory } from "./foundCategory";
import { focusOn, MORNING, openStore, readSessions, settle } from "./testStore";

// Only the request is mocked. IntentionAnalysisError stays the real class, because the tested code
// recognises it with instanceof.
jest.mock("./classificationClient", () => ({
  ...jest.requireActual("./classificationClient"),
  classifyIntentions: jest.fn(),
}));

const service = jest.mocked(classifyIntentions);
const cloudAnalysis = { enabledAt: MORNING, historyScope: "new-only" } as const;
const tags =
  "original_text AS text, category_id AS tag, analysis_status AS status, classification_source AS source";

/** The service answers when the test lets it. */
function holdService() {
  // A promise runs its executor at once, so release is set before the returned function can be
  // called.
  let release!: () => void;
  const released = new Promise<void>((resolve) => (release = resolve));
  service.mockImplementation(async ({ intentions }) => {
    await released;
    return {
      authToken: "token",
      deferredIntentionIds: [],
      deferReason: null,
      results: intentions.map(({ id }) => ({ intentionId: id, categoryId: "work" })),
      retryAfterMs: null,
    };
  });
  // Settling after the release lets the steps that follow the answer finish before the test looks
  // at the result.
  return async () => {
    release();
    await settle();
  };
}

// The reset drops the implementation too, so a test that needs an answer has to set one itself.
beforeEach(() => service.mockReset());

test("a session is classified while it runs, and its text only once", async () => {
  const answer = holdService();
  const store = await openStore({ cloudAnalysis });
  store.beginSession(focusOn("تقرير الشهر"));
  // One second short of the minimum: at 59 nothing may be sent, at 60 the request goes out.
  store.recordActiveSessionProgress(59);
  await settle();
  expect(service).not.toHaveBeenCalled();
  store.recordActiveSessionProgress(60);
  await settle();
  await answer();
  expect(store.getActiveSession()).toMatchObject({ categoryId: "work", analysisStatus: "complete" });
  store.finishActiveFocusRound(1500, true);
  // Two spaces instead of one. The texts are stored as they were written but count as the same
  // intention, so the first answer is reused and the service is called just once.
  store.beginSession(focusOn("تقرير  الشهر"));
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions(tags)).toEqual([
    { text: "تقرير الشهر", tag: "work", status: "complete", source: "ai" },
    { text: "تقرير  الشهر", tag: "work", status: "complete", source: "reused" },
  ]);
  expect(service).toHaveBeenCalledTimes(1);
});

describe("an answer that comes late", () => {
  // Returns while the request is open and the session still runs. The call count proves that the
  // question went out before the test changes anything.
  async function askAboutRunningSession() {
    const answer = holdService();
    const store = await openStore({ cloudAnalysis });
    const { id } = store.beginSession(focusOn("تقرير"));
    store.recordActiveSessionProgress(60);
    await settle();
    expect(service).toHaveBeenCalledTimes(1);
    return { answer, id, store };
  }

  test("does not change the user's choice", async () => {
    const { answer, id, store } = await askAboutRunningSession();
    await store.updateSessionCategory(id, "reading");
    await answer();
    store.finishActiveFocusRound(1500, true);
    expect(await readSessions(tags)).toMatchObject([{ tag: "reading", source: "manual" }]);
  });

  test("does not reach another text", async () => {
    const { answer, store } = await askAboutRunningSession();
    // The held answer belongs to the call already made, while a request for the new text would
    // fail. If "work" appeared now, it could only come from the old text's answer.
    service.mockRejectedValue(new IntentionAnalysisError("network", "offline"));
    store.reviseActiveSessionIntention("تقريري", 61);
    await answer();
    expect(store.getActiveSession()).toMatchObject({ originalText: "تقريري", categoryId: "unclassified" });
    expect(await readSessions(tags)).toMatchObject([{ text: "تقريري", tag: "unclassified", source: "none" }]);
  });

  test("still reaches the session when it has ended, with its time", async () => {
    const { answer, store } = await askAboutRunningSession();
    // The session ends before the answer is released. The category must then reach the stored row,
    // and the 1500 focus seconds must count for "work".
    store.finishActiveFocusRound(1500, true);
    await settle();
    await answer();
    expect(await readSessions(tags)).toMatchObject([{ tag: "work", source: "ai" }]);
    const database = await openDatabase("intentions-v1.db");
    const rollups = "SELECT category_id, focus_seconds FROM category_rollups WHERE focus_seconds > 0";
    expect(await database.all(rollups)).toEqual([{ category_id: "work", focus_seconds: 1500 }]);
  });
});

test("nothing is sent without the user's consent, and what waited is sent with it", async () => {
  const answer = holdService();
  const store = await openStore();
  store.beginSession(focusOn("تقرير"));
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions(tags)).toMatchObject([{ status: "deferred" }]);
  expect(service).not.toHaveBeenCalled();
  // Opening again with consent picks up the deferred session, and its request waits on the same
  // held service until the next line.
  await openStore({ cloudAnalysis });
  await answer();
  expect(await readSessions(tags)).toMatchObject([{ tag: "work", status: "complete" }]);
});

test("a tag that the user took off is not suggested again for the same intention", async () => {
  const answer = holdService();
  const store = await openStore({ cloudAnalysis });
  const suggested: unknown[] = [];
  const stopListening = foundCategory.subscribe(() => suggested.push(foundCategory.get()));
  const { intentionPathId } = store.beginSession(focusOn("تقرير"));
  store.finishActiveFocusRound(1500, true);
  await settle();
  await answer();
  await store.updateIntentionPathCategory(intentionPathId!, "unclassified");
  // The second session resumes the path whose tag was taken off. It must not set foundCategory
  // again, so the list keeps the first find alone.
  store.beginSession({ ...focusOn("تقرير"), resumeIntentionPathId: intentionPathId });
  store.finishActiveFocusRound(1500, true);
  await settle();
  stopListening();
  expect(await readSessions(tags)).toMatchObject([{ source: "manual" }, { tag: "work", source: "ai" }]);
  expect(suggested).toEqual([{ pathId: intentionPathId, categoryId: "work" }]);
});

test("a failed request is not repeated at once", async () => {
  // The wait is 600,000 ms, ten minutes, so opening the store again right away must not lead to a
  // second call.
  service.mockRejectedValue(new IntentionAnalysisError("capacity-limit", "full", 600_000));
  const store = await openStore({ cloudAnalysis });
  store.beginSession(focusOn("تقرير"));
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions(tags)).toMatchObject([{ tag: "unclassified", status: "failed" }]);
  await openStore({ cloudAnalysis });
  expect(service).toHaveBeenCalledTimes(1);
});

test("a choice that the database refuses is taken back", async () => {
  const store = await openStore();
  const { id } = store.beginSession(focusOn("تقرير"));
  // The choice shows on the running session before it is stored. When storing gives false, the
  // earlier category and source must be back.
  expect(await store.updateSessionCategory(id, "gone")).toBe(false);
  expect(store.getActiveSession()).toMatchObject({
    categoryId: "unclassified",
    classificationSource: "none",
  });
});
