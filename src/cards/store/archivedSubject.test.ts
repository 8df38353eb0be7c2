/*
 * Plans a first day with two equal decks, one of them in an archived subject. The archive is put
 * into the key-value store before the cards store exists, so loading has to take it into account
 * by itself.
 */
import { SUBJECTS_KEY } from "@/cards/subjects/subjectsRecord";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardsStore } from "./cardsStore";
import { addDeck, clock, emptyDevice } from "./testStore";

test("the first load of a day gives archived decks no share of the new cards", async () => {
  await emptyDevice();
  await addDeck("active", 40);
  await addDeck("archived", 40);
  const subject = { id: "u-00000001", title: "مادة", createdAt: 1 };
  keyValueStore.entries.set(
    SUBJECTS_KEY,
    JSON.stringify({
      version: 1,
      custom: [subject],
      links: { archived: subject.id },
      archived: { [subject.id]: 1 },
    }),
  );
  const { cards } = createCardsStore(() => clock.now);
  await cards.get().load();
  // A share of 0 for "archived" would fail too.
  expect(cards.get().study.freeDay?.shares).toEqual({ active: 15 });
  expect(cards.get().planDecks.map((deck) => deck.id)).toEqual(["active"]);
  expect([...cards.get().planPausedNew]).toEqual(["archived"]);
});
