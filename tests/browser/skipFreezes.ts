import type { Page } from "playwright-core";
import type { StandIn } from "../servers/standIn";

/**
 * A real call runs against real limits: a heartbeat has five seconds, and a silence of two may close it. So here
 * the page's time passes only while both the page and the stand-in's process are running. Every limit stays in
 * force; a machine that freezes does not use it up.
 */
export async function skipFreezes(page: Page, servers: StandIn): Promise<void> {
  await page.exposeFunction("pulse", (skippedMs: number) => servers.moveClock(-skippedMs));
  await page.addInitScript(() => {
    const PULSE_MS = 100;
    /** Of a longer wait for a pulse, only so much counts. */
    const LONGEST_PULSE_MS = 400;
    /** Shorter timers pace things; these give up on something. */
    const LIMIT_MS = 1000;
    const RECOVERY_MS = 3000;

    const { pulse } = globalThis as unknown as { pulse(skippedMs: number): Promise<void> };
    const realNow = Date.now;
    const [start, cancel] = [window.setTimeout.bind(window), window.clearTimeout.bind(window)];

    let pulsedAt = realNow();
    let skipped = 0;
    Date.now = () => Math.min(realNow(), pulsedAt + LONGEST_PULSE_MS) - skipped;
    void (async () => {
      for (let late = 0; ;) {
        await pulse(late);
        late = Math.max(0, realNow() - pulsedAt - LONGEST_PULSE_MS);
        skipped += late;
        pulsedAt = realNow();
        await new Promise((resolve) => start(resolve, PULSE_MS));
      }
    })().catch(() => undefined);

    const putOff = new Map<number | undefined, number>();
    function setLimit(work: (...values: unknown[]) => void, ms = 0, ...values: unknown[]) {
      if (ms < LIMIT_MS) return start(work, ms, ...values);
      const dueAt = Date.now() + ms;
      const id = start(function look() {
        if (Date.now() < dueAt) return void putOff.set(id, start(look, dueAt - Date.now()));
        putOff.delete(id);
        work(...values);
      }, ms);
      return id;
    }
    function clearLimit(id?: number) {
      cancel(putOff.get(id) ?? id);
      putOff.delete(id);
    }
    Object.assign(window, { setTimeout: setLimit, clearTimeout: clearLimit });

    // The browser has a clock of its own for a line that goes quiet. One that has only frozen comes back.
    const listen = EventTarget.prototype.addEventListener;
    RTCPeerConnection.prototype.addEventListener = function (type: string, listener: EventListener) {
      listen.call(this, type, (event) => {
        if (this.connectionState === "disconnected") setLimit(() => listener(event), RECOVERY_MS);
        else listener(event);
      });
    } as (this: RTCPeerConnection, type: string, listener: unknown) => void;
  });
}
