import type { ChatState } from "@/chat/engine/chatEngine";
import type { Transcript, TranscriptItem } from "@/chat/engine/transcript";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { readableText } from "./readableText";
import { createSentImages } from "./sentImages";
import {
  PENDING,
  type PendingMessage,
  pendingMessage,
  questionBefore,
  rowOf,
  visibleRows,
} from "./threadLines";

/** A line of his that the service never hears of. */
export interface LocalRow extends TranscriptItem {
  /** The line that it follows; null above the first. */
  after: string | null;
}

export interface ThreadState {
  /** Of the conversations before this one. */
  earlier: Transcript;
  /** This conversation, with the message that is on its way. */
  lines: Transcript;
  localRows: readonly LocalRow[];
  /** An answer that is still being written, or that was written during a call. */
  written: string;
  pendingImages: readonly string[];
  isSending: boolean;
  /** The new answer that comes word by word. */
  revealId: string | null;
  /** The last line, when it is an answer that came while the chat was open, and was not spoken in a call. */
  newAnswerId: string | null;
}

type Conversation = Pick<
  ChatState,
  "transcript" | "historyFloor" | "writtenAnswer" | "links" | "panel" | "active"
>;

const NO_IMAGES: readonly string[] = [];

/** What the chat shows of the conversation. */
export function createThread(conversation: ReadonlySignal<Conversation>) {
  const images = createSentImages();
  const state = createSignal<ThreadState>({
    earlier: [],
    lines: [],
    localRows: [],
    written: "",
    pendingImages: NO_IMAGES,
    isSending: false,
    revealId: null,
    newAnswerId: null,
  });
  let sending: PendingMessage | null = null;
  /** The pending line; gone for good once its row has come. */
  let placeholder: TranscriptItem | null = null;
  let streamed = "";
  let lastQuestionKnown: ReadonlySet<string> | null = null;
  const seen = new Set<string>();
  let localCount = 0;

  function show() {
    const { transcript, historyFloor, writtenAnswer, links, panel, active } = conversation.get();
    const before = state.get();
    const row = sending && placeholder && rowOf(sending, transcript);
    if (sending && row) {
      placeholder = null;
      if (sending.images.length > 0) void images.place(row.id, sending.images);
    }
    if (writtenAnswer.trim()) streamed = writtenAnswer;

    // An answer is stored in several steps, and shows once its cards stand under it.
    const rows = visibleRows(transcript, links).filter(
      ({ id, role }) => role === "user" || (sending?.known.has(id) ?? true),
    );
    const lines = [...rows.filter(({ id }) => !historyFloor.has(id)), ...(placeholder ? [placeholder] : [])];
    const written = sending ? streamed : writtenAnswer;
    const last = lines.at(-1);
    const isNewAnswer = last?.role === "assistant" && !seen.has(last.id) && before.lines.length > 0;
    const wasStreamed = isNewAnswer && streamed !== "" && last.text.startsWith(streamed.trim());
    const revealId = isNewAnswer && !wasStreamed ? last.id : before.revealId;
    const newAnswerId = isNewAnswer ? last.id : before.newAnswerId;
    for (const { id } of rows) seen.add(id);

    changeFields(state, {
      earlier: keptIfSame(
        before.earlier,
        rows.filter(({ id }) => historyFloor.has(id)),
      ),
      lines: keptIfSame(before.lines, lines),
      written: written.trim() && !lines.some((line) => says(line, written)) ? written : "",
      pendingImages: sending && placeholder ? sending.images : NO_IMAGES,
      isSending: sending !== null,
      revealId: panel === "chat" && revealId === last?.id ? revealId : null,
      newAnswerId: panel === "chat" && !active && newAnswerId === last?.id ? newAnswerId : null,
    });
  }

  const lastLine = () => state.get().lines.findLast(({ id }) => id !== PENDING)?.id ?? null;
  show();

  return {
    state: state as ReadonlySignal<ThreadState>,
    images,
    lastLine,

    start(): () => void {
      void images.load();
      show();
      return conversation.subscribe(show);
    },

    beginSend(text: string, pictures: readonly string[]): PendingMessage {
      const message = pendingMessage(conversation.get().transcript, text, pictures);
      sending = message;
      placeholder = { id: PENDING, role: "user", text };
      streamed = "";
      lastQuestionKnown = message.known;
      show();
      return message;
    },

    endSend(): void {
      sending = null;
      placeholder = null;
      show();
    },

    /** The line of the last message that was sent, once its answer has begun. */
    answeredQuestion(): string | null {
      const { lines, written } = state.get();
      const answer = lines.find(({ id, role }) => role === "assistant" && !lastQuestionKnown?.has(id));
      return answer || written ? (questionBefore(lines, answer?.id ?? null)?.id ?? null) : null;
    },

    endReveal: () => changeFields(state, { revealId: null }),

    /** Answers the function that takes the row out again. */
    addLocalRow(text: string): () => void {
      const row: LocalRow = { id: `local:${(localCount += 1)}`, role: "assistant", text, after: lastLine() };
      changeFields(state, { localRows: [...state.get().localRows, row] });
      return () => changeFields(state, { localRows: state.get().localRows.filter((other) => other !== row) });
    },

    clearLocalRows: () => changeFields(state, { localRows: [] }),
  };
}

function says(line: TranscriptItem, text: string): boolean {
  // Lengths first: this runs for every line at every step of a long answer.
  if (line.role !== "assistant" || Math.abs(line.text.length - text.length) > text.length / 4) return false;
  return readableText(line.text).trim() === readableText(text).trim();
}

/** A row is read anew from storage at every change; one that says the same must not be drawn again. */
function keptIfSame(before: Transcript, now: Transcript): Transcript {
  const byId = new Map(before.map((row) => [row.id, row]));
  const rows = now.map((row) => (byId.get(row.id)?.text === row.text ? byId.get(row.id)! : row));
  return rows.length === before.length && rows.every((row, index) => row === before[index]) ? before : rows;
}
