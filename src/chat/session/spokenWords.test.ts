/*
 * Checks the helpers that turn a call's speech into rows, evidence, memory and short texts. Most
 * cases are tables of an input and its expected result, and `talk` builds the small transcripts
 * that some of them need. The Arabic samples matter letter by letter, since several helpers
 * compare or cut by characters.
 */
import { briefAnswer, liveCaption, spokenSentence } from "@/chat/engine/shortForms";
import { readableTranscript, type Transcript } from "@/chat/engine/transcript";
import { quotedIntention } from "@/chat/offers/quotedIntention";
import { exchangeMemory } from "./exchangeMemory";
import { explicitParkedThought } from "./explicitParkedThought";
import { LiveTranscript } from "./liveTranscript";
import { userWordsFor } from "./userWordsFor";

/** A line that begins with a dash is his. */
const talk = (...lines: string[]): Transcript =>
  lines.map((line, index) => ({
    id: `${index}`,
    role: line.startsWith("-") ? "assistant" : "user",
    text: line.replace(/^-/, ""),
  }));

test("pieces join their speaker's turn, also across the other's, and count once", () => {
  const live = new LiveTranscript("s");
  const add = (side: string, delta: string, at: number, event_id?: string) =>
    live.append({
      type: `session.${side}_transcript.delta`,
      delta,
      start_ms: at,
      end_ms: at + 500,
      event_id,
    });
  // The same id twice must add the word once. The next user piece starts 1799 ms after the turn's
  // end at 500 and joins it; the negative start is dropped; 4599 lies exactly 1800 ms after 2799
  // and opens a new row.
  add("input", "أريد", 0, "e1");
  add("input", "أريد", 0, "e1");
  add("output", "نعم", 600);
  add("input", " جلسة", 2299);
  add("input", "قبل البدء", -1);
  expect(add("input", "شكرًا", 4599).map(({ id, text }) => [id, text])).toEqual([
    ["live:s:user:1", "أريد جلسة"],
    ["live:s:assistant:2", "نعم"],
    ["live:s:user:3", "شكرًا"],
  ]);
});

// A cue inside a word leaves no gap, and one before a full stop takes the space along. Capitalised
// or numbered brackets and links stay.
test.each([
  ["أهلًا [laughs] بك", "أهلًا بك"],
  ["[warm] أهلًا [sighs] . بك [end]", "أهلًا. بك"],
  ["أه[x]لًا\uFFFD", "أهلًا"],
  ["[Note] [1] [link](https://a.test)", "[Note] [1] [link](https://a.test)"],
])("%j reads %j", (text, read) => expect(readableTranscript(text)).toBe(read));

// In turn: a source spread over two rows and differing in marks; an empty source, where the
// evidence finds the newest match; a source whose rows lack the evidence; and a source that nobody
// said.
test.each([
  ["أضف عادةً، اسمها المشي.", "أضف عادة", "أضف عادة اسمها المشي"],
  ["", "احذف", "احذف الأخيرة"],
  ["أضف عادة", "احذف", ""],
  ["احذف كل شيء", "احذف", ""],
])("the service's %j with the evidence %j finds %j", (source, evidence, words) => {
  const rows = talk("احذف القراءة", "أضف عادة", " اسمها المشي", "احذف الأخيرة");
  expect(userWordsFor(rows, source, evidence)).toBe(words);
});

test("the memory of a talk holds the newest whole exchanges that fit", () => {
  expect(exchangeMemory(talk("-أهلًا"))).toBe("");
  // Of two replies in a row the later one counts, and a question without a reply is left out. A
  // single exchange is written as a bare object, not as an array.
  expect(exchangeMemory(talk("سؤال", "-أول", "-ثانٍ", "بلا جواب"))).toBe('{"question":"سؤال","answer":"ثانٍ"}');
  // Three exchanges of 200 characters a side: cut to 120 and 180, only the newest two fit, and
  // they come back oldest first.
  const long = [..."123"].flatMap((mark) => [mark.repeat(200), `-${mark.repeat(200)}`]);
  expect(JSON.parse(exchangeMemory(talk(...long))).map(({ question }: any) => question)).toEqual([
    "2".repeat(120),
    "3".repeat(120),
  ]);
});

// Null can mean that no prefix matched, that the rest begins like a question, or that it is
// shorter than three characters.
test.each([
  ["احفظ لي فكرة: أتصل بأحمد", "أتصل بأحمد"],
  ["خلي عندك، كم فكرة صارت؟", null],
  ["احفظ فكرة لا", null],
  ["أتصل بأحمد", null],
])("of %j, %j is parked", (words, thought) => expect(explicitParkedThought(words)).toBe(thought));

// These calls run while the table is built, so a throw here stops the whole file and not just one
// case. The caption keeps the end of its text, the quoted intention the beginning.
test.each([
  [liveCaption("كلمة  أولى\nثم ثانية", 10), "…ثم ثانية"],
  [spokenSentence("الأولى. الثانية! حسنًا؟"), "الثانية! حسنًا؟"],
  [briefAnswer("الأولى. الثانية! الثالثة."), "الأولى. الثانية!"],
  [quotedIntention("اكتب\nتقرير الفيزياء", 10), "اكتب تقري…"],
])("a short form ends at a word or a sentence, or says that it goes on: %s", (short, expected) =>
  expect(short).toBe(expected),
);
