/*
 * Sends one typed message through a running call and adds it, with any reply, to the conversation.
 * The call is marked as busy while the request runs; the state and the rows change only once the
 * answer is there, so a failed request leaves no row behind.
 */
import type { ChatCore } from "@/chat/engine/chatCore";
import type { Conversation } from "@/chat/engine/createConversation";
import { WylaError } from "@/companion/client/wylaError";
import { randomId } from "@/core/hash";
import { askSession, type Call } from "./call";

interface Message {
  text: string;
  image?: string;
  /** The answer is wanted in writing. */
  written: boolean;
}

/** A service without commands takes typed words only within a call. */
export async function sendInCall(
  core: ChatCore,
  conversation: Conversation,
  call: Call | null,
  message: Message,
) {
  if (!call?.session) throw new WylaError("connection");
  call.window.input();
  call.hasTurn = true;
  call.transport?.resumeOutput();
  call.status = call.isCompanionSpeaking ? "speaking" : "thinking";
  call.plansAtWork += 1;
  // `finally` lowers the counter after a failure too; otherwise the call would count a plan at
  // work for good.
  const session = await askSession(call, "message", { requestId: randomId(), ...message }).finally(() => {
    call.plansAtWork -= 1;
    call.status = call.isCompanionSpeaking ? "speaking" : "listening";
  });
  // The call may have ended during the wait, and its late answer must not bring it back into the
  // state.
  if (call.isOver.get()) return;
  const now = core.now();
  core.set({ call: session });
  if (message.written) {
    // `quiet` does nothing until `answered` is set, so this order starts the 4000 ms follow-up
    // time.
    call.window.answered = true;
    call.window.quiet(now);
  }
  conversation.addCallRow({ id: `text:${now}`, role: "user", text: message.text });
  if (session.text) conversation.addCallRow({ id: `answer:${now}`, role: "assistant", text: session.text });
}
