/*
 * Checks how card pictures are stored, read and cleaned up, with doubles for the file system and
 * the hash. Pictures go in through `storePicture`, and the cleanup then weighs the files against
 * the cards in the database and the holders in memory.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import { getDatabase } from "@/cards/database/cardsDatabase";
import { cleanupCardImages, insertDeckWithCards } from "@/cards/database/cardWrites";
import { files } from "@/platform/files.fake";
import { sha256 } from "@/platform/sha256.fake";
import {
  cardImageUri,
  isCardJpeg,
  MAX_CARD_IMAGE_BYTES,
  readCardImage,
  releaseCardImage,
  retainCardImage,
  storeCardImage,
  subscribeCardImages,
} from "./cardImages";

const folder = files.uri("documents", "card-images");

async function storePicture(...content: number[]): Promise<string> {
  // These three bytes are the start that `isCardJpeg` looks for. The content after them makes the
  // pictures differ, and so their ids.
  const bytes = new Uint8Array([0xff, 0xd8, 0xff, ...content]);
  const id = await sha256(bytes);
  await storeCardImage(id, bytes);
  return id;
}

test("only a JPEG under its own name is stored, once", async () => {
  const heard = jest.fn();
  const stop = subscribeCardImages(heard);
  const id = await storePicture(1);
  await storePicture(1);
  stop();
  // The second call finds the file in place and writes nothing, but listeners are still told.
  expect(heard).toHaveBeenCalledTimes(2);
  expect(await files.list(folder)).toEqual([`${id}.jpg`]);
  expect(cardImageUri(id)).toBe(files.uri("documents", "card-images", `${id}.jpg`));
  expect(await readCardImage(id)).toEqual(new Uint8Array([0xff, 0xd8, 0xff, 1]));
  // A proper JPEG start, but the bytes don't hash to this id.
  await expect(storeCardImage(id, new Uint8Array([0xff, 0xd8, 0xff, 2]))).rejects.toThrow("invalid_image");
  await expect(readCardImage("@/cards/secret")).rejects.toThrow("invalid_image_id");
});

test("a picture may have two mebibytes", () => {
  const bytes = new Uint8Array(MAX_CARD_IMAGE_BYTES + 1);
  bytes.set([0xff, 0xd8, 0xff]);
  expect(isCardJpeg(bytes)).toBe(false);
  // Cutting off the first byte brings the length down to the limit, so this one fails by its start
  // alone; the one before fails by its size.
  expect(isCardJpeg(bytes.subarray(1))).toBe(false);
  expect(isCardJpeg(bytes.subarray(0, MAX_CARD_IMAGE_BYTES))).toBe(true);
});

test("the cleanup keeps what a card names, what is held, and files it doesn't know", async () => {
  const named = await storePicture(10);
  const held = await storePicture(11);
  const unused = await storePicture(12);
  const frontImage = { id: named, width: 1, height: 1 };
  await insertDeckWithCards(testDeck("d"), [testCard("c", "d", { frontImage })]);
  retainCardImage(held);
  retainCardImage(held);
  // Two holds and one release leave one holder, so the file must survive the first cleanup.
  releaseCardImage(held);
  // An unfinished write goes even though a card names its id. "note.jpg" doesn't have the form of
  // a picture's name, so it stays.
  await files.write(`${folder}/${named}.tmp`, "part");
  await files.write(`${folder}/note.jpg`, "other");
  await cleanupCardImages();
  expect(await files.list(folder)).toEqual([`${held}.jpg`, `${named}.jpg`, "note.jpg"].sort());
  expect(cardImageUri(unused)).toBeNull();
  releaseCardImage(held);
  await cleanupCardImages();
  expect(cardImageUri(held)).toBeNull();
});

test("a cleanup that can't read the cards deletes nothing", async () => {
  const id = await storePicture(20);
  const database = await getDatabase();
  // Without its table the card query fails. An empty list of names in its place would condemn
  // every picture that nobody holds.
  await database.exec("ALTER TABLE cards RENAME TO away");
  await cleanupCardImages();
  await database.exec("ALTER TABLE away RENAME TO cards");
  expect(await readCardImage(id)).not.toBeNull();
  // With the table back, the same picture is deleted, so it was the failed reading that saved it
  // before.
  await cleanupCardImages();
  expect(await readCardImage(id)).toBeNull();
});
