/*
 * Derives what outside screens are told from the chat's state and levels, and keeps nothing
 * between calls. An issue always counts as resting for the aura, but as troubled only while the
 * chat has focus and its panel is open on "chat".
 */
import { wylaAuraState } from "@/companion/portrait/aura";
import type { ChatShareState } from "@/companion/store/chatShare";
import type { CallLevels, ChatState } from "./chatEngine";

/** What the screens outside the chat see of it. */
export function describeChatShare(chat: ChatState, { followUp }: CallLevels): Partial<ChatShareState> {
  const { panel, status, active, delight, microphoneOpen } = chat;
  const engaged = chat.focus && panel === "chat";
  const resting = chat.issue !== null;
  return {
    visible: panel !== null,
    active,
    engaged,
    delight,
    speaking: status === "speaking",
    thinking: status === "thinking",
    troubled: engaged && resting,
    aura: wylaAuraState({
      enabled: true,
      engaged,
      status,
      followUp,
      resting,
      introducing: false,
      microphoneOpen,
    }),
  };
}
