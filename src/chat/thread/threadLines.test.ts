/*
 * Covers which rows the thread shows and how a sent message finds its stored row. Rows are built
 * by a helper that takes the role from the start of the id, so the ids in these tests carry
 * meaning.
 */
import type { TranscriptItem } from "@/chat/engine/transcript";
import type { WylaLink } from "@/chat/workflow/chatCards";
import { pendingMessage, rowOf, visibleRows } from "./threadLines";

const row = (id: string, text: string): TranscriptItem => ({
  id,
  role: id.startsWith("user") ? "user" : "assistant",
  text,
});

test("a receipt is left out only where its plan's answer says the same", () => {
  const rows = [
    row("receipt:a", "تم"),
    row("answer:a", "تم"),
    row("answer:b", "أحذفها؟"),
    row("receipt:b", "تم"),
  ];
  // The first receipt goes although it stands before its answer; the second stays because its
  // answer says something else.
  expect(visibleRows(rows).map(({ id }) => id)).toEqual(["answer:a", "answer:b", "receipt:b"]);
});

test("the receipt of an accepted proposal shows only when it says more than its card", () => {
  const card = { to: "planning", action: "planning.create", title: "قراءة", when: "اليوم" } as const;
  const link: WylaLink = { at: "answer:a", to: "planning", kind: "result", cards: [card] };
  const shown = (receipt: string) =>
    visibleRows([row("answer:a", "ما رأيك؟"), row("receipt:a", receipt)], [link]);
  // The first receipt holds only the card's title and day, the second adds that the reminder
  // failed.
  expect(shown("أضفتُ إلى خطتك «قراءة» · اليوم.")).toHaveLength(1);
  expect(shown("أضفتُ إلى خطتك «قراءة» · اليوم. تعذّر ضبط التذكير.")).toHaveLength(2);
});

test("a message is known by its cut row, but not by an answered one with the same words", () => {
  // The message has 3000 letters and its stored row only the first 2000, so the texts are not
  // equal.
  const text = "س".repeat(3000);
  const [first, answer, second] = [
    row("user:a", text.slice(0, 2000)),
    row("answer:a", "ج"),
    row("user:b", text.slice(0, 2000)),
  ];
  const repeated = pendingMessage([first, answer], text, []);
  expect(rowOf(repeated, [first, answer])).toBeUndefined();
  expect(rowOf(repeated, [first, answer, second])).toBe(second);
  // The same row that was passed over above is accepted here, because no answer follows it.
  expect(rowOf(pendingMessage([first], text, []), [first])).toBe(first);
});
