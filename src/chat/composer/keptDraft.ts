import { commandDeadline } from "@/core/async/commandDeadline";
import { asFields, asString } from "@/core/parse";
import type { ReadonlySignal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import { cutText } from "@/core/texts/cutText";

export const DRAFT_LIMIT = 4000;
export const DRAFT_SAVE_DELAY = 600;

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

const ignore = () => undefined;

export const readDraft = () => commandDeadline(record.read());
export const writeDraft = record.write;

/** Keeps what is typed and not sent over a restart, until the returned function is called. */
export function keepDraft(composer: ReadonlySignal<{ text: string }>, setText: (text: string) => void) {
  let isKept = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let unsubscribe = () => {};
  let seen = "";
  const write = () => void writeDraft(seen).catch(ignore);

  function follow() {
    const { text } = composer.get();
    if (text === seen) return;
    seen = text;
    clearTimeout(timer);
    if (text.trim()) timer = setTimeout(write, DRAFT_SAVE_DELAY);
    else write();
  }

  void readDraft()
    .catch(() => "")
    .then((draft) => {
      if (!isKept) return;
      const typed = composer.get().text;
      if (typed === "") setText(draft);
      seen = composer.get().text;
      if (typed.trim()) write();
      unsubscribe = composer.subscribe(follow);
    });

  return () => {
    isKept = false;
    clearTimeout(timer);
    unsubscribe();
  };
}
