/*
 * Checks which fields survive when a stored picture is read, and that pictures and clips used
 * several times are listed once, in the order they are first met.
 */
import { cardAudioFiles, cardImageIds, parseCardImage } from "./cardMedia";

const id = "0f".repeat(32);

test("a caption that can't be used does not cost the picture", () => {
  const stored = { credit: " المصدر ", alt: "a".repeat(201), pack: 1, height: 2, width: 1, id, more: 1 };
  // Comparing the JSON also fixes the order of the keys and shows that nothing else is left: the
  // caption of 201 characters, the pack value that isn't true and the unknown field are all gone.
  expect(JSON.stringify(parseCardImage(stored))).toBe(
    JSON.stringify({ id, width: 1, height: 2, credit: "المصدر" }),
  );
  expect(parseCardImage({ id: id.toUpperCase(), width: 1, height: 1 })).toBeNull();
  expect(parseCardImage({ id, width: 1.5, height: 1 })).toBeNull();
});

test("own pictures and those of packs are told apart, each named once", () => {
  const own = { id: "1", width: 1, height: 1 };
  const pack = { ...own, id: "2", pack: true as const };
  // The own picture is on the front of one card and on the back of the other.
  const cards = [
    { frontImage: own, backImage: pack },
    { frontImage: null, backImage: own },
  ];
  expect(cardImageIds(cards)).toEqual(["1", "2"]);
  expect(cardImageIds(cards, "own")).toEqual(["1"]);
  expect(cardImageIds(cards, "pack")).toEqual(["2"]);
});

test("a clip that two cards speak with is named once", () => {
  const [word, other] = ["1", "2"].map((clip) => ({ id: clip, format: "mp3" as const }));
  expect(cardAudioFiles([{ backAudio: word }, {}, { frontAudio: other, backAudio: word }])).toEqual([
    word,
    other,
  ]);
});
