/*
 * Drives the server clock by hand, with wall time and monotonic time moved separately.
 */
import { deviceClock } from "./clock";
import { createServerClock } from "./serverClock";

test("the server's time runs on from its newest answer, whatever the device's clock does", () => {
  let elapsed = 0;
  let deviceAhead = 0;
  const clock = createServerClock({
    ...deviceClock,
    now: () => 1000 + elapsed + deviceAhead,
    monotonic: () => elapsed,
  });
  expect(clock.now()).toBe(1000);

  const takeOlder = clock.timeRequest();
  elapsed = 100;
  const takeNewer = clock.timeRequest();
  elapsed = 300;
  takeNewer({ serverNow: 50_000 });
  // Sent at 0, before the sample's 100, so it is ignored.
  takeOlder({ serverNow: 40_000 });
  // 50,000 plus half of the 200 ms round trip.
  expect(clock.now()).toBe(50_100);

  elapsed += 120_000;
  deviceAhead = 3_600_000;
  // Only the 120,000 monotonic milliseconds count, not the hour's jump.
  expect(clock.now()).toBe(170_100);
});
