/*
 * Runs `watchRenewals` on fake timers against a wallet that goes on naming the same renewal time,
 * and checks exactly when it calls back.
 */
import { parseWallet, type WylaWallet } from "@/companion/wallet/wylaWallet";
import { createSignal } from "@/core/state/signal";
import { DAY_MS } from "@/core/time/days";
import { describeWallet, newWallet } from "@tests/servers/wyla/wallet";
import { watchRenewals } from "./watchRenewals";

// At -5000 the delay is raised to 1000, and the passed time isn't asked for again. At 1.5 days the
// first wait is cut to one day, which doesn't count as asked, so a second call follows.
test.each([
  { renewsIn: 300_000, askedAfter: [300_100] },
  { renewsIn: -5000, askedAfter: [1000] },
  { renewsIn: 1.5 * DAY_MS, askedAfter: [DAY_MS, 1.5 * DAY_MS + 100] },
])("a budget that renews in $renewsIn ms, and goes on saying so, is not asked for ever", (given) => {
  jest.useFakeTimers();
  const start = Date.now();
  const reply = describeWallet(newWallet("budget"), start);
  const usage = { ...reply.usage, renewsAt: new Date(start + given.renewsIn).toISOString() };
  const read = () => parseWallet({ ...reply, usage }, Date.now());
  const wallet = createSignal<WylaWallet | null>(read());
  const askedAfter: number[] = [];
  const stop = watchRenewals(wallet, Date.now, () => {
    askedAfter.push(Date.now() - start);
    // Setting the wallet makes the watcher schedule again.
    wallet.set(read());
  });
  jest.advanceTimersByTime(3 * DAY_MS);
  stop();
  expect(askedAfter).toEqual(given.askedAfter);
});
