/*
 * Checks which single line the chat shows for a given situation, one table row per case. Each row
 * lays its changes over a calm base in which nothing stands in the way, runs chatStrip on the
 * result and compares text and action alone. The small helpers build the usage and budget values
 * that the rows vary, so a row names just what matters to it.
 */
import { parseAllowance } from "@/companion/wallet/allowance";
import type { UsageBudget } from "@/companion/wallet/usageBudget";
import { appStrings } from "@/core/texts/appStrings";
import { chatStrip, type StripSituation } from "./chatStrip";

const { smartWyla: texts, wylaAllowance, wylaUsageBudget } = appStrings;
const day = "2027-03-10";
const noted = { nearDay: null, extraDay: null, cardsExtraDay: null, extraNoticeDay: null };
const usage = { ...noted, day, allowance: null, dailyLimit: null, sampleEnded: false, autoExtra: false };
const calm = {
  balance: 3,
  usageBudget: null,
  usage,
  shortfall: null,
  parkNote: null,
  parking: false,
  notice: null,
  issue: null,
  resting: false,
  hasRetry: false,
  mayHint: true,
};
/**
 * The plan's limit is 1000, so budget(150) sits exactly on the 15 % edge and still warns, while
 * budget(151) stays silent. budget(0, 9) is a spent plan with extra credit left.
 */
const budget = (currentMicros: number, extraMicros = 0) =>
  ({
    plan: "monthly",
    referenceMicros: 1000,
    currentLimitMicros: 1000,
    rolloverMicros: 0,
    currentMicros,
    extraMicros,
  }) as UsageBudget;
const ofSample = (messagesLeft: number) => ({
  ...usage,
  allowance: parseAllowance({ plan: "sample", sample: { messagesLeft } }),
});
/**
 * The price is 2, so an extra of 2 pays for one more use and brings the button, while an extra of
 * 1 leaves the same line without an action.
 */
const reached = (limit: string, extra: number) => ({
  issue: "daily_limit",
  usage: { ...usage, dailyLimit: { limit, extra, price: 2, resetsAt: null } },
});

test.each<[string, object, string | null, string?]>([
  ["a shortfall hides a park note", { shortfall: 6, parkNote: "ممتلئ" }, texts.shortfall(6, 3)],
  ["parking hides a failure", { parking: true, issue: "connection" }, null],
  ["a lost connection", { issue: "connection", hasRetry: true }, texts.issues.connection, "retry"],
  ["an unread wallet", { issue: "connection", resting: true }, texts.issues.connection, "reopen"],
  ["an empty balance is not tried again", { issue: "balance", hasRetry: true }, texts.issues.balance],
  ["a refused microphone", { issue: "permission" }, texts.issues.permission, "settings"],
  ["a used-up budget, before any send", { usageBudget: budget(0) }, wylaUsageBudget.exhausted, "wallet"],
  [
    "extra credit is offered",
    { usageBudget: budget(0, 9), issue: "balance" },
    wylaUsageBudget.extraLine,
    "useExtra",
  ],
  ["the messages' limit", reached("chat", 2), wylaAllowance.chatLine, "useExtra"],
  ["the pictures' limit", reached("images", 2), wylaAllowance.imagesLine, "useExtra"],
  ["the same without the credit", reached("images", 1), wylaAllowance.imagesLine],
  ["the last messages of the sample", { usage: ofSample(5) }, wylaAllowance.sampleLeft(5)],
  ["more than those", { usage: ofSample(6) }, null],
  ["15 % left", { usageBudget: budget(150) }, wylaUsageBudget.near.monthly, "wallet"],
  ["more than that", { usageBudget: budget(151) }, null],
  ["little left, in a round", { usageBudget: budget(150), mayHint: false }, null],
  ["little left, and said today", { usageBudget: budget(150), usage: { ...usage, nearDay: day } }, null],
  [
    "extra credit pays unasked",
    { usageBudget: budget(0, 9), usage: { ...usage, autoExtra: true } },
    wylaUsageBudget.extraNow,
    "wallet",
  ],
])("%s", (...[, change, text, action]) => {
  // A missing strip gives null as its text and undefined as its action, so a row that ends at null
  // also expects no button.
  const strip = chatStrip({ ...calm, ...change } as StripSituation);
  expect([strip?.text ?? null, strip?.action]).toEqual([text, action]);
});
