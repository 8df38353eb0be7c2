import { recordFailureForReport } from "@/chat/failures/flushFailureReports";
import { saveWylaFailure } from "@/chat/failures/lastFailure";
import { type FailureStage, wylaFailure, type WylaIssue } from "@/chat/failures/wylaFailure";
import { WylaError } from "@/companion/client/wylaError";
import type { SmartWyla } from "@/companion/store/smartWyla";
import type { WylaWallet } from "@/companion/wallet/wylaWallet";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { CallLevels, ChatState } from "./chatEngine";
import type { ChatSurface } from "./chatSurface";

export const SILENT: CallLevels = { inputLevel: 0, outputLevel: null, followUp: null, followUpShare: null };

const CLOSED_CHAT: ChatState = {
  panel: null,
  walletFromChat: false,
  needed: null,
  request: null,
  page: null,
  memoryVisible: false,
  recoverable: false,
  busy: false,
  sending: false,
  issue: null,
  notice: null,
  delight: 0,
  supportsCommands: false,
  transcript: [],
  historyFloor: new Set(),
  summary: [],
  writtenAnswer: "",
  choices: [],
  links: [],
  quizzes: [],
  quizProgress: new Map(),
  parked: [],
  call: null,
  status: "idle",
  active: false,
  muted: false,
  microphoneOpen: false,
  focus: false,
  focusCompanion: null,
};

/** A task says how far it has come, for the record of its failure. */
export interface Task {
  stage: FailureStage;
}

/** The wallet's store tells of its failed reads itself: this one is on record already. */
class WalletUnread extends Error {}

export type ChatCore = ReturnType<typeof createChatCore>;

/** What the engine's stores share: the state, the clock, the wallet, and one way to run a task and to fail. */
export function createChatCore(wyla: ReadonlySignal<SmartWyla>, surface: ChatSurface, now: () => number) {
  const state = createSignal(CLOSED_CHAT);
  const set = (change: Partial<ChatState>) => changeFields(state, change);
  let tasks = 0;
  let hasRequest = false;
  let walletIssue: WylaIssue = "unknown";
  const showWork = () => set({ busy: tasks > 0, recoverable: hasRequest && tasks === 0 });

  function record(error: unknown, stage: FailureStage): WylaIssue {
    const failure = wylaFailure(error, stage, wyla.get().balance, now());
    saveWylaFailure(failure).catch(() => undefined);
    void recordFailureForReport(failure);
    if (error instanceof WylaError && error.details.refusal) wyla.get().noteRefusal(error.details.refusal);
    return failure.issue;
  }

  async function whileBusy<T>(work: () => Promise<T>): Promise<T> {
    tasks += 1;
    showWork();
    try {
      return await work();
    } finally {
      tasks -= 1;
      showWork();
    }
  }

  function attempt(
    stage: FailureStage,
    work: (task: Task) => Promise<unknown>,
    tell: (issue: WylaIssue) => void,
  ) {
    const task = { stage };
    return whileBusy(async () => {
      try {
        await work(task);
        return true;
      } catch (error) {
        tell(error instanceof WalletUnread ? walletIssue : record(error, task.stage));
        return false;
      }
    });
  }

  /** The wallet that is held, unless it is older than that. */
  async function readWallet(maxAgeMs: number): Promise<WylaWallet> {
    const held = wyla.get().wallet;
    if (held && Math.abs(now() - held.fetchedAt) < maxAgeMs) return held;
    const read = (await wyla.get().refreshWallet()) && wyla.get().wallet;
    if (!read) throw new WalletUnread();
    return read;
  }

  return {
    state,
    levels: createSignal(SILENT),
    wyla,
    surface,
    now,
    set,
    record,
    whileBusy,
    readWallet,
    show: (error: unknown, stage: FailureStage) => set({ issue: record(error, stage) }),
    delight: () => set({ delight: state.get().delight + 1 }),

    /** An exchange with the service: its failure becomes the chat's issue. */
    run(stage: FailureStage, work: (task: Task) => Promise<unknown>): Promise<boolean> {
      set({ issue: null, notice: null });
      return attempt(stage, work, (issue) => set({ issue }));
    },

    /** A step on the device: its failure is one line in the thread, and does not trouble him. */
    runLocal(stage: FailureStage, work: () => Promise<unknown>): Promise<boolean> {
      set({ notice: null });
      const { smartWyla } = appStrings;
      return attempt(stage, work, () =>
        set({ notice: stage === "storage" ? smartWyla.issues.save : smartWyla.control.failed }),
      );
    },

    refreshWallet: () =>
      attempt(
        "wallet",
        () => readWallet(0),
        (issue) => set({ issue }),
      ),

    noteStoredRequest(isStored: boolean): void {
      hasRequest = isStored;
      showWork();
    },

    start: () => wyla.get().onWalletFailure((error, stage) => (walletIssue = record(error, stage))),
  };
}
