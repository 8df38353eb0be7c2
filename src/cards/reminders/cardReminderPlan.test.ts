/*
 * Checks the pure planning function against a fixed morning, 2 March 2026 at 09:00 unless a scene
 * says otherwise. Each scene overrides only what it is about; plan fills in an enabled reminder,
 * an idle timer and one review that has long been due. No store or device takes part, so the
 * expected days follow from the inputs alone.
 */
import type { TimerActivity } from "@/timer/engine/timerActivity";
import { type CardReminder, DEFAULT_CARD_REMINDER } from "./cardReminder";
import { type CardReminderCards, cardReminderPlan } from "./cardReminderPlan";

/**
 * Without a zone in the text the time is read as local, which matches the local days and hours of
 * the plan.
 */
const at = (time: string, day = "2026-03-02") => new Date(`${day}T${time}`).getTime();
const clock = (time: number) => new Date(time).toTimeString().slice(0, 5);
const IDLE: TimerActivity = { ready: true, active: false, since: 0, until: null };
const LONG_AGO = at("08:00", "2026-01-01");

/** One card for each entry, in the deck of that title. */
function cardsOf(...entries: [deck: string, due: number, examDate?: string][]): CardReminderCards {
  // The decks are reversed so that their order differs from that of the cards; a result that
  // followed deck order instead of card order would show up in a tie.
  return {
    decks: entries.map(([id, , examDate = null]) => ({ id, title: id, examDate })).reverse(),
    cards: entries.map(([deckId], index) => ({ id: `${index}`, deckId })),
    schedules: new Map(entries.map(([, due], index) => [`${index}`, { state: "review", due }])),
  };
}

interface Scene {
  cards?: CardReminderCards;
  reminder?: Partial<CardReminder>;
  activity?: Partial<TimerActivity>;
  now?: number;
}

function plan({ cards = cardsOf(["أ", LONG_AGO]), reminder, activity, now = at("09:00") }: Scene) {
  // lastOpenedAt follows now, so the week starts today unless a scene sets it.
  const record = { ...DEFAULT_CARD_REMINDER, enabled: true, lastOpenedAt: now, ...reminder };
  return cardReminderPlan(cards, record, { ...IDLE, ...activity }, now);
}

const session = (since: string, until: string | null) => ({
  activity: { active: true, since: at(since), until: until ? at(until) : null },
});

// The session that ends at 19:58 moves the reminder to 20:03. The one that ends at 23:58 would
// move it to 00:03, outside its day, so that day is lost and 6 remain. The user last seen on 25
// February has a week that ends on 3 March, which leaves 2. A batch exactly an hour before no
// longer holds the reminder back.
test.each<[string, Scene, first: string, count: number]>([
  ["reviews that wait", {}, "03-02 20:00", 7],
  ["an hour that is over", { now: at("21:00") }, "03-03 20:00", 6],
  ["a first review in three days", { cards: cardsOf(["أ", at("23:00", "2026-03-05")]) }, "03-05 20:00", 7],
  [
    "a user who left five days ago",
    { reminder: { lastOpenedAt: at("09:00", "2026-02-25") } },
    "03-02 20:00",
    2,
  ],
  ["a session across the hour", session("19:40", "20:30"), "03-02 20:35", 7],
  ["a session that ends just before it", session("19:00", "19:58"), "03-02 20:03", 7],
  ["a session that begins after it", session("20:10", "21:00"), "03-02 20:00", 7],
  ["a session until midnight", session("19:40", "23:58"), "03-03 20:00", 6],
  ["a batch half an hour before", { reminder: { lastBatchAt: at("19:30") } }, "03-03 20:00", 6],
  ["a batch an hour before", { reminder: { lastBatchAt: at("19:00") } }, "03-02 20:00", 7],
])("the week's reminders with %s", (_, scene, first, count) => {
  const slots = plan(scene);
  expect(`${slots[0]!.day.slice(5)} ${clock(slots[0]!.at)}`).toBe(first);
  // The mark belongs to the seventh day of the week, not to a number of reminders, so it stays on
  // the final slot even when earlier days fall away.
  expect(slots.map(({ last }) => last)).toEqual([...Array(count - 1).fill(false), true]);
});

// NaN fails the comparison and -9e15 lies outside the range of dates. 8e15 is a valid date, but
// its year has more than four digits, so it must be refused as a day key. The week counted from 23
// February ended on 1 March.
test.each<[string, Scene]>([
  [
    "only new cards",
    { cards: { ...cardsOf(["أ", 0]), schedules: new Map([["0", { state: "new", due: 0 }]]) } },
  ],
  ["cards of a deck that is not planned", { cards: { ...cardsOf(["أ", 0]), decks: [] } }],
  ["times that are none", { cards: cardsOf(["أ", NaN], ["أ", -9e15], ["أ", 8e15]) }],
  ["a session without an end", session("08:00", null)],
  ["a timer that is not known yet", { activity: { ready: false } }],
  ["a week away", { reminder: { lastOpenedAt: at("09:00", "2026-02-23") } }],
])("no reminder with %s", (_, scene) => expect(plan(scene)).toEqual([]));

test("each day names the nearest exam of the week that has a review waiting", () => {
  const cards = cardsOf(
    ["كيمياء", LONG_AGO, "2026-03-07"],
    ["أحياء", at("10:00", "2026-03-03"), "2026-03-04"],
    ["فيزياء", LONG_AGO, "2026-03-07"],
    ["نحو", LONG_AGO, "2026-03-15"],
  );
  // On 2 March the second deck's review is not yet due, so the first deck's exam is named. It then
  // takes over for the 3rd and 4th, until its exam is past. The first and third decks tie on the
  // 7th, and card order decides. On the 8th the last exam is 7 days off, one more than counts,
  // hence null.
  expect(plan({ cards }).map(({ examTitle }) => examTitle)).toEqual([
    ...["كيمياء", "أحياء", "أحياء"],
    ...["كيمياء", "كيمياء", "كيمياء", null],
  ]);
});

test.each(["2026-04-21", "2026-10-26"])("the hour holds across the clock change after %s", (day) => {
  const slots = plan({ now: at("09:00", day) });
  // Two different offsets prove that the week really crosses a clock change in the time zone of
  // the test run; without this the check of the hour could pass for nothing.
  expect(new Set(slots.map((slot) => new Date(slot.at).getTimezoneOffset())).size).toBe(2);
  expect(slots.map((slot) => clock(slot.at))).toEqual(Array(7).fill("20:00"));
});
