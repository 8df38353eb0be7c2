/*
 * Tests the transcript code in both directions: from pasted text to timed lines, and from lines
 * back to text of limited length.
 */
import { formatTimestamp, hasTimestamps, parseTranscript, transcriptForWyla } from "./transcript";

test.each([
  [5.9, "0:05"],
  [65, "1:05"],
  [3600, "1:00:00"],
  [-3, "0:00"],
])("%s seconds", (seconds, text) => {
  expect(formatTimestamp(seconds)).toBe(text);
});

/**
 * The 1:02:03 alone on its line times the text below it: 3600 + 120 + 3 = 3723. A bracketed time
 * without text is no stamp, so [0:09] joins the line before.
 */
const pasted = "[0:01] مرحبا\r\nبكم\n\n1:02:03\nالدرس\n[0:09]\n0:20 النهاية";

test("times stand beside the text or on the line before it", () => {
  expect(parseTranscript(pasted)).toEqual([
    { seconds: 1, text: "مرحبا بكم" },
    { seconds: 3723, text: "الدرس [0:09]" },
    { seconds: 20, text: "النهاية" },
  ]);
  const timeless = parseTranscript("بلا وقت\nأبدًا");
  expect(timeless).toEqual([{ seconds: null, text: "بلا وقت أبدًا" }]);
  expect([parseTranscript(pasted), timeless].map(hasTimestamps)).toEqual([true, false]);
});

test("the companion gets whole lines until the budget ends", () => {
  const lines = [
    { seconds: 1, text: "one" },
    { seconds: null, text: "a longer line" },
    { seconds: 3, text: "x" },
  ];
  // The first line takes 11 characters with its line break and the second would add 14, so reading
  // stops there, although the short third one would fit.
  expect(transcriptForWyla(lines, 20)).toBe("[0:01] one");
  expect(transcriptForWyla(lines, 5)).toBe("");
});
