import { Keyboard } from "react-native";
import { warmElevenLabs } from "@/chat/call/createElevenLabsTransport";
import { prefersElevenLabs } from "@/chat/call/voiceStart";
import { setWylaPage } from "@/chat/workflow/requestContext";
import type { WylaPageRequest } from "@/companion/help/explainInChat";
import type { ChatCore } from "./chatCore";
import type { Conversation } from "./createConversation";

export type ChatPanel = ReturnType<typeof createChatPanel>;

/** Which view of the chat is open, and from where. No call outlives it. */
export function createChatPanel(core: ChatCore, conversation: Conversation, endCall: () => Promise<void>) {
  const { state, set, wyla, surface } = core;
  /** That of the last talk; undefined before the first. */
  let talkScope: string | null | undefined;
  let leavings = 0;

  async function refreshWallet() {
    if (!state.get().active) await core.refreshWallet();
  }

  function close(): void {
    const { panel, page } = state.get();
    if (panel) talkScope = surface.place.get().scope;
    page?.stop();
    setWylaPage(null);
    set({ panel: null });
    void endCall();
  }

  function showChat(): Promise<void> {
    setWylaPage(state.get().page?.page ?? null);
    set({ panel: "chat", issue: null });
    return refreshWallet();
  }

  return {
    close,
    showChat,

    request(kind: "open" | "voice", page: WylaPageRequest | null = null): void {
      const { panel, request, sending } = state.get();
      const { scope } = surface.place.get();
      // Only now, and not when the scope changes: the talk that has started a session stays in sight.
      const isNewSession = scope !== null && talkScope !== undefined && scope !== talkScope;
      if (!panel && !sending && isNewSession) conversation.beginAnew();
      set({ page, request: { kind, id: (request?.id ?? 0) + 1 }, ...(!panel && { notice: null }) });
      wyla.get().markWoken();
      if (kind === "voice") return set({ panel: "chat", issue: null });
      void showChat().then(() => prefersElevenLabs(wyla.get().wallet?.reply) && warmElevenLabs());
    },

    showWallet(needed: number | null): void {
      const { panel, walletFromChat } = state.get();
      const fromChat = panel === "chat" || (panel === "wallet" && walletFromChat);
      set({ panel: "wallet", walletFromChat: fromChat, needed, issue: null });
      void refreshWallet();
    },

    /** Gives way to a page or a question of the app's. */
    leave(): void {
      leavings += 1;
      Keyboard.dismiss();
      close();
    },

    /** An answer brings the chat back, but not over what it has given way to. */
    watchLeaving(): () => boolean {
      const before = leavings;
      return () => leavings === before;
    },
  };
}
