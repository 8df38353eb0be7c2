/*
 * Decides what the composer's single text field shows and where its edits go. An active cards task
 * with a typed source takes the field over, and text then flows through flow; otherwise it belongs
 * to the composer signal.
 */
import { isLocked, isTypedSource } from "@/chat/cards/cardsTask";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import type { ChatParts } from "@/chat/host/chatParts";
import { appStrings } from "@/core/texts/appStrings";
import { DRAFT_LIMIT } from "./keptDraft";

const texts = appStrings.smartWyla;
const inputHints: Partial<Record<string, string>> = texts.tools.inputHints;
const THOUGHT_LIMIT = 500;

/** The source of the cards whose material the field holds; null while it holds a message. */
export function typedSourceOf({ flow }: ChatParts): "text" | "youtube" | null {
  const { active, task } = flow.state.get();
  return active && isTypedSource(task?.source) ? task.source : null;
}

/** The one field writes a message, a thought to keep, or the material of cards. */
export function useComposerField() {
  const { flow, type } = useChat();
  const source = useChatRule(typedSourceOf);
  // Must follow the same source as onChangeText below, or typing would change one text while the
  // field shows the other.
  const value = useChatRule(({ composer }) =>
    source ? (flow.state.get().task?.text ?? "") : composer.get().text,
  );
  // Only card material can be locked; a message or thought stays editable.
  const editable = useChatRule(() => !source || !isLocked(flow.state.get()));
  const isThought = useChatRule(({ composer }) => composer.get().parking);
  const hint = useChatRule(messageHint);
  if (!source) {
    const maxLength = isThought ? THOUGHT_LIMIT : DRAFT_LIMIT;
    return { value, editable, onChangeText: type, maxLength, placeholder: hint, label: hint };
  }
  const { placeholders, sourceNames } = texts.tools;
  const words = { placeholder: placeholders[source], label: sourceNames[source] };
  // Card material gets no length limit from the field, unlike drafts and thoughts.
  return { value, editable, onChangeText: flow.edit, maxLength: undefined, ...words };
}

function messageHint({ composer }: ChatParts): string {
  const { parking, pictures, taskKey } = composer.get();
  if (parking) return texts.parkPlaceholder;
  // Parking has already won above; pictures then outrank the task's hint, and a task without one
  // gets the general text.
  return pictures.length > 0 ? texts.imageDraftHint : (inputHints[taskKey ?? ""] ?? texts.input);
}
