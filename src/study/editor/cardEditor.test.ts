/*
 * Checks the card editor against a test store with fake files and pickers. The tests cover how
 * long a picked picture is kept, how a save goes on after half of it failed, and what happens when
 * the card was changed elsewhere.
 */
import { cleanupCardImages } from "@/cards/database/cardWrites";
import { cardImageUri, openCardImages } from "@/cards/images/cardImages";
import type { Cards } from "@/cards/store/cards";
import { addDeck, emptyDevice, loadedCards } from "@/cards/store/testStore";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { files } from "@/platform/files.fake";
import { pickers } from "@/platform/pickers.fake";
import { createCardEditor } from "./cardEditor";

let getCards: () => Cards;
// The deck is added before the cards are loaded, so `getCards` knows it and its one card from the
// start.
beforeEach(async () => {
  await emptyDevice();
  await addDeck("d", 1);
  getCards = await loadedCards();
  await openCardImages();
});

const opening = { deckId: "d", card: null, chapterId: null, chapterFixed: false };

test.each([
  ["saved", true],
  ["given up", false],
])("a picked picture outlasts the cleanup, and stays only when its card is %s", async (_name, saves) => {
  const uri = files.uri("cache", "picked.jpg");
  // The last byte is 1 or 0 depending on the case, so the two cases write different content.
  await files.write(uri, new Uint8Array([0xff, 0xd8, 0xff, Number(saves)]));
  pickers.pictures = [{ uri, width: 100, height: 100, name: "picked.jpg", size: 4, mimeType: "image/jpeg" }];
  const editor = createCardEditor(getCards, opening);
  await editor.pickPicture("front", "library");
  const { id } = editor.state.get().frontImage!;
  await cleanupCardImages();
  expect(cardImageUri(id)).not.toBeNull();

  editor.change({ back: "جواب" });
  // Of two saves started together, the first succeeds and the second gives false.
  if (saves) expect(await Promise.all([editor.save(), editor.save()])).toEqual([true, false]);
  editor.close();
  await cleanupCardImages();
  expect(cardImageUri(id) !== null).toBe(saves);
});

test("a failed move to a chapter is tried again without calling the saved edit stale", async () => {
  const chapter = await getCards().addChapter("d", "فصل");
  // Only the first call fails; later ones reach the real store.
  const setCardsChapter = jest.fn(getCards().setCardsChapter).mockRejectedValueOnce(new Error("disk"));
  const editor = createCardEditor(() => ({ ...getCards(), setCardsChapter }), {
    ...opening,
    card: getCards().cards[0]!,
  });
  editor.change({ back: "جواب آخر", chapterId: chapter.id });
  // The first save has stored the new back before the move fails, so the second must not take that
  // edit for someone else's.
  expect([await editor.save(), await editor.save()]).toEqual([false, true]);
  expect(getCards().cards).toMatchObject([{ back: "جواب آخر", chapterId: chapter.id }]);
});

test("an edit never overwrites what changed meanwhile", async () => {
  const card = getCards().cards[0]!;
  const editor = createCardEditor(getCards, { ...opening, card });
  // Changes the card behind the editor, which was opened with the earlier version.
  await getCards().editCard(card, { ...card, back: "أحدث" }, "");
  editor.change({ back: "أقدم" });
  await editor.save();
  expect(editor.state.get().feedback).toBe(cardsStrings.editor.staleEdit);
  expect(getCards().cards[0]?.back).toBe("أحدث");
});
