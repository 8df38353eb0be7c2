import { asFields, asFinite, asString } from "@/core/parse";
import { keepTyped } from "@/core/storage/keepTyped";
import { createRecord } from "@/core/storage/record";
import type { IntentionDraft } from "./intentionDraft";

/** A page may have stood open for long. But after a night, also a short one, the field is free for what is offered there. */
const KEPT_MS = 4 * 60 * 60_000;

const record = createRecord<string>({
  key: "@ostrel/home/intention-v1",
  empty: () => "",
  parse(stored) {
    const fields = asFields(stored);
    const isRecent = Date.now() - (asFinite(fields?.at) ?? 0) < KEPT_MS;
    return isRecent ? asString(fields?.text) : null;
  },
  serialize: (text) => ({ text, at: Date.now() }),
  isEmpty: (text) => text.trim() === "",
});

/** Keeps what stands in the field for the next session over a restart, until the returned function is called. */
export function keepIntention(draft: IntentionDraft, hasSession: () => boolean) {
  return keepTyped({
    record,
    get() {
      const { text, isEdited } = draft.state.get();
      // A session keeps its intention itself.
      return isEdited && !hasSession() ? text : "";
    },
    subscribe: draft.state.subscribe,
    isBlank: (text) => text.trim() === "",
    restore(text) {
      if (draft.state.get().text === "") draft.write(text);
    },
  });
}
