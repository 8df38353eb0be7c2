/*
 * Checks the receipt parser at its limits: a receipt on several bounds comes back as the same
 * object, and one field changed past a rule gives null.
 */
import { parseWatchReceipt } from "./parseWatchReceipt";

const NOW = 1_000_000;
/**
 * The 300,000 ms between start and end allow 300 + 2 = 302 actual seconds.
 */
const receipt = {
  id: "watch-c1-1",
  cycleId: "c1",
  intention: "",
  startedAt: NOW,
  endedAt: NOW + 300_000,
  actualSeconds: 302,
  plannedSeconds: 7200,
  completed: false,
  pathId: null,
};

test("a receipt at every limit passes", () => {
  expect(parseWatchReceipt(receipt, NOW)).toBe(receipt);
});

test.each([
  { id: "watch-c2-1" },
  { endedAt: NOW + 300_001 },
  { actualSeconds: 302.5 },
  { plannedSeconds: 7201 },
  { startedAt: 0 },
  { intentionGroupId: "a/b" },
  { planningDay: "today" },
])("one with %j does not", (fields) => expect(parseWatchReceipt({ ...receipt, ...fields }, NOW)).toBeNull());
