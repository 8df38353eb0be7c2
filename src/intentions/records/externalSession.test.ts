/*
 * Checks the conversion of a watch receipt into a session record from both sides: the fields
 * derived from a valid receipt, and the refusal of receipts with one value out of bounds. The
 * cases all start from one valid receipt and override parts of it.
 */
import { createExternalFocusSession } from "./externalSession";
import type { ExternalFocusReceipt } from "./session";

const startedAt = new Date(2026, 4, 10, 10).getTime();
/**
 * The span is 1500 s, so 1502 actual seconds sit exactly on the two seconds of tolerance; the 1503
 * below is the first whole value refused.
 */
const receipt: ExternalFocusReceipt = {
  id: "watch-1",
  cycleId: "c1",
  intention: " قراءة ",
  intentionGroupId: "g2",
  startedAt,
  endedAt: startedAt + 1_500_000,
  actualSeconds: 1502,
  plannedSeconds: 1500,
  completed: true,
};

test("a receipt becomes a finished session on the path of its cycle and group", () => {
  expect(createExternalFocusSession(receipt)).toMatchObject({
    actualDurationSeconds: 1502,
    analysisStatus: "deferred",
    categoryId: "unclassified",
    completedFocusRoundCount: 1,
    intentionPathId: "watch-path-c1-g2",
    originalText: "قراءة",
    status: "completed",
  });
  expect(createExternalFocusSession({ ...receipt, intention: " ", completed: false })).toMatchObject({
    analysisStatus: "complete",
    categoryId: "focus-free",
    completedFocusRoundCount: 0,
    hasSkippedFocusRound: true,
    intentionPathId: null,
    status: "abandoned",
  });
});

// Each row spoils a single field, so a throw can only come from the check on that field.
test.each<Partial<ExternalFocusReceipt>>([
  { id: "1" },
  { cycleId: "c 1" },
  { intentionGroupId: "" },
  { intention: "ن".repeat(201) },
  { endedAt: startedAt - 1 },
  { startedAt: Number.NaN },
  { actualSeconds: 1503 },
  { actualSeconds: Number.NaN },
  { plannedSeconds: 7201 },
])("a receipt with %j is refused", (fault) => {
  expect(() => createExternalFocusSession({ ...receipt, ...fault })).toThrow(
    "Invalid external focus session",
  );
});
