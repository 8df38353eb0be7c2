/*
 * Checks that the first taker gets the work already begun, and that a failed beginning doesn't
 * stop a later try.
 */
import { createHeadStart } from "./headStart";

/** What the start began fails; a later try works. */
function startTooEarly() {
  const begin = jest
    .fn<Promise<string>, []>()
    .mockRejectedValueOnce(new Error("busy"))
    .mockResolvedValue("open");
  const database = createHeadStart(begin);
  database.start();
  return { begin, database };
}

test("What the start began is taken over once, and a failure is no reason to fail again", async () => {
  const { begin, database } = startTooEarly();
  await expect(database.take()).rejects.toThrow("busy");
  await expect(database.take()).resolves.toBe("open");
  // One beginning came from start and one from the second take; the first take began nothing.
  expect(begin).toHaveBeenCalledTimes(2);
});

test("A failure from before anybody needed it is told to nobody", async () => {
  const { database } = startTooEarly();
  // Gives the rejection time to be caught and forgotten before take asks.
  await new Promise(setImmediate);
  await expect(database.take()).resolves.toBe("open");
});
