/*
 * Checks how result cards are merged: the place and content of a small group, and the shortened
 * title of a large one.
 */
import { groupResultCards, type ResultCard } from "./groupResultCards";

const check = (title: string, rest?: Partial<ResultCard>): ResultCard => ({
  to: "habits",
  action: "habit.checkin",
  title,
  when: "اليوم",
  ...rest,
});

test("cards of a kind become one where the first stood, with all that can be undone", () => {
  const goal = check("هدف", { to: "stats", action: "goal.set" });
  const cards = [
    check("أ", { entries: ["p:0"], date: "2026-03-02" }),
    goal,
    check("ب", { entries: ["p:2"], date: "2026-03-01" }),
  ];
  // The group takes the earlier date although its card came second, and a lone card passes through
  // unchanged.
  expect(groupResultCards(cards)).toEqual([
    {
      ...check("أ، ب", { when: "", count: 2, entries: ["p:0", "p:2"], date: "2026-03-01" }),
      items: [
        { title: "أ", when: "اليوم", date: "2026-03-02" },
        { title: "ب", when: "اليوم", date: "2026-03-01" },
      ],
    },
    goal,
  ]);
});

test("a large group names three and lists none", () => {
  // Six titles are three named and three counted; six cards are also one more than GROUP_ITEMS, so
  // there are no items.
  expect(groupResultCards([..."أبجدهو"].map((title) => check(title)))).toEqual([
    check("أ، ب، ج، و3 غيرها", { when: "", count: 6 }),
  ]);
});
