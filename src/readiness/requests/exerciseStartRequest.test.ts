/*
 * Takes a request posted at 1000 at several ages: 15,000 ms still counts, 15,001 and −1 don't, and
 * asking for another exercise leaves it pending.
 */
import { requestExerciseStart, takeExerciseStartRequest } from "./exerciseStartRequest";

const request = { exercise: "quick", variant: "anxious" } as const;

test.each([
  [-1, null],
  [15_000, request],
  [15_001, null],
])("taken after %i ms it gives %j, and only once", (age, taken) => {
  requestExerciseStart(request, 1000);
  expect(takeExerciseStartRequest("visual", 1000)).toBeNull();
  expect(takeExerciseStartRequest("quick", 1000 + age)).toEqual(taken);
  expect(takeExerciseStartRequest("quick", 1000)).toBeNull();
});
