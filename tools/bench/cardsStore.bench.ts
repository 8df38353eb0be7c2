import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { testCard, testDeck } from "@/cards/content/testCards";
import type { CardSchedule } from "@/cards/content/types";
import { CARDS_DATABASE_NAME } from "@/cards/database/cardsDatabase";
import { mergeCardsRecords } from "@/cards/database/cardWrites";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import { createCardsStore } from "@/cards/store/createCardsStore";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { median, print } from "./figures";

const DECKS = 10;
const CARDS = 5000;
const DAY = 86_400_000;
const now = Date.now();

/** Two of five cards were met before; some thirty of each deck are due today. */
function scheduleOf(cardId: string, index: number): CardSchedule {
  const due = now + ((index % 130) - 1) * DAY;
  const memory = { stability: 20 + (index % 50), difficulty: 5, reps: 4, lapses: 0 };
  return { cardId, state: "review", due, lastReview: now - 20 * DAY, ...memory };
}

const folder = mkdtempSync(join(tmpdir(), "ostrel-bench-"));
try {
  await openDatabase(CARDS_DATABASE_NAME, join(folder, "cards.db"));
  const decks = Array.from({ length: DECKS }, (_, deck) =>
    testDeck(`d-${deck}`, {
      sortOrder: deck,
      examDate: deck === 0 ? new Date(now + 60 * DAY).toISOString().slice(0, 10) : null,
    }),
  );
  const cards = decks.flatMap((deck) =>
    Array.from({ length: CARDS }, (_, index) =>
      testCard(`c-${deck.id}-${index}`, deck.id, { createdAt: now - (CARDS - index) * 1000 }),
    ),
  );
  const met = cards.filter((_, index) => index % 5 < 2);
  await mergeCardsRecords({ decks, cards, schedules: met.map((card, index) => scheduleOf(card.id, index)) });

  const openings: number[] = [];
  const queues: number[] = [];
  const answers: number[] = [];
  for (let run = 0; run < 9; run += 1) {
    const start = performance.now();
    const store = createCardsStore();
    await store.cards.get().load();
    const shown = store.cards.get();
    const { cardIds } = buildTodayQueue(
      { ...shown, decks: shown.planDecks },
      Date.now(),
      shown.introducedToday,
    );
    openings.push(performance.now() - start);
    for (const [index, id] of cardIds.slice(0, 30).entries()) {
      const before = performance.now();
      await store.cards.get().grade(id, 3);
      const { cards: latest, schedules } = store.cards.get();
      const next = latest.find((card) => card.id === cardIds[index + 1]);
      if (!next || schedules.get(id)?.lastReview === undefined) throw new Error("The answer was lost");
      answers.push(performance.now() - before);
    }
    const again = performance.now();
    buildTodayQueue(store.cards.get(), Date.now(), store.cards.get().introducedToday);
    queues.push(performance.now() - again);
  }

  console.log(`\nStudy cards, ${DECKS} decks of ${CARDS.toLocaleString("en")} cards`);
  print("opening the cards with today's queue (aim: under 400 ms)", `${median(openings).toFixed(0)} ms`);
  print("today's queue once more", `${median(queues).toFixed(0)} ms`);
  print("from an answer to the next card (aim: under 8 ms)", `${median(answers).toFixed(2)} ms`);
} finally {
  resetDatabases();
  rmSync(folder, { recursive: true, force: true });
}
