import { asFields, asFinite } from "@/core/parse";
import type { Clock } from "./clock";

export type ServerClock = ReturnType<typeof createServerClock>;

/** The server's time, estimated from its answers. */
export function createServerClock(clock: Clock) {
  let sample: { serverTime: number; arrivedAt: number; sentAt: number } | null = null;

  return {
    now: () => (sample ? sample.serverTime + Math.max(0, clock.monotonic() - sample.arrivedAt) : clock.now()),

    /** Called as a request leaves; what it gives back takes the answer. */
    timeRequest(): (answer: unknown) => void {
      const sentAt = clock.monotonic();
      return (answer) => {
        const serverNow = asFinite(asFields(answer)?.serverNow);
        // An answer that was overtaken would move the clock back.
        if (serverNow === null || (sample && sentAt < sample.sentAt)) return;
        const arrivedAt = clock.monotonic();
        // As if the answer had taken half of the round trip.
        sample = { serverTime: serverNow + (arrivedAt - sentAt) / 2, arrivedAt, sentAt };
      };
    },
  };
}
