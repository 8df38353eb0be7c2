import { nextRecallPause, planRecallPauses, RECALL_LATE_TOLERANCE_MS } from "./recallPauses";
import type { RecallPacing } from "./recallSettings";

export interface RecallRound {
  /** The same for the whole round, also after a restart of the app. */
  seed: number;
  /** Null in an open focus. */
  durationSeconds: number | null;
  pacing: RecallPacing;
  getElapsedSeconds(): number;
}

/** Answers once the pause has begun or was refused. */
type RequestPause = (isStillWanted: () => boolean) => Promise<unknown>;

/** Keeps one timer for the next pause of the running round. It only reads the focus timer. */
export function createRecallScheduler(request: RequestPause) {
  /** No pause up to here is chosen again in that round. */
  let passed = { seed: Number.NaN, seconds: 0 };

  /** Answers the function that withdraws the timer. */
  return function arm({ seed, durationSeconds, pacing, getElapsedSeconds }: RecallRound): () => void {
    if (passed.seed !== seed) passed = { seed, seconds: 0 };
    const plan = planRecallPauses(durationSeconds, pacing, seed);
    let isCurrent = true;
    let timer: ReturnType<typeof setTimeout> | undefined;

    function armNext() {
      const position = Math.max(getElapsedSeconds(), passed.seconds);
      const pause = nextRecallPause(plan, position);
      if (!isCurrent || pause === null) return;
      const delay = (pause - position) * 1000;
      timer = setTimeout(fire, delay, pause, Date.now() + delay);
    }

    function fire(pause: number, dueAt: number) {
      const lateMs = () => Math.max(0, Date.now() - dueAt);
      const isWanted = () => isCurrent && lateMs() <= RECALL_LATE_TOLERANCE_MS;
      passed = { seed, seconds: Math.max(getElapsedSeconds(), pause + lateMs() / 1000) };
      if (isWanted()) request(isWanted).then(armNext, armNext);
      else armNext();
    }

    armNext();
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  };
}
