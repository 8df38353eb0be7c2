/*
 * Carries one self test from loading to its report and publishes each stage through a status
 * signal. load fetches the record and the sheet, then open chooses between an old report, a paused
 * run and a new one. While a run is on, taps go through change and seconds through countTime, both
 * building on the shared live run, which is also written to the store so it can be resumed. finish
 * empties live, stores the outcome and shows it. The screen calls start first, begin for a timed
 * run, and runClock while the test is visible.
 */
import { keepMembers } from "@/cards/content/members";
import { ownEntry } from "@/cards/content/ownEntry";
import { PackRequestError } from "@/cards/packs/sendPackRequest";
import { createLatest } from "@/core/async/latest";
import { createSignal } from "@/core/state/signal";
import { loadSelfTestContent } from "./loadSelfTestContent";
import { addTime, answerRun, goTo, remainingMs, runFits, startRun, timeIsUp, toggleFlag } from "./runEngine";
import {
  attemptOf,
  attemptOutcome,
  recordAttempt,
  retakenSameDay,
  runOutcome,
  type ScoredRun,
} from "./runOutcome";
import type { SelfTestSummary } from "./selfTestFormat";
import { findQuestion, type SelfTestSheet, sheetFromContent, sheetFromQuick } from "./selfTestSheet";
import {
  EMPTY_SELF_TESTS,
  type SelfTestResult,
  type SelfTestRun,
  type SelfTestsRecord,
} from "./selfTestsRecord";
import { changeSelfTests, currentSelfTests } from "./selfTestsStore";

const TICK_MS = 1000;
/**
 * With one tick a second, the time used is saved every 15 seconds, so a sudden end of the app
 * loses little of it.
 */
const TICKS_PER_SAVE = 15;

/**
 * "review" shows the last result, and acts like "full" when there is none.
 */
export type SelfTestMode = "full" | "mistakes" | "review";
type RunFailure = "region" | "missing" | "connection" | "server";

export interface SelfTestReport extends ScoredRun {
  sheet: SelfTestSheet;
  /** An earlier result to compare with. */
  previous: SelfTestResult | null;
  sameDay: boolean;
  timeUp: boolean;
}

export type SelfTestRunStatus =
  | { kind: "loading" }
  | { kind: "failed"; reason: RunFailure }
  /** A timed run that waits for the user to begin; it is not stored yet. */
  | { kind: "intro"; sheet: SelfTestSheet; run: SelfTestRun }
  | { kind: "running"; sheet: SelfTestSheet; run: SelfTestRun }
  | ({ kind: "done" } & SelfTestReport);

interface RunRequest {
  mode: SelfTestMode;
  /**
   * The question ids to repeat; without them a "mistakes" run uses the wrong answers of the last
   * result.
   */
  only?: readonly string[];
  /**
   * False for a full retake, which passes over a stored run.
   */
  resumes: boolean;
}

export type SelfTestRunner = ReturnType<typeof createSelfTestRun>;

