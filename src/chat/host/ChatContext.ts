import { createContext, use, useSyncExternalStore } from "react";
import type { Chat } from "./createChat";

export const ChatContext = createContext<Chat | null>(null);

export function useChat(): Chat {
  const chat = use(ChatContext);
  if (!chat) throw new Error("useChat must be used inside the chat's sheet");
  return chat;
}

/**
 * For a rule that reads several of the chat's stores. It is asked at every keystroke, so it must be
 * cheap, and answer a primitive or a stored value.
 */
export function useChatRule<T>(rule: (chat: Chat) => T): T {
  const chat = useChat();
  const subscribe = (listener: () => void) => {
    const { engine, wyla, composer, sheet, thread, flow } = chat;
    const signals = [engine.state, engine.round, wyla, composer, sheet, thread.state, flow.state];
    const stops = signals.map((signal) => signal.subscribe(listener));
    return () => stops.forEach((stop) => stop());
  };
  return useSyncExternalStore(subscribe, () => rule(chat));
}
