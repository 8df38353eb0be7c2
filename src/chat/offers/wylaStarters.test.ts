/*
 * Checks the starters and their order by turning a setting into its moment and passing that on, so
 * both functions are tested together.
 */
import { wylaMoment, wylaStarters } from "./wylaStarters";

const ALL = { canEncourage: true, parkedCount: 1, cardsEnabled: true };
/**
 * Leaves cardsEnabled out, which has to count as switched off.
 */
const NONE = { canEncourage: false, parkedCount: 0 };
const during = (phase: string, status: string) => ({ focus: true, page: "habits", round: { phase, status } });

// The first row has four keys: in a round the quick tools don't use up the places of the others.
test.each([
  [during("focus", "paused"), ALL, "park encourage image cardsFromLesson"],
  [during("focus", "running"), NONE, "park image"],
  [during("longBreak", "running"), ALL, "thoughts nextRound"],
  [during("shortBreak", "idle"), NONE, "nextRound"],
  [during("focus", "idle"), ALL, "image cardsFromLesson"],
  [{ focus: false, page: "habits" }, ALL, "newHabit habitsProgress"],
  [{ focus: false, page: "library" }, NONE, "addIntention newHabit image"],
])("%j with %j", (setting, means, keys) => {
  expect(wylaStarters(wylaMoment(setting), means).map(({ key }) => key)).toEqual(keys.split(" "));
});
