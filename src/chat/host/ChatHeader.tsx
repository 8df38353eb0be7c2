/*
 * Draws the head of the chat: portrait state, status line, points badge, menu and close button. It
 * gathers these from the engine, the sheet and the companion's store and passes them to
 * `WylaChatHeader`. The portrait normally follows `headStateOf`, but a fresh delight overrides it
 * for a short time.
 */
import { useTheme } from "react-native-paper";
import { WylaCreditBadge } from "@/chat/cards/WylaCreditBadge";
import { chatTones } from "@/chat/look/chatTones";
import { WylaChatHeader } from "@/chat/look/WylaChatHeader";
import type { WylaHeadState } from "@/chat/look/WylaHead";
import { useAfterChange } from "@/companion/portrait/motions";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useChat, useChatRule } from "./ChatContext";
import { ChatMenu } from "./ChatMenu";
import type { ChatParts } from "./chatParts";
import { pointsLeft } from "./chatRules";
import { useStatusLine } from "./useStatusLine";

/**
 * How long the glad face stays after `delight` changes, in milliseconds: 1.8 seconds.
 */
export const GLAD_MS = 1800;

export function ChatHeader() {
  const theme = useTheme();
  const { engine, sheet } = useChat();
  const line = useStatusLine();
  const doing = useChatRule(headStateOf);
  const delight = useSignal(engine.state, (chat) => chat.delight);
  const isGlad = useAfterChange(delight, GLAD_MS);
  // While consent is being asked the menu is left out, so none of its actions can be reached from
  // the header.
  const isAskingConsent = useSignal(sheet, (state) => state.consentRequest !== null);
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  // Null means that there is no balance to show, and the badge is left out; a balance of 0 is
  // still shown.
  const balance = useSmartWyla(pointsLeft);
  const points = useSmartWyla((wyla) => wyla.points);
  return (
    <WylaChatHeader
      background={chatTones(theme).sheet}
      closeLabel={isInCall ? appStrings.smartWyla.endTalk : undefined}
      credit={
        balance === null ? undefined : (
          <WylaCreditBadge
            balance={balance}
            compact
            disabled={isBusy || isInCall}
            onPress={() => engine.onConfigure()}
            points={points}
          />
        )
      }
      menu={isAskingConsent ? undefined : <ChatMenu />}
      onClose={engine.onClose}
      state={isGlad ? "glad" : doing}
      status={line?.text ?? null}
      statusLive={line?.live}
    />
  );
}

/**
 * The order decides when several things hold at once. Speaking wins over all else; in a call,
 * whatever is neither speaking nor listening shows as thinking. Outside a call, a reply under way
 * is thinking until the first text is written, then writing. A working flow counts only when no
 * reply is under way.
 */
function headStateOf({ engine, thread, flow }: ChatParts): WylaHeadState {
  const { status, active } = engine.state.get();
  const { isSending, written } = thread.state.get();
  if (status === "speaking") return "speaking";
  if (active) return status === "listening" ? "listening" : "thinking";
  if (isSending || status === "thinking") return written ? "writing" : "thinking";
  return flow.state.get().working ? "writing" : "idle";
}
