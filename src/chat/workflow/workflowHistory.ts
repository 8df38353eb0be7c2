import type { CommandResult } from "@/chat/commands/commandHandler";
import type { Transcript, TranscriptItem } from "@/chat/engine/transcript";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { receiptText } from "@/chat/receipts/receiptText";
import { cutMessage } from "./cutMessage";
import { MAX_HISTORY, MAX_MESSAGE_CHARACTERS, updateWorkflow } from "./workflowRecord";

/** The newest messages that the history has cut, for as long as the app runs. */
let uncut: Transcript = [];

/** A message whose id is there already takes its place, at the end. */
export async function appendWorkflowHistory(messages: Transcript): Promise<void> {
  const isKept = ({ id }: TranscriptItem) => !messages.some((message) => message.id === id);
  const long = messages.filter(({ text }) => text.length > MAX_MESSAGE_CHARACTERS);
  uncut = [...uncut.filter(isKept), ...long].slice(-MAX_HISTORY);
  await updateWorkflow((workflow) => ({
    ...workflow,
    history: [...workflow.history.filter(isKept), ...messages]
      .slice(-MAX_HISTORY)
      .map(({ id, role, text }) => ({ id, role, text: text.slice(0, MAX_MESSAGE_CHARACTERS) })),
  }));
}

export function appendAssistantLine(id: string, text: string): Promise<void> {
  return appendWorkflowHistory([{ id, role: "assistant", text }]);
}

export function recordExecution(plan: WylaPlan, results: readonly CommandResult[]): Promise<void> {
  return appendAssistantLine(`receipt:${plan.id}`, receiptText(plan, results));
}

/** The message as it was written, or after a restart as much of it as there is. */
export function wholeMessage(message: TranscriptItem): TranscriptItem {
  if (message.text.length < MAX_MESSAGE_CHARACTERS) return message;
  return (
    uncut.find(({ id, text }) => id === message.id && text.startsWith(message.text)) ?? cutMessage(message)
  );
}
