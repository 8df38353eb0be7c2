/*
 * Checks how pasted text becomes cards. `read` reduces each result to "front|back", or to its line
 * number where no card came out, so a table can list cards and unreadable lines together.
 */
import { parsePastedList } from "./parsePastedList";

const read = (...args: Parameters<typeof parsePastedList>) =>
  parsePastedList(...args).map(({ line, content }) => (content ? `${content.front}|${content.back}` : line));

/**
 * Two lines begin with Latin and one with Arabic, so the third is turned to match. With "dash"
 * alone it has no separator and stays unread.
 */
const WORDS = "cat - قطة\ndog - كلب\nبيت: house";

test("pairs follow the list's usual order, and a swap turns them all", () => {
  expect(read(WORDS)).toEqual(["cat|قطة", "dog|كلب", "house|بيت"]);
  expect(read(WORDS, null, { swap: true })).toEqual(["قطة|cat", "كلب|dog", "بيت|house"]);
  expect(read(WORDS, "dash")).toEqual(["cat|قطة", "dog|كلب", 3]);
});

test.each<[string, (string | number)[]]>([
  ["1. a = b\r٢) c = d\r\n3. 2 e = f", ["a|b", "c|d", "e|f"]],
  ["10 red cat قطة حمراء\n11 dog: -كلب", ["red cat|قطة حمراء", "dog|-كلب"]],
  ["dog- —كلب", ["dog|كلب"]],
  ["1.5 kg = x\na = b\n1-2 = c", ["1.5 kg|x", "a|b", "1-2|c"]],
  ["\n10:30 train", [2]],
  ["cat قطة cat", [1]],
  ["cell (خلية)\nDNA(حمض DNA)\nحمض (DNA حمض)", ["cell|خلية", "DNA|حمض DNA", 3]],
  ["{{a}} b\tc\nd\t{{e}}\n{{ }}", ["{{a}} b|c", "d\t{{e}}|", 3]],
  ["\u200F\u200E", []],
])("%j", (text, cards) => {
  expect(read(text)).toEqual(cards);
});

test("only the first separator of a line counts, and only the first 300 lines", () => {
  // The cut at the first sign leaves an empty side, and the second sign is not tried.
  expect(read("; a ; b", "semicolon")).toEqual([1]);
  expect(read("a = b\n".repeat(301))).toHaveLength(300);
});

test("a long run of blanks or signs does not stall the parser", () => {
  // CPU time in microseconds, so waiting for other processes does not count; the limit is five
  // seconds.
  const start = process.cpuUsage();
  for (const filler of [" ", "-", "(", "{"]) read(`a${filler.repeat(200_000)}b س ب c`);
  expect(read(`a${" ".repeat(200_000)}س`)).toEqual(["a|س"]);
  // Trying again from every blank takes minutes.
  expect(process.cpuUsage(start).user).toBeLessThan(5_000_000);
});
