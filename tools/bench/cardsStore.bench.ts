/*
 * Times the card store on a database file in a temporary folder, holding ten decks of 5,000 cards.
 * Nine runs each open a fresh store, build today's queue, answer up to thirty cards and plan the
 * reminders. One more store then takes in three packs of 10,000 cards and approves 200 drafts.
 * Checks along the way throw when a step did not do its work, so that a fast failure never passes
 * for a good figure.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { testCard, testDeck } from "@/cards/content/testCards";
import type { CardSchedule } from "@/cards/content/types";
import { CARDS_DATABASE_NAME } from "@/cards/database/cardsDatabase";
import { mergeCardsRecords } from "@/cards/database/cardWrites";
import { sanitizeGeneratedBatches } from "@/cards/drafts/generatedBatches";
import { parsePackContent } from "@/cards/packs/packContent";
import { cardReminderPlan } from "@/cards/reminders/cardReminderPlan";
import { buildTodayQueue } from "@/cards/scheduling/todayQueue";
import { createCardsStore } from "@/cards/store/cardsStore";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { getTimerActivity } from "@/timer/engine/timerActivity";
import { median, print, time } from "./figures";

const DECKS = 10;
const CARDS = 5000;
const DAY = 86_400_000;
const now = Date.now();

/** Two of five cards were met before; some thirty of each deck are due today. */
function scheduleOf(cardId: string, index: number): CardSchedule {
  // Index 0 is due yesterday, 1 right now, 2 tomorrow and 129 in 128 days; then it starts over.
  // With 2,000 met cards in a deck, two of every 130 are due, about 31.
  const due = now + ((index % 130) - 1) * DAY;
  const memory = { stability: 20 + (index % 50), difficulty: 5, reps: 4, lapses: 0 };
  return { cardId, state: "review", due, lastReview: now - 20 * DAY, ...memory };
}

/** The server's answer for a pack of the largest size. */
function packReply(number: number): string {
  // Fixed widths keep the ids distinct: card 3 of chapter 2 in pack 1 is `k-000100020003`.
  const hex = (value: number, digits: number) => value.toString(16).padStart(digits, "0");
  const chapters = Array.from({ length: 20 }, (_, chapter) => ({
    id: `ch-${hex(chapter, 8)}`,
    title: `الفصل ${chapter + 1}`,
    free: true,
    cards: Array.from({ length: 500 }, (_, card) => ({
      id: `k-${hex(number, 4)}${hex(chapter, 4)}${hex(card, 4)}`,
      front: `ما العضيّة التي تُنتج الطاقة في الخلية؟ ${card}`,
      back: "الميتوكوندريا، وفيها يحدث التنفس الخلوي.",
    })),
  }));
  return JSON.stringify({
    schemaVersion: 1,
    id: `cp-${number}`,
    revision: hex(1, 16),
    premium: "none",
    chapters,
  });
}

const folder = mkdtempSync(join(tmpdir(), "ostrel-bench-"));
try {
  await openDatabase(CARDS_DATABASE_NAME, join(folder, "cards.db"));
  // Only the first deck has an exam, 60 days ahead, written as a UTC day such as 2030-01-31.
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
  // The index runs over all 50,000 cards, but 5,000 divides by five, so each deck still gets
  // exactly 2,000 met cards.
  const met = cards.filter((_, index) => index % 5 < 2);
  await mergeCardsRecords({ decks, cards, schedules: met.map((card, index) => scheduleOf(card.id, index)) });

  const openings: number[] = [];
  const queues: number[] = [];
  const answers: number[] = [];
  const plans: number[] = [];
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
    // Covers making the store, loading it and building the first queue. `start` comes after it, so
    // its work is not counted.
    openings.push(performance.now() - start);
    const stop = store.start();
    // The reminder has to be on before the answers, because their figure is meant to include its
    // cost.
    if ((await shown.configureReminder({ enabled: true })) !== "ready") throw new Error("No reminder");
    for (const [index, id] of cardIds.slice(0, 30).entries()) {
      const before = performance.now();
      await store.cards.get().grade(id, 3);
      const { cards: latest, schedules } = store.cards.get();
      // Finding the next card belongs to the timed work. It also means the queue needs at least 31
      // cards: the thirtieth answer looks up `cardIds[30]`, and without it the run throws.
      const next = latest.find((card) => card.id === cardIds[index + 1]);
      if (!next || schedules.get(id)?.lastReview === undefined) throw new Error("The answer was lost");
      answers.push(performance.now() - before);
    }
    const again = performance.now();
    buildTodayQueue(store.cards.get(), Date.now(), store.cards.get().introducedToday);
    queues.push(performance.now() - again);
    plans.push(
      await time(3, () =>
        cardReminderPlan(store.cards.get(), store.cards.get().reminder, getTimerActivity(), now),
      ),
    );
    // Without this, the stores of earlier runs would stay started while later ones are timed.
    stop();
  }

  const packs: number[] = [];
  const store = createCardsStore().cards;
  await store.get().load();
  for (const number of [1, 2, 3]) {
    // The reply is made before the clock starts; parsing its JSON is counted, as is saving the
    // deck.
    const reply = packReply(number);
    const start = performance.now();
    const content = parsePackContent(JSON.parse(reply), `cp-${number}`)!;
    const { deck, added } = await store.get().savePack(content, "حزمة");
    packs.push(performance.now() - start);
    // 20 chapters of 500 cards make 10,000, so a change to `packReply` has to change this number
    // too.
    if (added !== 10_000) throw new Error("The pack is not whole");
    // Removed outside the timing, so that every pack meets the same decks.
    await store.get().removeDeck(deck.id);
  }

  const written = Array.from({ length: 200 }, (_, index) => ({ front: `سؤال ${index}`, back: "جواب" }));
  const placement = { deckId: "d-0", chapterId: null, replaces: null, newDeckTitle: "" };
  const { wyla } = store.get();
  await wyla.addGenerated("bench", sanitizeGeneratedBatches([{ cards: written }], 200), placement);
  const draftIds = () => store.get().drafts.map(({ id }) => id);
  // The list is read anew in each run, because an approved draft should no longer be the first
  // one.
  const oneDraft = await time(9, () => wyla.approve(draftIds().slice(0, 1)));
  const beforeAll = performance.now();
  // Takes whatever the single approvals left over, so it has to come after them.
  await wyla.approve(draftIds());
  const allDrafts = performance.now() - beforeAll;

  console.log(`\nStudy cards, ${DECKS} decks of ${CARDS.toLocaleString("en")} cards`);
  print("opening the cards with today's queue (aim: under 400 ms)", `${median(openings).toFixed(0)} ms`);
  print("today's queue once more", `${median(queues).toFixed(0)} ms`);
  print("an answer to the next card, reminder on (aim: under 8 ms)", `${median(answers).toFixed(2)} ms`);
  print("the week of reminders (aim: under 25 ms)", `${median(plans).toFixed(1)} ms`);
  print("a pack of 10,000 cards, reply to deck (aim: under 1,500 ms)", `${median(packs).toFixed(0)} ms`);
  print("approving one of 200 drafts (aim: under 50 ms)", `${oneDraft.toFixed(0)} ms`);
  print("approving all the others (aim: under 500 ms)", `${allDrafts.toFixed(0)} ms`);
} finally {
  // Runs after a failed check too, so no temporary folder stays behind.
  resetDatabases();
  rmSync(folder, { recursive: true, force: true });
}
