import { createSmartWylaStore } from "@/companion/store/smartWylaStore";
import { publishAccountWalletScope } from "@/companion/wallet/accountWalletScope";
import type { Fields } from "@/core/parse";
import { createChatSurface } from "./chatSurface";
import { createChatEngine } from "./createChatEngine";
import { service } from "./testService";

/** A running engine for each test, on the wallet's real store, the service in memory and a clock that stands still. */
export function chatForEachTest() {
  let stops: (() => void)[] = [];
  const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

  async function start() {
    const store = createSmartWylaStore(
      () => true,
      () => Date.now(),
    );
    stops = [store.start()];
    await store.wyla.get().whenReady();
    const surface = createChatSurface();
    const running = createChatEngine(store.wyla, surface);
    stops.push(running.start());
    await pass();
    return { ...running, surface, wyla: store.wyla.get, state: running.engine.state.get };
  }

  async function stop() {
    stops.forEach((end) => end());
    await pass(100);
  }

  const test = {
    /** What the next read of the wallet answers. */
    wallet: {} as Fields,
    pass,
    /** Lets the few turns pass that a command takes. */
    async done<T>(work: Promise<T>): Promise<T> {
      await pass(50);
      return work;
    },
    async restart() {
      await stop();
      Object.assign(chat, await start());
    },
  };
  const chat = test as typeof test & Awaited<ReturnType<typeof start>>;

  beforeEach(async () => {
    jest.useFakeTimers();
    service.reset();
    chat.wallet = { id: "w", balance: 40, controls: 1, protocol: "live-v1" };
    service.on("GET /wallet", () => chat.wallet);
    publishAccountWalletScope({ ready: true, owner: null });
    Object.assign(chat, await start());
  });
  afterEach(stop);
  return chat;
}
