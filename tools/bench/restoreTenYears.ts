/*
 * Fills the app in a browser with ten years of data by importing backups through its settings
 * page. The data is made up from counters, so its shape is the same each time and only its dates
 * move with the clock. One backup carries sessions and flowers, one habits and plans, one the
 * cards, and they are restored one after the other.
 */
import type { Page } from "playwright-core";
import { testCard, testDeck } from "@/cards/content/testCards";
import { addDays, toLocalDayKey } from "@/core/time/days";
import { FLOWER_SPECIES } from "@/garden/model/flowerSpecies";
import { testPlant } from "@/garden/model/testGarden";
import { testData, testHabit } from "@/habits/records/testHabits";
import { asPlainFile, fullBackup } from "../../tests/account/fullBackup";
import { createHistory, DAY, NOW } from "./sessionHistory";
import { tenYearsOfPlans } from "./tenYearsOfPlans";

const DAYS = 3650;
const DECKS = 10;
const CARDS = 50_000;
const HABITS = 10;

/** 20,000 sessions and flowers, 50,000 cards, 10,000 plans and ten habits, by the app's own restore. */
export async function restoreTenYears(page: Page): Promise<void> {
  // The last button of that name is taken, as an earlier one may still be in the document.
  const button = (name: string) => page.getByRole("button", { name }).last();
  for (const backup of tenYears()) {
    await page.goto("/settings-section?section=privacy-data");
    // The wait for the chooser starts together with the click, since an event that came before the
    // wait would be missed.
    const [chooser] = await Promise.all([page.waitForEvent("filechooser"), button("استيراد نسخة").click()]);
    const buffer = Buffer.from(asPlainFile(backup));
    await chooser.setFiles({ name: "a.ostrel", mimeType: "application/json", buffer });
    await button("استعد النسخة").waitFor();
    // Longer than two taps count as one.
    await page.waitForTimeout(800);
    await button("استعد النسخة").click();
    // The next round loads the page anew, which would cut off a restore that is still running.
    await page.getByText("عادت بياناتك", { exact: true }).waitFor();
  }
}

/** In three files: one may hold 25 MB. */
function tenYears() {
  const backup = { ...fullBackup(), createdAt: NOW, habits: testData(), cards: undefined };
  const today = toLocalDayKey(NOW);
  const sessions = createHistory();
  // Each session gets one flower, 1,500,000 ms or 25 minutes after its start. The start is part of
  // the flower's id, so sessions need distinct starts.
  const plants = sessions.map(({ startedAt, originalText }, index) =>
    testPlant(`${startedAt}:1`, startedAt + 1_500_000, FLOWER_SPECIES[index % 28], {
      intentionText: originalText,
    }),
  );
  // One letter for each of the 3,650 days: an "m" at 0, 17, 34 and so on, 215 in all, and an "s"
  // for the rest.
  const letters = Array.from({ length: DAYS }, (_, index) => (index % 17 === 0 ? "m" : "s")).join("");
  const habits = Array.from({ length: HABITS }, (_, index) =>
    testHabit(letters, {
      id: `h-${index}`,
      title: `عادة ${index + 1}`,
      createdDay: addDays(today, -DAYS),
      target: 3990,
      reminderEnabled: true,
    }),
  );
  return [
    { ...backup, intentions: { ...backup.intentions, paths: [], sessions }, garden: { plants } },
    { ...backup, habits: testData(...habits), planning: tenYearsOfPlans(today) },
    { ...backup, cards: tenYearsOfCards() },
  ];
}

/** Two of five cards were met before; some thirty of each deck are due today. */
function tenYearsOfCards() {
  const decks = Array.from({ length: DECKS }, (_, index) =>
    testDeck(`d-${index}`, { title: `مجموعة ${index + 1}`, sortOrder: index }),
  );
  // Card 0 is 50,000 seconds old and the last card one second, so no two share a time. The
  // remainder by ten deals them evenly, 5,000 to a deck.
  const cards = Array.from({ length: CARDS }, (_, index) =>
    testCard(`c-${index}`, `d-${index % DECKS}`, {
      front: `ما العضيّة التي تُنتج الطاقة في الخلية؟ ${index}`,
      back: "الميتوكوندريا، وفيها يحدث التنفس الخلوي.",
      createdAt: NOW - (CARDS - index) * 1000,
    }),
  );
  // The first 20,000 cards get a schedule, with due times from a day ago to 129 days ahead.
  // Remainders 0 and 1 are due by now: 153 cards each, 306 together, so about 30 in each of the
  // ten decks.
  const schedules = cards.slice(0, CARDS * 0.4).map(({ id }, index) => ({
    cardId: id,
    state: "review",
    due: NOW + ((index % 131) - 1) * DAY,
    lastReview: NOW - 20 * DAY,
    stability: 20 + (index % 50),
    difficulty: 5,
    reps: 4,
    lapses: 0,
  }));
  return { version: 1, decks, cards, schedules };
}
