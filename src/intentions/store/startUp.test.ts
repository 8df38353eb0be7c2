/*
 * These tests make the database, its connection or the journal fail and check that no focus is
 * lost. A session is written to a journal in the key-value store as well as to the database, and
 * the next start replays what the journal holds. Most tests therefore break one side, finish a
 * round, and read the `sessions` table, often after opening a second store on the same storage.
 */
import { captureError } from "@/core/errors/captureError";
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import { keyValueStore } from "@/platform/keyValue.fake";
import { focusOn, openStore, readSessions, settle } from "./testStore";

// The mock keeps reports inside the test and lets one test count them.
jest.mock("@/core/errors/captureError");

const failing = () => Promise.reject(new Error("disk I/O error"));

test("a session that the database could not take is there after a restart", async () => {
  // Both the insert and the final write fail, so the journal alone has the session.
  const store = await openStore({
    faults: { insertIntentionSession: failing, finalizeIntentionSession: failing },
  });
  store.beginSession(focusOn("رياضيات"));
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions()).toEqual([]);

  // This store has no faults, so its start replays the journal. The finished session then leaves
  // it, and the key is gone.
  await openStore();
  expect(await readSessions()).toEqual([{ text: "رياضيات", seconds: 1500, status: "completed" }]);
  expect([...keyValueStore.entries.keys()]).not.toContain("@vererazu/intention-session-recovery-v1");
});

test("a session that ends after the system took the connection is written all the same", async () => {
  // The real operation is taken out first, so that the mock can fall back to it after its one
  // rejection.
  const { finalizeIntentionSession } = createIntentionRepository();
  // Only an error recognised as a broken connection makes `writeSessions` try its write a second
  // time; this code stands for such an error.
  const closed = Object.assign(new Error("closed"), { code: "ERR_ACCESS_CLOSED_RESOURCE" });
  const store = await openStore({
    faults: {
      finalizeIntentionSession: jest.fn(finalizeIntentionSession).mockRejectedValueOnce(closed),
    },
  });
  store.beginSession(focusOn("رياضيات"));
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions()).toEqual([{ text: "رياضيات", seconds: 1500, status: "completed" }]);
});

test("a session that waits for the next start outlasts many that were written", async () => {
  const { finalizeIntentionSession } = createIntentionRepository();
  const store = await openStore({
    faults: { finalizeIntentionSession: jest.fn(finalizeIntentionSession).mockImplementationOnce(failing) },
  });
  // Only the first session has a text and only its final write fails. The 69 after it are written,
  // and their journal entries must make way without pushing the first one out.
  for (let count = 0; count < 70; count += 1) {
    store.beginSession(focusOn(count === 0 ? "رياضيات" : ""));
    store.finishActiveFocusRound(1500, true);
    await settle();
  }
  await openStore();
  // Rows are ordered by start and the test clock rises with every reading, so the first row is the
  // session that failed.
  expect((await readSessions())[0]).toEqual({ text: "رياضيات", seconds: 1500, status: "completed" });
});

test("a session is in the database also when the journal fails", async () => {
  const store = await openStore();
  // Set after the start, so that only the journal entries of this session fail.
  keyValueStore.failWrites = new Error("full");
  store.beginSession(focusOn("رياضيات"));
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions()).toEqual([{ text: "رياضيات", seconds: 1500, status: "completed" }]);
});

test("focus goes on while the database does not open, and reaches it later", async () => {
  // Leaves a running session behind, which the next store can find in the journal.
  (await openStore()).beginSession(focusOn("رياضيات"));
  await settle();

  const opening = jest.fn(failing);
  const working = createIntentionRepository().initializeIntentionRepository;
  const store = await openStore({
    faults: { initializeIntentionRepository: opening, updateIntentionSessionProgress: failing },
  });
  expect(store).toMatchObject({ isReady: false, hasStorageError: true });
  // Without a snapshot from the database, the running session is taken from the journal.
  expect(store.getActiveSession()?.originalText).toBe("رياضيات");
  store.finishActiveFocusRound(1500, true, true);
  store.retryStorageInitialization();
  await settle();
  const reports = jest.mocked(captureError).mock.calls.map(([, context]) => context?.operation);
  // The first attempt and the retry both failed, yet the error is reported once.
  expect(reports.filter((operation) => operation === "intentions.storage.initialize")).toHaveLength(1);

  // The cast is needed because `failing` has a return type that no successful operation fits.
  opening.mockImplementation(working as unknown as typeof failing);
  store.retryStorageInitialization();
  await settle();
  expect(store.state()).toMatchObject({ isReady: true, hasStorageError: false, isStorageRetrying: false });
  // Progress updates still fail in this store, so the 1500 seconds can only have come through the
  // replay.
  expect(await readSessions()).toEqual([{ text: "رياضيات", seconds: 1500, status: "active" }]);
});

test("what the user does while the store opens is not overwritten", async () => {
  const before = await openStore();
  before.beginSession(focusOn("رياضيات"));
  before.finishActiveFocusRound(1500, true);
  await settle();
  // The callback runs before the first attempt has ended. Storage still holds the first session's
  // review, which must not appear over the new session.
  const store = await openStore({ whileOpening: ({ beginSession }) => beginSession(focusOn("قراءة")) });
  expect(store.getActiveSession()?.originalText).toBe("قراءة");
  expect(store.pendingIntentionReview).toBeNull();
});
