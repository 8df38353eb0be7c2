/*
 * Makes a picture, a deck and a graded card through the page's `device` object, opens the page
 * afresh and checks that a new store gives the same card, schedule and picture back. Only plain
 * values cross from the first `evaluate` to the second, so whatever the second store knows it has
 * read from what the first one kept.
 */
import assert from "node:assert/strict";
import type { device as Device } from "./devicePage";
import { journey } from "./journey";
import { openDevice } from "./openDevice";

declare const device: typeof Device;

journey("study cards, answers and pictures outlast the page", async ({ page }) => {
  await openDevice(page);
  const before = await page.evaluate(async () => {
    const cards = device.createCardsStore().cards;
    await cards.get().load();
    const canvas = new OffscreenCanvas(8, 4);
    canvas.getContext("2d")!.fillRect(0, 0, 8, 4);
    const bytes = new Uint8Array(await (await canvas.convertToBlob({ type: "image/jpeg" })).arrayBuffer());
    const id = await device.cardImageHash(bytes);
    device.retainCardImage(id);
    await device.storeCardImage(id, bytes);
    const deck = await cards.get().createDeck("أحياء");
    const image = { id, width: 8, height: 4 };
    const card = await cards.get().addCard(deck.id, { front: "", back: "جواب", hint: "", frontImage: image });
    const { next } = await cards.get().grade(card.id, 3);
    return { id, card, next, decks: cards.get().decks.length };
  });
  assert.equal(before.decks, 2, "the demo deck and the user's own");

  await openDevice(page);
  const after = await page.evaluate(async ({ id, card }) => {
    const cards = device.createCardsStore().cards;
    await Promise.all([cards.get().load(), device.openCardImages()]);
    const picture = new Image();
    picture.src = device.cardImageUri(id)!;
    // `decode` rejects when the bytes are no picture, and a width of 8 shows that it is the canvas
    // drawn before, not a placeholder of another size.
    await picture.decode();
    return {
      card: cards.get().cards.find((entry) => entry.id === card.id),
      next: cards.get().schedules.get(card.id),
      width: picture.naturalWidth,
    };
  }, before);
  assert.deepEqual(after, { card: before.card, next: before.next, width: 8 });
});
