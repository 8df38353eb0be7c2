/*
 * Checks the journal on its own and together with the repository: sessions survive a failed
 * database write, the number kept is limited, and damaged or older entries are sorted out when
 * read. Storage is reset after each test, so no journal carries over.
 */
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import {
  loadRecoveredIntentionSessions,
  parseIntentionSessionRecovery,
  removeRecoveredIntentionSessions,
  upsertRecoveredIntentionSessions,
} from "./recoveryJournal";

afterEach(() => {
  keyValueStore.reset();
  resetDatabases();
});

const KEY = "@vererazu/intention-session-recovery-v1";
const load = async () => (await loadRecoveredIntentionSessions()).map(({ id }) => id);

test("a session that the database did not take is there after a restart", async () => {
  // Its database never opens, so the journal holds the only copy of the 600 seconds until the
  // replay below.
  const failing = createIntentionRepository(() => Promise.reject(new Error("disk")));
  const finished = finishedSession(600);
  await upsertRecoveredIntentionSessions([finished]);
  await expect(failing.finalizeIntentionSession(finished)).rejects.toThrow("disk");

  const restarted = createIntentionRepository();
  await restarted.replayRecoveredIntentionSessions(await loadRecoveredIntentionSessions());
  expect((await restarted.getStoredAchievementSnapshot(null)).totalFocusSeconds).toBe(600);
});

test("one running session and the 64 latest are kept, and an empty journal leaves no record", async () => {
  const { startedAt } = testSession();
  await upsertRecoveredIntentionSessions([
    testSession({ id: "old" }),
    testSession({ id: "new", startedAt: startedAt + 1 }),
  ]);
  expect(await load()).toEqual(["new"]);
  // With "new" there are 71 sessions for 64 places. The seven earliest go, "new" and "0" to "5",
  // which leaves "6" in front.
  const many = Array.from({ length: 70 }, (_, n) =>
    finishedSession(60, { id: `${n}`, startedAt: startedAt + 2 + n }),
  );
  await upsertRecoveredIntentionSessions(many);
  const ids = await load();
  expect([ids.length, ids[0]]).toEqual([64, "6"]);
  await removeRecoveredIntentionSessions(ids);
  // Removing the last session deletes the key itself and does not store an empty list.
  expect(keyValueStore.entries.has(KEY)).toBe(false);
});

test("damaged entries are dropped and older ones completed", () => {
  // Stands for an entry without a round count and with a blank path id. Reading derives one
  // completed round and makes the path id from the session's id.
  const { completedFocusRoundCount: _, ...older } = finishedSession(60, {
    id: "older",
    intentionPathId: " ",
  });
  // Only the first entry survives: a start of 0.5 is no whole number, a planned duration must be
  // at least 1, and null has no fields. The unknown field `extra` is kept.
  const sessions = [
    { ...older, extra: 1 },
    { ...older, id: "fraction", startedAt: 0.5 },
    { ...older, id: "unplanned", plannedDurationSeconds: 0 },
    null,
  ];
  expect(parseIntentionSessionRecovery({ sessions, version: 1 })).toEqual([
    { ...older, extra: 1, completedFocusRoundCount: 1, intentionPathId: "older" },
  ]);
  // An unknown version empties the result, even though one of its entries would be valid.
  expect(parseIntentionSessionRecovery({ sessions, version: 4 })).toEqual([]);
});
