/*
 * Pins both limits of missedEndMinutes: 0.99 minutes floor to 0 and give null, 720.5 floor to 720.
 */
import { missedEndMinutes } from "./missedEnd";

test("an end is worth a word from a minute to half a day after it", () => {
  const minutes = [-1, 0.99, 1, 720.5, 721].map((passed) => missedEndMinutes(0, passed * 60_000));
  expect(minutes).toEqual([null, null, 1, 720, null]);
});
