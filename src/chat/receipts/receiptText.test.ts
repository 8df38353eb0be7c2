/*
 * Holds receipts and day names against whole expected sentences. The receipt rows cover grouping,
 * missing results, details and titles that are found by id; the day rows use fixed local moments,
 * so they do not depend on the date of the run.
 */
import { type CommandResult, UNCERTAIN } from "@/chat/commands/commandHandler";
import { action, rename, shelfForEachTest } from "@/chat/commands/testShelf";
import type { WylaAction } from "@/chat/plans/wylaAction";
import { appStrings } from "@/core/texts/appStrings";
import { dayLabel, saidNow } from "./dayLabel";
import { receiptText } from "./receiptText";

shelfForEachTest();
const texts = appStrings.smartWyla.control;
const DONE: CommandResult = { status: "done" };
const renames = (...titles: string[]) => titles.map((title) => rename("a", title));

// The six letters spread into six renames, told as the first and 5 others. Three renames with two
// results leave the third not executed, and the detail "constructor" must fall back to the status.
test.each<[WylaAction[], CommandResult[], string]>([
  [renames("أ", "ب"), [DONE, DONE], "عدّلتُ في عاداتك «أ» و«ب»."],
  [renames(..."أبجدهو"), Array(6).fill(DONE), "عدّلتُ في عاداتك «أ»، و5 غيرها."],
  [
    renames("أ", "ب", "ج"),
    [DONE, UNCERTAIN],
    `عدّلتُ في عاداتك «أ».\nتعديل عادة «ب»: ${texts.failed}\nتعديل عادة «ج»: ${texts.notExecuted}`,
  ],
  [
    [action("habit.delete", { id: "b" })],
    [{ status: "stale", detail: "constructor" }],
    `حذف عادة «المشي»: ${texts.stale}`,
  ],
  [
    [action("planning.create", { text: " درس ", date: "2001-02-03", time: 5 })],
    [{ status: "done", detail: "reminder_failed" }],
    `أضفتُ إلى خطتك «درس» · 3/2/2001 0:05. ${texts.reminderFailed}`,
  ],
  [[action("navigate", { key: "habits", text: "غيرها" })], [DONE], "فتحتُ «العادات»."],
])("receipt %# says what happened", (actions, results, text) => {
  expect(receiptText({ actions }, results)).toBe(text);
});

test("days are named across a change of the clock", () => {
  // Months count from 0, so this is 23 April at 23:30. The 24th is half an hour away and still
  // "tomorrow".
  const now = new Date(2026, 3, 23, 23, 30).getTime();
  const labels = ["23", "24", "25", "29", "30", "22"].map((day) => dayLabel(`2026-04-${day}`, now));
  expect(labels).toEqual(["اليوم", "غدًا", "السبت", "الأربعاء", "30/4", "22/4"]);
});

// Only a day at the start is replaced; "كل المرات" names none and stays, even with a date.
test.each([
  ["غدًا 9:00", "2026-04-23", "اليوم 9:00"],
  ["الخميس، هذه المرة فقط", "2026-04-22", "22/4، هذه المرة فقط"],
  ["كل المرات", "2026-04-23", "كل المرات"],
  ["غدًا", undefined, "غدًا"],
])("%j of %s is %j on the 23rd", (when, date, now) => {
  expect(saidNow({ when, date }, new Date(2026, 3, 23).getTime()).when).toBe(now);
});
