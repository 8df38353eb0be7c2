import { asFields, asString } from "@/core/parse";
import { keepTyped } from "@/core/storage/keepTyped";
import { createRecord } from "@/core/storage/record";
import type { IntentionDraft } from "./intentionDraft";

const record = createRecord<string>({
  key: "@ostrel/home/intention-v1",
  empty: () => "",
  parse: (stored) => asString(asFields(stored)?.text),
  serialize: (text) => ({ text }),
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
