/*
 * Checks the card demo's geometry, its drop area and its reading lines, and that the grades'
 * places on the rail agree with the real scheduler.
 */
import { newSchedule, reviewSchedule } from "@/cards/scheduling/fsrs";
import { DAY_MS } from "@/core/time/days";
import {
  CARD_DEMO_GRADES,
  CARD_DEMO_SCHEDULER_GRADE,
  cardDemoDropHits,
  cardDemoLayout,
  cardDemoReadingStage,
} from "./cardDemoModel";

// The scale is held between 1 and 1.5, so 0.8 gives the plain sizes and 2 gives a card of 210,
// which is 140 times 1.5. The width is held between 240 and 300.
test.each([
  [390, 0.8, { width: 300, height: 238, buttonsTop: 180, laterTop: 220, restY: 98, dropTravel: -139 }],
  [390, 2, { cardHeight: 210, buttonHeight: 53, height: 336, fileHeight: 76, restY: 136, dropTravel: -193 }],
  [200, 1, { width: 240, fileWidth: 216 }],
])("the layout in %d points at font scale %d", (width, fontScale, expected) => {
  expect(cardDemoLayout(width, 20, fontScale)).toMatchObject(expected);
});

// The file's centre starts at 150, 209. The slack of 18 counts as inside: a move of -168, -51 ends
// at -18, 158, just on the edge of a card 140 high.
test.each([
  [-168, -51, true],
  [168, -227, true],
  [0, -50, false],
  [0, -228, false],
  [169, -139, false],
  [-169, -139, false],
])("a file moved by %d, %d is in the drop area: %s", (dx, dy, hits) => {
  expect(cardDemoDropHits(cardDemoLayout(390, 20, 1), dx, dy)).toBe(hits);
});

test("the second reading line shows from one half", () => {
  expect([0, 0.49, 0.5, 1].map(cardDemoReadingStage)).toEqual([0, 0, 1, 1]);
});

test("a new card comes back when the rail says: soon, tomorrow, or in some days", () => {
  const now = new Date("2026-03-02T10:00").getTime();
  const days = CARD_DEMO_GRADES.map((grade) => {
    const rating = CARD_DEMO_SCHEDULER_GRADE[grade];
    const { due } = reviewSchedule(newSchedule("c", now), rating, now, { examDate: null });
    return Math.round((due - now) / DAY_MS);
  });
  expect(days).toEqual([0, 1, 4]);
});
