import { commandDeadline } from "@/core/async/commandDeadline";
import { asFields, asString } from "@/core/parse";
import type { ReadonlySignal } from "@/core/state/signal";
import { keepTyped } from "@/core/storage/keepTyped";
import { createRecord } from "@/core/storage/record";
import { cutText } from "@/core/texts/cutText";

export const DRAFT_LIMIT = 4000;

const record = createRecord<string>({
  key: "@ostrel/smart-wyla/draft/v1",
  empty: () => "",
  parse(stored) {
    const text = asString(asFields(stored)?.text);
    return text?.trim() && text.length <= DRAFT_LIMIT ? text : null;
  },
  serialize: (text) => ({ text: cutText(text, DRAFT_LIMIT) }),
  isEmpty: (text) => text.trim() === "",
});

export const readDraft = () => commandDeadline(record.read());
export const writeDraft = record.write;

/** For a message that was answered after all, also while no chat is there to empty its composer. */
export async function forgetDraft(message: string): Promise<void> {
  await record.update((text) => (text.trim() === message.trim() ? "" : text));
}

/** Keeps the composer's text over a restart, until the returned function is called. */
export function keepDraft(composer: ReadonlySignal<{ text: string }>, setText: (text: string) => void) {
  return keepTyped({
    record: { read: readDraft, write: writeDraft },
    get: () => composer.get().text,
    subscribe: composer.subscribe,
    isBlank: (text) => text.trim() === "",
    restore: setText,
  });
}
