/*
 * Pins down how mistakes from chat and photos are read: the key of a question, the parsed reply
 * about a photo, the crop of its figure, the answer line, and a similar question. Replies that are
 * partly bad keep their usable part where one can stand alone.
 */
import { cardsStrings } from "@/core/texts/cardsStrings";
import { chatQuizKey } from "./mistakeCard";
import { answerLine, figureCrop, parsePhotoMistake } from "./photoMistake";
import { parseSimilarQuestion } from "./similarQuestion";

test("a chat question keeps its stored key however it is vowelled, spaced or cased", () => {
  // The key is written out because saved records hold it; a change to the hash would keep old
  // mistakes from being recognized.
  expect([chatQuizKey("abc"), chatQuizKey(" ABC\u200F ")]).toEqual(Array(2).fill("c:1a47e90b77d1ac10"));
  expect(chatQuizKey("مَا  الفــاعلُ؟")).toBe(chatQuizKey("ما الفاعل؟"));
  expect(chatQuizKey("ما المفعول؟")).not.toBe(chatQuizKey("ما الفاعل؟"));
});

describe("a photographed mistake", () => {
  const card = { front: "سؤال", back: "جواب" };
  // Measured in thousandths of the photo's width and height.
  const figure = { left: 100, top: 200, right: 500, bottom: 600 };

  // A readable card makes the explanation needless. A figure 19 wide or reaching to 1001 is
  // dropped while the card stays; without a back there is no card, and the figure goes with it.
  test.each([
    [
      { card, figure, explanation: "زائد" },
      { card, figure, explanation: null },
    ],
    [{ card, figure: { ...figure, right: 119 } }, { figure: null }],
    [{ card, figure: { ...figure, bottom: 1001 } }, { figure: null }],
    [
      { card: { front: "سؤال" }, figure, explanation: "غير واضحة" },
      { card: null, figure: null, explanation: "غير واضحة" },
    ],
  ])("%j is read as %j", (reply, expected) => expect(parsePhotoMistake(reply)).toMatchObject(expected));

  test("with neither card nor explanation is none", () => {
    expect(parsePhotoMistake({ card: { front: "سؤال", back: " " }, trap: "فخ" })).toBeNull();
  });

  test("has its figure cut with a margin, but never beyond the photo", () => {
    // The margin is 25 thousandths a side. Across 2000 pixels, 100 to 500 becomes 75 to 525, so it
    // starts at 150 and is 900 wide.
    expect(figureCrop(figure, 2000, 1000)).toEqual({ originX: 150, originY: 175, width: 900, height: 450 });
    const whole = { left: 0, top: 0, right: 1000, bottom: 1000 };
    expect(figureCrop(whole, 1000, 800)).toEqual({ originX: 0, originY: 0, width: 1000, height: 800 });
  });

  test("names its answer without the words that lead to it", () => {
    // A wide colon and spaces around it are stripped too, and the answer ends with its line.
    expect(answerLine(`\n${cardsStrings.generate.mistake.answerLead} ： 12 سم\nلأن`)).toBe("12 سم");
  });
});

// A trap equal to the answer is merely dropped. Choices that match once trimmed, a choice that
// isn't text, seven choices, or an answer past the last one reject the whole question.
test.each([
  [{}, { answer: 1, trap: 0 }],
  [{ trap: 1 }, { answer: 1, trap: null }],
  [{ choices: ["أ", " أ "] }, null],
  [{ choices: ["أ", 2] }, null],
  [{ choices: [..."1234567"] }, null],
  [{ answer: 2 }, null],
])("a similar question with %j gives %j", (change, expected) => {
  const read = parseSimilarQuestion({ question: "سؤال", choices: ["أ", "ب"], answer: 1, trap: 0, ...change });
  expect(read && { answer: read.answer, trap: read.trap }).toEqual(expected);
});
