import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal } from "@/core/state/signal";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { normalizePreviewKey, normalizeRoomCode } from "@/rooms/contract/identifiers";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { sessionWhenLabel } from "@/rooms/labels/sessionWhenLabel";
import type { NamedRoom } from "@/rooms/service/lakeMode";

export interface CodeEntryParts {
  draft: { load(): Promise<string>; save(text: string): Promise<unknown> };
  resolveRoom(code: string, signal: AbortSignal): Promise<NamedRoom>;
  activatePreview(key: string): Promise<{ until: number }>;
  discardInviteLanding(code: string): void;
  /** Its failure ends the entry like any other. */
  beforeEnter(): Promise<void>;
  onEnter(room: NamedRoom): void;
  onPreview(message: string): void;
}

/** The field for a room's code or a preview key. What is typed is kept, whatever fails. */
export function createCodeEntry(parts: CodeEntryParts, initialCode: string | null) {
  const state = createSignal({
    text: initialCode ?? "",
    isReady: false,
    isEntering: false,
    message: null as string | null,
  });
  const change = (next: Partial<ReturnType<typeof state.get>>) => changeFields(state, next);
  const begin = createLatest();
  let lookup: AbortController | null = null;

  async function enter() {
    const { text, isReady, isEntering } = state.get();
    if (!isReady || isEntering) return;
    const key = normalizePreviewKey(text);
    if (!key && !normalizeRoomCode(text)) return change({ message: texts.invalidCode });
    const isCurrent = begin();
    change({ isEntering: true, message: null });
    let word: (failure: unknown) => string = () => texts.roomsSheet.codeSaveFailed;
    try {
      await parts.draft.save(text);
      if (initialCode) parts.discardInviteLanding(initialCode);
      word = key ? () => texts.previewMode.invalid : roomFailureMessage;
      if (isCurrent()) await parts.beforeEnter();
      if (isCurrent()) await (key ? enterPreview(key, isCurrent) : enterRoom(text, isCurrent));
    } catch (failure) {
      if (isCurrent()) change({ message: word(failure) });
    }
    if (isCurrent()) change({ isEntering: false });
  }

  async function enterPreview(key: string, isCurrent: () => boolean) {
    const { until } = await parts.activatePreview(key);
    if (isCurrent()) await parts.draft.save("");
    if (isCurrent()) parts.onPreview(texts.previewMode.activated(sessionWhenLabel(until, Date.now())));
  }

  async function enterRoom(code: string, isCurrent: () => boolean) {
    lookup = new AbortController();
    const room = await parts.resolveRoom(code, lookup.signal);
    if (isCurrent()) parts.onEnter(room);
  }

  return {
    state,
    enter,
    start() {
      const isCurrent = begin();
      if (initialCode) {
        change({ isReady: true });
        void enter();
        return;
      }
      parts.draft.load().then(
        (text) => isCurrent() && change({ text, isReady: true }),
        () => isCurrent() && change({ isReady: true, message: texts.roomsSheet.codeRestoreFailed }),
      );
    },
    type(text: string) {
      if (state.get().isEntering) return;
      const isCurrent = begin();
      change({ text, message: null });
      parts.draft.save(text).catch(() => isCurrent() && change({ message: texts.roomsSheet.codeSaveFailed }));
    },
    /** Whatever is still on its way is dropped. */
    cancel() {
      begin();
      lookup?.abort();
      change({ isEntering: false });
    },
  };
}
