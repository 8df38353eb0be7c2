/*
 * Checks how long one claimed open turns away the next; each claim and change gets its time as an
 * argument, so no clock has to be faked.
 */
import { claimPageOpen, resetPageOpenGuard, settlePageOpen } from "./pageOpenGuard";

beforeEach(resetPageOpenGuard);

// A change at 1300 would hold until 1600, but the timeout ends it at 1500.
test.each([
  { changes: [], end: 1500 },
  { changes: [50], end: 500 },
  { changes: [400], end: 700 },
  { changes: [1300], end: 1500 },
])("an open with navigation changes at $changes holds until $end", ({ changes, end }) => {
  expect(claimPageOpen(10_000)).toBe(true);
  for (const change of changes) settlePageOpen(10_000 + change);
  expect(claimPageOpen(10_000 + end - 1)).toBe(false);
  expect(claimPageOpen(10_000 + end)).toBe(true);
});

test("a clock that was set back doesn't lock the pages", () => {
  claimPageOpen(10_000);
  expect(claimPageOpen(9_999)).toBe(true);
});
