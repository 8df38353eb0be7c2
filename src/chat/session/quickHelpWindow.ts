export const FOLLOW_UP_MS = { answer: 4000, question: 8000, command: 1500 };
/** The silence that closes a call before anybody has spoken, and after. */
export const OPENING_IDLE_MS = 8000;
export const TURN_IDLE_MS = 30_000;
export const WORK_HOLD_MS = 45_000;

export type FollowUpKind = keyof typeof FOLLOW_UP_MS;

/** The moments after his answer in which a further question keeps the call open. */
export class QuickHelpWindow {
  deadline: number | null = null;
  answered = false;
  length = FOLLOW_UP_MS.answer;

  reset(): void {
    this.deadline = null;
    this.answered = false;
    this.length = FOLLOW_UP_MS.answer;
  }

  input(): void {
    this.deadline = null;
  }

  output(): void {
    this.answered = true;
    this.deadline = null;
  }

  quiet(now: number, kind: FollowUpKind = "answer"): void {
    if (!this.answered || this.deadline !== null) return;
    this.length = FOLLOW_UP_MS[kind];
    this.deadline = now + this.length;
  }

  hold(now: number): void {
    if (this.deadline !== null) this.deadline = now + this.length;
  }

  remaining(now: number): number | null {
    return this.deadline === null ? null : Math.max(0, this.deadline - now);
  }
}

export function followUpKind(reply: string, hasActionRun: boolean): FollowUpKind {
  if (/[?؟][\s"'»”)]*$/.test(reply.trim())) return "question";
  return hasActionRun ? "command" : "answer";
}
