/*
 * Times what the companion's commands cost when the user has a great deal of data. It first writes
 * cards, habits and plans to storage, then opens the stores on them, and then registers and
 * prepares the commands. That order matters, since the stores are to load records that already
 * exist. The timed part builds a request's context and guards, the cards' part alone and a single
 * receipt line.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import { mergeCardsRecords } from "@/cards/database/cardWrites";
import { commandContextPart, prepareCommands } from "@/chat/commands/commandRegistry";
import { contextGuards } from "@/chat/commands/contextGuards";
import { registerOnFirstUse } from "@/chat/entry/registerOnFirstUse";
import { registerStoreCommands } from "@/chat/handlers/registerStoreCommands";
import { openStores } from "@/chat/handlers/testStores";
import { describeAction } from "@/chat/receipts/describeAction";
import { wylaRequestContext } from "@/chat/workflow/requestContext";
import { addDays, toLocalDayKey } from "@/core/time/days";
import { testData, testHabit } from "@/habits/records/testHabits";
import { createHabitStorage } from "@/habits/store/habitStorage";
import { EMPTY_PLANNING_DATA } from "@/planning/model/planningData";
import { createPlanningRepository } from "@/planning/storage/planningRepository";
import { print, time } from "./figures";
import { tenYearsOfPlans } from "./tenYearsOfPlans";

const WORDS = "انقل مراجعة الفصل إلى الغد وحسّن بطاقة الميتوكوندريا";

const chapters = Array.from({ length: 20 }, (_, index) => ({
  id: `ch-${String(index).padStart(8, "0")}`,
  title: `الفصل ${index + 1}`,
}));
const decks = Array.from({ length: 10 }, (_, index) => testDeck(`d-${index}`, { chapters }));
/**
 * Each deck spreads its 5,000 cards over the 20 chapters in turn, 250 to a chapter. All the decks
 * share the same chapter ids.
 */
const cards = decks.flatMap((deck) =>
  Array.from({ length: 5000 }, (_, index) =>
    testCard(`${deck.id}-${index}`, deck.id, {
      front: `ما العضيّة التي تُنتج الطاقة في الخلية؟ ${index}`,
      back: "الميتوكوندريا، وفيها يحدث التنفس الخلوي.",
      chapterId: chapters[index % 20]!.id,
    }),
  ),
);
await mergeCardsRecords({ decks, cards, schedules: [] });

const today = toLocalDayKey(Date.now());
/**
 * The same 390 is the length of the string that each habit gets below, so change the two together.
 */
const createdDay = addDays(today, -390);
const habits = Array.from({ length: 100 }, (_, index) =>
  testHabit("s".repeat(390), { id: `h-${index}`, title: `عادة ${index}`, createdDay, target: 420 }),
);
await createHabitStorage().persistHabits(testData(...habits));

const repository = createPlanningRepository();
await repository.initializePlanningRepository();
await repository.savePlanningData(EMPTY_PLANNING_DATA, tenYearsOfPlans(today));

const { stores, stop } = await openStores();
// Registration has to come before `prepareCommands`, and it hands over the stores that were opened
// just above.
registerOnFirstUse(
  async () => registerStoreCommands,
  (register) => register(stores),
);
await prepareCommands();
const sizes = [
  stores.cards.get().cards,
  stores.habits.get().data.habits,
  stores.planning.get().data.intentions,
];
// Compares the three lengths as one text. A store that loaded only in part would make the figures
// look better than they are, so the bench stops instead.
if (sizes.map((list) => list.length).join() !== "50000,100,10000")
  throw new Error("The data did not load whole");

/**
 * The context arrives as JSON text, so parsing it is part of the time, along with making the
 * guards.
 */
const request = async () => contextGuards(JSON.parse(await wylaRequestContext(WORDS)));
const ms = (value: number) => `${value.toFixed(1)} ms`;

console.log("\nThe companion's commands: 50,000 cards, 100 habits, ten years of plans");
const start = performance.now();
/**
 * Timed alone and before the others, so whatever is set up on first use falls into this figure and
 * not into the later ones.
 */
const guards = await request();
print("context and guards, the first request (aim: 150 ms)", ms(performance.now() - start));
print("context and guards, later ones (aim: 150 ms)", ms(await time(9, request)));
print("the guards as they are stored", `${Math.round(JSON.stringify(guards).length / 1000)} kB`);
print("the cards' part without words", ms(await time(9, () => commandContextPart("cards"))));
/**
 * The last card of the last deck, the 50,000th, so a search from the front would have to pass all
 * the others.
 */
const action = { kind: "cards.explain", args: { id: "d-9-4999" } } as const;
print("a card's name for a receipt", ms(await time(9, () => describeAction(action))));
stop();
// Ends the process even if something still holds it open.
process.exit();
