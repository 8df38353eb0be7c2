/*
 * Sends requests in order through one shared clock: refused at 5.99 hours, granted at 6.
 */
import { claimBoosterOffer } from "./claimBoosterOffer";

test("a refused request does not put off the next offer", () => {
  const afterHours = (hours: number) => claimBoosterOffer(Date.UTC(2026, 2, 2) + hours * 3_600_000);
  expect([0, 5.99, 6, 7].map(afterHours)).toEqual([true, false, true, false]);
});
