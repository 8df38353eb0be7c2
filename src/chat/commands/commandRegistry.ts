import type { ActionKind, WylaAction } from "@/chat/plans/wylaAction";
import type { WylaLookupRequest } from "@/chat/plans/wylaPlan";
import { commandDeadline } from "@/core/async/commandDeadline";
import { sha256Hex } from "@/core/hash";
import { asFields, type Fields } from "@/core/parse";
import type { CommandHandler } from "./commandHandler";

const MAX_CONTEXT_CHARACTERS = 12_000;

export type CommandHandlers = Partial<Record<ActionKind, CommandHandler>>;
/** A handler for every command of the groups: "habit" stands for "habit.create" and the others. */
export type HandlersOf<Group extends string> = Record<
  Extract<ActionKind, Group | `${Group}.${string}`>,
  CommandHandler
>;
/** Gets the user's words, where there are any, to choose the items that matter. */
export type ContextPart = (text?: string) => object;
/** Answers a record with a list `items`, or nothing. */
export type CommandSearch = (lookup: WylaLookupRequest) => Promise<object | null | undefined>;

// Each registration has boxes of its own, so that it takes back only what it put in.
const handlers = new Map<string, { handler: CommandHandler }>();
const parts = new Map<string, { part: ContextPart }>();
const preparations = new Set<{ prepare: () => Promise<unknown> }>();
let registeredSearch: { search: CommandSearch } | null = null;

/** A later registration of a kind or name replaces an earlier one, and outlives its removal. */
export function registerCommands(offered: CommandHandlers, name?: string, part?: ContextPart): () => void {
  const removals = Object.entries(offered).map(([kind, handler]) => put(handlers, kind, { handler }));
  if (name && part) removals.push(put(parts, name, { part }));
  return () => removals.forEach((remove) => remove());
}

function put<Box>(table: Map<string, Box>, key: string, box: Box): () => void {
  table.set(key, box);
  return () => void (table.get(key) === box && table.delete(key));
}

/** For handlers and stores that load on demand: awaited before a context is built, a plan staged or run, and an undo. */
export function registerCommandPreparation(prepare: () => Promise<unknown>): () => void {
  const box = { prepare };
  preparations.add(box);
  return () => void preparations.delete(box);
}

/** A store that can't be loaded must not keep the commands of the others from running. */
export async function prepareCommands(): Promise<void> {
  await Promise.allSettled([...preparations].map(async ({ prepare }) => commandDeadline(prepare())));
}

export function commandHandler({ kind }: { kind: string }): CommandHandler | undefined {
  return handlers.get(kind)?.handler;
}

export function registeredCommandKinds(): ActionKind[] {
  return [...handlers.keys()] as ActionKind[];
}

/** The digest of the action's target as it is now; undefined without a handler. */
export function commandRevision(action: WylaAction): string | undefined {
  const handler = commandHandler(action);
  return handler && revisionDigest(handler.revision(action.args));
}

export function revisionDigest(text: string): string {
  if (typeof text !== "string") throw new Error("invalid_revision");
  return sha256Hex(text);
}

export function commandContextPart(name: string): Fields | undefined {
  return parts.get(name)?.part() as Fields | undefined;
}

/** What the app shows and holds right now. Fails with "context_limit" when it can't be made small enough. */
export function commandContext(text?: string): Fields {
  let context: Fields = Object.fromEntries([...parts].map(([name, { part }]) => [name, part(text)]));
  const fits = () => JSON.stringify(context).length <= MAX_CONTEXT_CHARACTERS;
  if (fits()) return context;
  for (const most of [12, 8, 4, 2]) {
    context = { ...(shortened(context, most) as Fields), partial: true };
    if (fits()) return context;
  }
  throw new Error("context_limit");
}

/** A list of plain values, such as weekdays, would change its meaning if it were cut. */
function shortened(value: unknown, most: number): unknown {
  if (Array.isArray(value)) {
    const isPlain = value.every((item) => typeof item !== "object" || item === null);
    return isPlain ? value : value.slice(0, most).map((item) => shortened(item, most));
  }
  const fields = asFields(value);
  if (!fields) return value;
  return Object.fromEntries(Object.entries(fields).map(([key, item]) => [key, shortened(item, most)]));
}

export function registerCommandSearch(search: CommandSearch): () => void {
  const box = (registeredSearch = { search });
  return () => void (registeredSearch === box && (registeredSearch = null));
}

export function lookupCommands(lookups: readonly WylaLookupRequest[]) {
  const answers = lookups.map(async (lookup) => ({
    lookup,
    result: (await registeredSearch?.search(lookup)) ?? { unavailable: true },
  }));
  return commandDeadline(Promise.all(answers));
}
