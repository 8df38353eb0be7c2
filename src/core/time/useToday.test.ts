/*
 * Runs `useToday` against a clock that the test moves by hand.
 */
import { renderHook } from "@testing-library/react-native";
import { stopClock } from "@tests/clock";
import { useToday } from "./useToday";

test("the day changes at midnight, also after the clock was set", async () => {
  const clock = stopClock("2026-03-02T23:00");
  const { result } = renderHook(useToday);
  async function passMinutes(minutes: number) {
    await clock.advance(minutes * 60_000);
    return result.current;
  }
  // Set back to 22:30, midnight is 90 minutes away: 89 end at 23:59.
  clock.setTime("2026-03-02T22:30");
  expect(await passMinutes(89)).toBe("2026-03-02");
  expect(await passMinutes(1)).toBe("2026-03-03");
  // The hook notices the jump at its next check, at most a minute later.
  clock.setTime("2026-03-04T10:00");
  expect(await passMinutes(1)).toBe("2026-03-04");
});
