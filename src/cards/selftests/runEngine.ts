/*
 * Holds the rules of a run through a test: `startRun` fixes the order of questions and options,
 * and the later steps return a changed copy, leaving the given run untouched. `index` is a place
 * in `order`, while answers and option orders are keyed by question id. An answer is the option's
 * position on the sheet, not on the screen, so shuffling does not affect scoring. A stored run
 * should pass `runFits` before it goes on.
 */
import { groupBy } from "@/core/groupBy";
import { formatTime } from "@/core/time/formatTime";
import { findQuestion, type SelfTestSheet, type SheetQuestion } from "./selfTestSheet";
import type { SelfTestRun } from "./selfTestsRecord";

type Random = () => number;

/**
 * Fisher-Yates on a copy, from the end down. `random` must stay below 1, or `j` could point past
 * the unshuffled part.
 */
function shuffled<T>(items: readonly T[], random: Random): T[] {
  const list = [...items];
  for (let i = list.length - 1; i > 0; i -= 1) {
    const j = Math.floor(random() * (i + 1));
    [list[i], list[j]] = [list[j]!, list[i]!];
  }
  return list;
}

/** The questions of one passage stay together. */
export function questionOrder(
  questions: readonly SheetQuestion[],
  shuffle: boolean,
  random: Random,
): string[] {
  // A question without a passage forms a block under its own id. Blocks are shuffled whole, so the
  // order inside a passage stays even then.
  const blocks = [...groupBy(questions, (question) => question.passage ?? question.id).values()];
  return (shuffle ? shuffled(blocks, random) : blocks).flat().map((question) => question.id);
}

/**
 * Gives positions on the sheet: [2, 0, 1] shows the third option first. A locked question ignores
 * the shuffle.
 */
export function optionOrder(question: SheetQuestion, shuffle: boolean, random: Random): number[] {
  const indices = question.options.map((_option, index) => index);
  return shuffle && !question.lock ? shuffled(indices, random) : indices;
}

interface RunStart {
  testId: string;
  sheet: SelfTestSheet;
  shuffle: boolean;
  shuffleOptions?: boolean;
  minutes?: number;
  mode?: SelfTestRun["mode"];
  /** The questions of a run of mistakes. */
  only?: readonly string[];
  now: number;
  random?: Random;
}

export function startRun(start: RunStart): SelfTestRun {
  const { testId, sheet, shuffle, shuffleOptions = shuffle, minutes, mode = "full", only, now } = start;
  const random = start.random ?? Math.random;
  // A full run ignores `only`; another mode without it takes the whole sheet.
  const questions = sheet.questions.filter(({ id }) => mode === "full" || !only || only.includes(id));
  // Only a full run with minutes is limited: 30 minutes become 1,800,000 ms.
  return {
    testId,
    revision: sheet.revision,
    mode,
    limitMs: mode === "full" && minutes ? minutes * 60_000 : null,
    order: questionOrder(questions, shuffle, random),
    options: Object.fromEntries(
      questions.map((question) => [question.id, optionOrder(question, shuffleOptions, random)]),
    ),
    answers: {},
    flags: [],
    index: 0,
    elapsedMs: 0,
    startedAt: now,
  };
}

/** Whether a stored run can go on with this sheet. */
export function runFits(run: SelfTestRun, sheet: SelfTestSheet): boolean {
  // The second check also refuses an empty order and an index outside it.
  if (run.revision !== sheet.revision || run.order[run.index] === undefined) return false;
  return run.order.every((id) => {
    const options = findQuestion(sheet, id)?.options;
    const shown = run.options[id] ?? [];
    // Equal length and each index present together make `shown` a reordering of the options,
    // without gaps or repeats. A question that has left the sheet fails here too.
    const isWhole =
      options?.length === shown.length && options.every((_option, index) => shown.includes(index));
    // An unanswered question is tested with 0, which any whole, non-empty order contains, so it
    // passes.
    return isWhole && shown.includes(run.answers[id] ?? 0);
  });
}

export function answerRun(run: SelfTestRun, option: number): SelfTestRun {
  const id = run.order[run.index];
  return id === undefined ? run : { ...run, answers: { ...run.answers, [id]: option } };
}

export function toggleFlag(run: SelfTestRun, id = run.order[run.index]): SelfTestRun {
  if (id === undefined) return run;
  return {
    ...run,
    flags: run.flags.includes(id) ? run.flags.filter((flag) => flag !== id) : [...run.flags, id],
  };
}

export function goTo(run: SelfTestRun, index: number): SelfTestRun {
  // An index outside the order leaves the run where it is, so callers may step past either end.
  return index === run.index || run.order[index] === undefined ? run : { ...run, index };
}

export function answeredCount({ order, answers }: SelfTestRun): number {
  return order.filter((id) => answers[id] !== undefined).length;
}

export function remainingMs({ limitMs, elapsedMs }: SelfTestRun): number | null {
  return limitMs === null ? null : Math.max(0, limitMs - elapsedMs);
}

export function addTime(run: SelfTestRun, since: number | null, now: number): SelfTestRun {
  // A clock that was set back adds nothing rather than taking time away.
  if (since === null || now <= since) return run;
  // Whole, or the next read of the record would drop the run.
  const elapsedMs = Math.min(Math.round(run.elapsedMs + now - since), run.limitMs ?? Infinity);
  // Once the limit is reached the same object comes back, so callers can tell by identity that
  // nothing changed.
  return elapsedMs === run.elapsedMs ? run : { ...run, elapsedMs };
}

export function timeIsUp(run: SelfTestRun): boolean {
  // Without a limit the remainder is null, which is not 0, so time does not run out.
  return remainingMs(run) === 0;
}

/** "01:02", and from an hour on "1:30:00". */
export function clockLabel(milliseconds: number): string {
  // Rounded up, so a countdown shows zero only when nothing is left: 1 ms still counts as a
  // second.
  const seconds = Math.ceil(milliseconds / 1000);
  return seconds < 3600 ? formatTime(seconds) : `${Math.floor(seconds / 3600)}:${formatTime(seconds % 3600)}`;
}
