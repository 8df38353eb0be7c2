import type { WylaAction } from "@/chat/plans/wylaAction";

export type CommandArgs = WylaAction["args"];

export const COMMAND_STATUSES = ["done", "failed", "stale", "unavailable"] as const;

export interface CommandResult {
  status: (typeof COMMAND_STATUSES)[number];
  /** A short code, which the receipt puts into words. */
  detail?: string;
}

export interface CommandRun {
  /** False once the command's time is up or the app has left the front. Ask before a step that must not come late. */
  isCurrent(): boolean;
}

/** What the owner of some data offers for one kind of action. */
export interface CommandHandler {
  /**
   * Describes all that the command depends on; equal texts mean that nothing has changed. A guard is
   * taken from `id`, `occurrenceDate` and a setting's `key` alone; further arguments may only narrow
   * it to a piece of what the guard covers.
   */
  revision(args: CommandArgs): string;
  /** `id` is that of the journal's entry. Refuses by throwing a `CommandRefusal`. */
  run(args: CommandArgs, id: string, context: CommandRun): CommandResult | Promise<CommandResult>;
  /** Asked before the run: the action that would bring the present state back. */
  inverse?(args: CommandArgs, id: string): WylaAction | null | undefined;
  /** Asked at staging: the target's real id, or a result that refuses the whole plan. */
  resolveTarget?(args: CommandArgs): { id: string } | { result: CommandResult } | null | undefined;
  /** Asked of every action before the first one runs; a result refuses the plan. */
  preflight?(args: CommandArgs, index: number): CommandResult | null | undefined;
  targetTitle?(id: string, args: CommandArgs): string | null | undefined;
  /** Which days of a repeated target are meant, in the user's words. */
  targetDays?(args: CommandArgs): string | null | undefined;
}

export class CommandRefusal extends Error {
  override readonly name = "CommandRefusal";

  constructor(readonly detail: string) {
    super(detail);
  }
}

export function refusalResult({ detail }: CommandRefusal): CommandResult {
  return { status: "unavailable", detail };
}

export const STALE: CommandResult = { status: "stale" };
export const UNAVAILABLE: CommandResult = { status: "unavailable" };
/** Nobody can tell whether it happened. */
export const UNCERTAIN: CommandResult = { status: "failed", detail: "uncertain" };
export const NOT_EXECUTED: CommandResult = { status: "unavailable", detail: "not_executed" };
