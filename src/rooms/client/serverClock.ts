import { asFields, asFinite } from "@/core/parse";
import type { Clock } from "./clock";

const FRESH_MS = 120_000;

export type ServerClock = ReturnType<typeof createServerClock>;

/** The server's time, estimated from its answers. */
export function createServerClock(clock: Clock) {
  let sample: { serverTime: number; arrivedAt: number; sentAt: number } | null = null;
  let offsetMs = 0;

  return {
    now: () => (sample ? sample.serverTime + Math.max(0, clock.monotonic() - sample.arrivedAt) : clock.now()),
    isFresh: () => sample !== null && clock.monotonic() - sample.arrivedAt < FRESH_MS,
    offsetMs: () => offsetMs,

    /** Called as a request leaves; what it gives back takes the answer. */
    timeRequest(): (answer: unknown) => void {
      const sentAt = clock.monotonic();
      const sentAtDeviceTime = clock.now();
      return (answer) => {
        const serverNow = asFinite(asFields(answer)?.serverNow);
        // An answer that was overtaken would move the clock back.
        if (serverNow === null || (sample && sentAt < sample.sentAt)) return;
        const arrivedAt = clock.monotonic();
        sample = { serverTime: serverNow + (arrivedAt - sentAt) / 2, arrivedAt, sentAt };
        const receivedAt = clock.now();
        // As if the answer had taken half of the round trip.
        offsetMs = serverNow + Math.max(0, receivedAt - sentAtDeviceTime) / 2 - receivedAt;
      };
    },
  };
}
