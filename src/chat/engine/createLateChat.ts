/*
 * Stands in for the chat until its engine has been imported: wishes to open it or to ask something
 * wait for load() and then reach the running chat. Closing, interrupting and signing in act only
 * on a chat that already runs, so they never cause a load. What the screens set on the surface is
 * kept from the start, and the engine is handed that same surface. Wallet and share are merged
 * into one signal, which is drawn anew when either changes.
 */
import { type ChatShare, NO_CHAT } from "@/companion/store/chatShare";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { createShared } from "@/core/async/shared";
import { captureError } from "@/core/errors/captureError";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { ChatEngine } from "./chatEngine";
import { createChatSurface } from "./chatSurface";
import type { RunningChat } from "./createChatEngine";

/** Fills the chat's share of the companion. The engine's code comes after the first screen, or at the first wish. */
export function createLateChat(wallet: ReadonlySignal<SmartWyla>) {
  const surface = createChatSurface();
  const engine = createSignal<ChatEngine | null>(null);
  let running: RunningChat | null = null;
  let stops: (() => void)[] = [];
  let isKept = true;

  const load = createShared(async (): Promise<void> => {
    try {
      const [{ createChatEngine }] = await Promise.all([
        import("./createChatEngine"),
        wallet.get().whenReady(),
      ]);
      // Asked again after the wait: another load may have made the engine, or the holder may have
      // let go meanwhile.
      if (running || !isKept || !wallet.get().ready) return;
      const chat = (running = createChatEngine(wallet, surface));
      const show = () => changeFields(share, chat.describeShare());
      // Both subscriptions come before start(), so changes made while starting are shown too.
      stops.push(chat.engine.state.subscribe(show), chat.engine.levels.subscribe(show), chat.start());
      engine.set(chat.engine);
    } catch (error) {
      captureError(error, { operation: "wyla.chat.load", safeMessage: "Could not load the chat's code" });
    }
  });

  function withChat(act: (chat: RunningChat) => void): void {
    // A load that failed or was refused leaves nothing running, and the wish is dropped.
    if (running) act(running);
    else void load().then(() => running && act(running));
  }

  const share = createSignal<ChatShare>({
    ...NO_CHAT,
    aura: "dormant",
    open: () => withChat((chat) => chat.request("open")),
    request: (kind) => withChat((chat) => chat.request(kind)),
    openPage: (page) => withChat((chat) => chat.request("open", page)),
    configure: (needed) => withChat((chat) => chat.engine.onConfigure(needed)),
    showMemory: () => withChat((chat) => chat.engine.onMemory()),
    close: () => running?.leave(),
    interrupt: () => running?.engine.onInterrupt(),
    setFocusSurface(focus, resume) {
      changeFields(surface.place, { focus, resume });
      changeFields(share, { focusTouch: focus });
    },
    setFocusCompanion: (focusCompanion) => changeFields(surface.place, { focusCompanion }),
    setConversationScope: (scope) => changeFields(surface.place, { scope }),
    publishRound: surface.round.set,
  });

  // The chat would cover the account's page.
  const signIn: Pick<SmartWyla, "signInForWyla" | "signInToContinue"> = {
    signInForWyla() {
      running?.leave();
      wallet.get().signInForWyla();
    },
    signInToContinue(resume) {
      running?.leave();
      wallet.get().signInToContinue(resume);
    },
  };
  // Later spreads win, so the two sign-in methods here replace the wallet's own.
  const describe = (): SmartWyla => ({ ...wallet.get(), ...share.get(), ...signIn });
  const wyla = createSignal(describe());
  const show = () => wyla.set(describe());
  share.subscribe(show);

  function keep(): () => void {
    isKept = true;
    // This replaces the list that load() adds to, so keep() has to come before load().
    stops = [wallet.subscribe(show)];
    show();
    return () => {
      isKept = false;
      stops.forEach((stop) => stop());
      running = null;
      engine.set(null);
    };
  }
  return { wyla, engine, load, keep };
}