/** One test on its screen. A quick test has no summary. */
export function createSelfTestRun(testId: string, summary: SelfTestSummary | null, mode: SelfTestMode) {
  const status = createSignal<SelfTestRunStatus>({ kind: "loading" });
  /** Apart from the status, so that a tick draws the clock alone. */
  const remaining = createSignal<number | null>(null);
  // Each call makes the checks handed out earlier answer false, so a slow load or hand-in cannot
  // overwrite a newer status.
  const newLoad = createLatest();
  let request: RunRequest = { mode, resumes: true };
  /** The newest run, so that a tick and a tap build on each other; null once it is handed in. */
  let live: { sheet: SelfTestSheet; run: SelfTestRun } | null = null;
  // When time was last counted; null while the clock is stopped.
  let lastTick: number | null = null;

  async function load(next: RunRequest): Promise<void> {
    const isCurrent = newLoad();
    request = next;
    // Cleared before the first wait, so a tap or tick during loading changes nothing.
    live = null;
    status.set({ kind: "loading" });
    try {
      const record = await currentSelfTests();
      const stored = ownEntry(record.active, testId);
      const sheet = await loadSheet(record, stored);
      if (isCurrent()) open(sheet, stored, ownEntry(record.results, testId));
    } catch (error) {
      // A busy refusal and any error that is not a pack request's are both told as a server
      // failure.
      const reason = error instanceof PackRequestError && error.reason !== "busy" ? error.reason : "server";
      if (isCurrent()) status.set({ kind: "failed", reason });
    }
  }

  async function loadSheet(record: SelfTestsRecord, stored: SelfTestRun | undefined): Promise<SelfTestSheet> {
    const quick = ownEntry(record.quick, testId);
    // A quick test carries its questions in the record, so it needs neither summary nor download.
    if (quick) return sheetFromQuick(testId, quick.questions);
    if (!summary) throw new PackRequestError("missing");
    const showsResult = request.mode === "review" && ownEntry(record.results, testId);
    // A paused run must open with the revision it was begun on, or its order and answers may not
    // match the questions. A review of a result is not pinned, yet the paused revision is still
    // named in keep.
    const pinned = showsResult ? undefined : stored?.revision;
    return sheetFromContent(
      await loadSelfTestContent({ summary, pinned, keep: stored ? [stored.revision] : [] }),
    );
  }

  function open(
    sheet: SelfTestSheet,
    stored: SelfTestRun | undefined,
    result: SelfTestResult | undefined,
  ): void {
    if (request.mode === "review" && result) {
      // Equal times mean there was a single attempt, so there is nothing to compare with.
      const previous = result.first.at === result.last.at ? null : result;
      const report = {
        ...attemptOutcome(result.last, sheet),
        sheet,
        previous,
        sameDay: false,
        timeUp: false,
      };
      return status.set({ kind: "done", ...report });
    }
    const wanted = request.mode === "mistakes" ? "mistakes" : "full";
    const missed = wanted === "mistakes" ? (request.only ?? result?.last.wrong ?? []) : [];
    // Ids that the sheet does not have are dropped. If none remain, the new run below is a full
    // one.
    const only = missed.filter((id) => findQuestion(sheet, id));
    // Whatever a link asks for, the answers of a paused test stay.
    const isWanted = request.only
      ? stored?.mode === wanted && hasMembers(stored.order, only)
      : stored?.mode === wanted || stored?.mode === "full";
    // The run must also fit the loaded sheet; otherwise a new one is started and takes its place
    // in the store.
    if (request.resumes && stored && isWanted && runFits(stored, sheet)) return show(sheet, stored);

    // Without a summary the questions keep their order while their options are shuffled.
    const run = startRun({
      testId,
      sheet,
      shuffle: summary?.shuffle ?? false,
      shuffleOptions: summary?.shuffle ?? true,
      minutes: summary?.minutes,
      mode: only.length > 0 ? "mistakes" : "full",
      only,
      now: Date.now(),
    });
    // live stays null here, so answers have no effect until begin is called.
    if (run.limitMs !== null) return status.set({ kind: "intro", sheet, run });
    show(sheet, run);
    store(run);
  }

  function show(sheet: SelfTestSheet, run: SelfTestRun): void {
    live = { sheet, run };
    remaining.set(remainingMs(run));
    status.set({ kind: "running", sheet, run });
  }

  /** A write that fails does not stop the run on the screen. */
  function store(run: SelfTestRun): void {
    changeSelfTests((record) => ({ ...record, active: { ...record.active, [testId]: run } })).catch(
      () => undefined,
    );
  }

  function change(step: (run: SelfTestRun) => SelfTestRun): void {
    if (!live) return;
    const run = step(live.run);
    // A step that changes nothing returns the same object, which saves a redraw and a write.
    if (run === live.run) return;
    show(live.sheet, run);
    store(run);
  }

  function countTime(saves: boolean): void {
    if (!live) return;
    const now = Date.now();
    // Only live is updated, not the status, so the run in the status lags behind in time used.
    // Later steps must start from live, or counted seconds would be lost.
    live.run = addTime(live.run, lastTick, now);
    lastTick = now;
    remaining.set(remainingMs(live.run));
    if (timeIsUp(live.run)) void finish();
    else if (saves) store(live.run);
  }

  async function finish(): Promise<void> {
    if (!live) return;
    const { sheet, run } = live;
    // Emptied before any wait, so a second call, such as a tap just as time runs out, returns at
    // once and the attempt is recorded once.
    live = null;
    const isCurrent = newLoad();
    const isFull = run.mode === "full";
    const outcome = runOutcome(run, sheet);
    const attempt = attemptOf(outcome, Date.now(), run);
    // Asked for before the change below is queued, so that it gives the result from before this
    // attempt.
    const before = currentSelfTests().catch(() => EMPTY_SELF_TESTS);
    // The paused run goes away in either mode, but a run over mistakes leaves the results
    // untouched.
    const storing = changeSelfTests(({ active, results, ...rest }) => ({
      ...rest,
      active: keepMembers(active, (id) => id !== testId),
      results: isFull ? { ...results, [testId]: recordAttempt(results[testId], attempt) } : results,
    })).catch(() => undefined);
    const previous = (isFull && (await before).results[testId]) || null;
    // A score that shows is there tomorrow too.
    await storing;
    // If a restart came while storing, the attempt stays recorded but its report is not shown.
    if (!isCurrent()) return;
    const { order, answers } = run;
    const sameDay = retakenSameDay(previous, run.startedAt);
    status.set({ kind: "done", sheet, outcome, order, answers, previous, sameDay, timeUp: timeIsUp(run) });
  }

  return {
    status,
    remaining,
    finish,

    /** Until the returned function is called. */
    start(): () => void {
      void load(request);
      // Calling it makes the load under way stale, so its result no longer reaches the status.
      return () => void newLoad();
    },
    /** After a failed load: a paused run is resumed, as it would have been. */
    retry: () => void load(request),
    /** A retake begins afresh. The same mistakes go on where they were left. */
    restart: (next: "full" | "mistakes", only?: readonly string[]) =>
      void load({ mode: next, only, resumes: next === "mistakes" }),

    begin(): void {
      const shown = status.get();
      if (shown.kind !== "intro") return;
      // The start is moved to now, so time spent on the intro is not part of the run.
      const run = { ...shown.run, startedAt: Date.now() };
      show(shown.sheet, run);
      store(run);
    },
    /** A drill shows the right answer at once, so its first pick is final. */
    answer: (option: number) =>
      change((run) => {
        const isFinal = run.limitMs === null && run.answers[run.order[run.index]!] !== undefined;
        return isFinal ? run : answerRun(run, option);
      }),
    flag: () => change(toggleFlag),
    go: (position: number) => change((run) => goTo(run, position)),

    /** Counts time until the returned function is called: only what the user saw. */
    runClock(): () => void {
      let ticks = 0;
      // Starting from now leaves out the time since the clock last stopped.
      lastTick = Date.now();
      const timer = setInterval(() => countTime((ticks += 1) % TICKS_PER_SAVE === 0), TICK_MS);
      return () => {
        clearInterval(timer);
        // Adds the part of a second since the last tick and saves it. After 20.5 seconds the ticks
        // have counted 20, and this adds the last half. It must run before lastTick is cleared.
        countTime(true);
        lastTick = null;
      };
    },
  };
}

/**
 * Compares regardless of order: q-3, q-2, q-1 matches a run over q-1, q-2, q-3, while q-1, q-2
 * fails on length.
 */
function hasMembers(order: readonly string[], ids: readonly string[]): boolean {
  return order.length === ids.length && ids.every((id) => order.includes(id));
}
