/*
 * Exercises the queue that carries focus sessions into the day's plan, using hand-made plans that
 * push a readable line into `written` as they save. The plans start out not ready, collect work,
 * and are then replaced by a ready copy that shares the same methods and the same `written` array.
 * Order and count of the lines therefore prove that nothing is lost, doubled or overtaken, while
 * `hasError` shows what the user would be told.
 */
import { testOccurrence } from "@/intentions/records/testOccurrence";
import { finishedSession } from "@/intentions/records/testSession";
import { type FocusPlanning, createFocusPlanningSync } from "./focusPlanningSync";

const session = finishedSession(1500, { id: "a", intentionPathId: "path", originalText: "اقرأ" });

test("what planning cannot take yet is written later, once and in order", async () => {
  const written: string[] = [];
  let isFull = true;
  const planning: FocusPlanning = {
    isReady: false,
    async captureFocusIntention({ title, previousTitle }) {
      // Failing before the push leaves no trace in `written`, so a retried entry shows up there
      // once.
      if (isFull) throw new Error("Full");
      written.push(previousTitle ? `${previousTitle} > ${title}` : title);
    },
    linkFocusSession: async (_, pathId, sessionId) => written.push(`${sessionId} on ${pathId}`),
    completeLinkedIntention: jest.fn(),
    reopenLinkedIntention: jest.fn(),
  };
  const sync = createFocusPlanningSync();
  sync.setPlanning(planning);
  sync.synchronize(session);
  // A new object with the same contents has the same signature and adds no entry.
  sync.synchronize({ ...session });
  sync.synchronize({ ...session, originalText: "اقرأ فصلًا" });
  const occurrence = testOccurrence();
  sync.synchronize({ ...session, id: "b" }, { linkedPathId: null, occurrence });
  // Without a path the session has no place in the plan, so "c" never reaches the queue.
  sync.synchronize({ ...session, id: "c", intentionPathId: null });
  await expect(sync.flush()).rejects.toThrow("Planning storage is not ready");

  sync.setPlanning({ ...planning, isReady: true });
  // The plan is open now, but its first write fails and has to stay at the head for the next
  // flush.
  await expect(sync.flush()).rejects.toThrow("Full");
  expect(sync.hasError.get()).toBe(true);

  isFull = false;
  await sync.flush();
  expect(written).toEqual(["اقرأ", "اقرأ > اقرأ فصلًا", "b on path"]);
  expect(sync.hasError.get()).toBe(false);
});

test("an intention is closed while the plan cannot open, and the plan catches up once it does", async () => {
  const written: string[] = [];
  const planning: FocusPlanning = {
    isReady: false,
    captureFocusIntention: async ({ title }) => written.push(title),
    linkFocusSession: jest.fn(),
    completeLinkedIntention: async (pathId) => written.push(`tick ${pathId}`),
    reopenLinkedIntention: async (pathId) => written.push(`reopen ${pathId}`),
  };
  const sync = createFocusPlanningSync();
  sync.setPlanning(planning);
  sync.synchronize(session);
  // Unlike `flush`, this resolves while the plan is closed, so closing the intention can go on.
  await sync.flushIfOpen();
  await sync.completeLinkedIntention("path");
  await sync.reopenLinkedIntention("path");
  expect([written, sync.hasError.get()]).toEqual([[], true]);

  sync.setPlanning({ ...planning, isReady: true });
  await sync.flushIfOpen();
  expect([written, sync.hasError.get()]).toEqual([["اقرأ", "tick path", "reopen path"], false]);
});

test("without planning nothing waits and nothing fails", async () => {
  // `setPlanning` is never called, so `synchronize` returns before queueing and `flush` finds no
  // plan to write to.
  const sync = createFocusPlanningSync();
  sync.synchronize(session);
  await sync.flush();
  expect(sync.hasError.get()).toBe(false);
});
