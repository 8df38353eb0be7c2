/*
 * Checks the wallet's rules through its public functions: which budgets and answers are taken in,
 * how shares and estimates round, when the day's counters lapse, and what the chat and video views
 * show. The helpers build valid data, and each case changes only the fields it is about.
 */
import { currentAllowance } from "./allowance";
import { chatAllowanceView, videoAllowanceView } from "./allowanceViews";
import { messagesEstimate, needsUsageApproval, planShare, usageBudget } from "./usageBudget";
import { parseWallet, withUsage } from "./wylaWallet";

const amounts = { referenceMicros: 1_000_000, currentMicros: 1_000_000, rolloverMicros: 0, extraMicros: 0 };
const usage = { version: 2, walletId: "w", revision: 5, renewsAt: null, rolloverExpiresAt: null, ...amounts };
const budget = (fields: object = {}) => usageBudget({ ...usage, ...fields });
const today = { chatUsed: 18, chatLimit: 20, cardSetsUsed: 0, cardSetsLimit: 3 };
const allowance = (fields: object) => parseWallet({ allowance: { plan: "full", ...fields } }, 0).allowance!;

// Each row breaks one required field, and that alone refuses the whole budget.
test.each([{ renewsAt: undefined }, { currentLimitMicros: -1 }, { referenceMicros: 0 }, { revision: 1.5 }])(
  "a budget with %j is none",
  (fields) => expect(budget(fields)).toBeNull(),
);

// The held budget has revision 5. Another wallet's answer changes nothing; an older one still sets
// the balance but not the budget; a newer one sets the budget, while its fractional balance is
// ignored.
test.each([
  [{ remaining: 3, usage: { ...usage, walletId: "other" } }, 9, 5],
  [{ remaining: 3, usage: { ...usage, revision: 4 } }, 3, 5],
  [{ remaining: 2.5, usage: { ...usage, revision: 6 } }, 9, 6],
])("the answer %j", (answer, balance, revision) => {
  const wallet = withUsage(parseWallet({ id: "w", balance: 9, usage }, 0), answer, 0);
  expect(wallet).toMatchObject({ balance, usageBudget: { revision } });
});

test("shares round up, the estimate takes the lower median, and a gift never asks", () => {
  expect([1, 70_000, 250_001].map((amount) => planShare(amount, budget()!))).toEqual([0.01, 7, 25.01]);
  // Out of order on purpose: sorted, the lower median is 2, and 1,000,000 left divided by 2 gives
  // 500,000 messages.
  const history = [4, 1, 3, 2].map((charge) => ({
    id: "c",
    feature: "wyla_workflow",
    at: 0,
    charge,
    outcome: "settled",
  }));
  expect(messagesEstimate(budget({ history })!)).toBe(500_000);
  // On a monthly plan this ceiling would ask, since a quarter of it, 2,250,000, exceeds half of
  // the 1,000,000 left.
  expect(needsUsageApproval(9_000_000, budget({ plan: "taste" }))).toBe(false);
});

test("the day's counters end at midnight", () => {
  // Minute 65 runs over into the next day, at five past midnight local time.
  const at = (minute: number) => new Date(2027, 2, 10, 23, minute).getTime();
  expect(
    [59, 65].map((minute) => currentAllowance(allowance({ today }), at(50), at(minute))!.today !== null),
  ).toEqual([true, false]);
});

test.each([
  [{ today }, false, { note: { kind: "near" } }],
  [{ today: { ...today, chatUsed: 20 }, extra: 1 }, false, { limit: { kind: "daily", covers: true } }],
  [{ today: { ...today, chatUsed: 20 }, extra: 1 }, true, { badge: "extra", extraNow: true, limit: null }],
  [{ plan: "sample", sample: { messagesLeft: 5 } }, true, { note: { kind: "sample", left: 5 } }],
  [{ plan: "sample", sample: { messagesLeft: 0 } }, true, { limit: { kind: "sampleEnded" } }],
])("the chat's view of %j", (fields, autoExtra, view) => {
  const nothingNoted = {
    dailyLimit: null,
    sampleEnded: false,
    extraDay: null,
    nearDay: null,
    day: "2027-03-10",
  };
  expect(chatAllowanceView({ ...nothingNoted, allowance: allowance(fields), autoExtra })).toMatchObject(view);
});

test("saved minutes and extra points count for a video", () => {
  // Ten minutes left, five saved and 20 points at 2 a minute make 25. A video of 25 minutes
  // therefore fits, and one of 30 does not.
  const held = allowance({
    video: { minutesLeft: 10, monthly: 120, saved: 5 },
    extra: 20,
    prices: { videoMinute: 2 },
  });
  expect([25, 30].map((minutes) => videoAllowanceView(held, minutes).short)).toEqual([null, 25]);
});
