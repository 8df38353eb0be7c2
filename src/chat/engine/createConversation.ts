import { setWylaDialogueFloor } from "@/chat/workflow/requestContext";
import { appendWorkflowHistory, wholeMessage } from "@/chat/workflow/workflowHistory";
import {
  MAX_HISTORY,
  readWorkflow,
  subscribeWorkflow,
  updateWorkflow,
  type Workflow,
} from "@/chat/workflow/workflowRecord";
import { readSummary, saveSummary } from "@/companion/client/localRecords";
import { UnreadableRecordError } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import type { ChatCore } from "./chatCore";
import {
  appendTranscript,
  MAX_ROWS,
  mergeTranscripts,
  type Transcript,
  type TranscriptItem,
} from "./transcript";

export type Conversation = ReturnType<typeof createConversation>;

/** The rows of the talk: the stored history, and after it those of a call until they are stored too. */
export function createConversation(core: ChatCore) {
  const { state, set } = core;
  let history: Transcript = [];
  /** Null outside a call. */
  let callRows: Transcript | null = null;
  let guide: TranscriptItem | null = null;

  function publish() {
    const spoken = callRows ?? [];
    const stored = history.filter(({ id }) => !spoken.some((row) => row.id === id));
    const shown = state.get().transcript;
    // A row that has not changed stays the same object, and is not drawn again.
    const rows = withoutEchoes([...stored, ...spoken])
      .slice(-MAX_ROWS)
      .map((row) => shown.find(({ id, text }) => id === row.id && text === row.text) ?? row);
    if (rows.length !== shown.length || rows.some((row, index) => row !== shown[index]))
      set({ transcript: rows });
  }

  function follow(workflow: Workflow) {
    const known = new Set([...history, ...(callRows ?? [])].map(({ id }) => id));
    history = workflow.history.map(wholeMessage);
    // A receipt that is written during a call stands after the words that asked for it.
    callRows &&= mergeTranscripts(
      callRows,
      history.filter(({ id }) => !known.has(id)),
    );
    publish();
    core.noteStoredRequest(workflow.request !== null);
  }

  function setFloor(ids: readonly string[]) {
    setWylaDialogueFloor(ids);
    set({ historyFloor: new Set(ids), writtenAnswer: "" });
  }

  return {
    /** The present conversation, without the earlier talk. */
    rows: (): Transcript => state.get().transcript.filter(({ id }) => !state.get().historyFloor.has(id)),

    /** For a request. `sent` takes the guide back, unless another has come meanwhile. */
    dialogue() {
      const own = guide;
      const rows = [...state.get().transcript, ...(own ? [own] : [])];
      return { rows, sent: () => void (guide === own && (guide = null)) };
    },

    setGuide(text: string | null): void {
      guide = text ? { id: `guide:${core.now()}`, role: "assistant", text } : null;
    },

    beginCall(): void {
      callRows ??= [];
    },
    mergeCallRows(rows: Transcript): void {
      callRows &&= mergeTranscripts(callRows, rows);
      publish();
    },
    addCallRow(row: TranscriptItem): void {
      callRows &&= appendTranscript(callRows, row);
      publish();
    },
    /** Rows that could not be stored stay in sight. */
    async keepCall(): Promise<void> {
      if (callRows?.length) await appendWorkflowHistory(callRows.slice(-MAX_HISTORY));
      callRows = null;
      publish();
    },

    beginAnew(): void {
      guide = null;
      const historyFloor = [...history, ...(callRows ?? [])].map(({ id }) => id);
      setFloor(historyFloor);
      set({ notice: null });
      updateWorkflow((workflow) => ({ ...workflow, task: "", historyFloor })).catch(() => undefined);
    },

    /** Keeps these rows as the card for revision, in place of the last one. */
    async save(rows = state.get().transcript): Promise<void> {
      // These hold a quiz's answers, and are for him alone.
      const summary = rows.filter(({ id }) => !/^quiz(-result)?:/.test(id));
      await saveSummary(summary);
      set({ summary, notice: appStrings.smartWyla.saved });
    },

    async clearSummary(): Promise<void> {
      await saveSummary([]);
      set({ summary: [] });
    },

    /** The earlier ones go too. A request without its answer stays: it is paid for, and can still be fetched. */
    async clear(): Promise<void> {
      await updateWorkflow((workflow) => ({ ...workflow, history: [], historyFloor: [], task: "" }));
      guide = null;
      callRows = null;
      setFloor([]);
      publish();
    },

    start(): () => void {
      setWylaDialogueFloor([]);
      // The read is queued with the writes, and so never tells of an older record than they did.
      readWorkflow().then(
        (workflow) => {
          if (state.get().historyFloor.size === 0) setFloor(workflow.historyFloor ?? []);
          follow(workflow);
        },
        () => undefined,
      );
      readSummary().then(
        (summary) => set({ summary }),
        // Of a damaged one the chat's notice tells.
        (error) => error instanceof UnreadableRecordError || set({ issue: "save" }),
      );
      return subscribeWorkflow(follow);
    },
  };
}

/** A plan that ran in a call is stored twice: as its receipt, and as his line. */
function withoutEchoes(rows: Transcript): Transcript {
  const spoken = new Set(rows.map(({ id, text }) => `${id} ${text}`));
  const isEcho = ({ id, text }: TranscriptItem) =>
    id.startsWith("receipt:") && spoken.has(`${id.replace("receipt:", "voice:")} ${text}`);
  return rows.filter((row) => !isEcho(row));
}
