/*
 * Gathers what the companion is told with a request and turns it into JSON of limited length. The
 * page and the dialogue floor are module state, set from outside and read at each call; the rest
 * comes from the registry, the journal, the parked thoughts and the workflow. Several parts are
 * cut to their newest items at once, and serializeRequestContext shortens the lists further when
 * the whole is still too long.
 */
import { commandContext, prepareCommands } from "@/chat/commands/commandRegistry";
import { createdHabitId, createdIntentionId } from "@/chat/commands/createdIds";
import { type CommandJournalEntry, readCommandData } from "@/chat/commands/journal";
import { canUndo } from "@/chat/commands/undoCommand";
import type { Transcript, TranscriptItem } from "@/chat/engine/transcript";
import { asArray, asFields, type Fields } from "@/core/parse";
import { readParkedThoughts } from "@/readiness/vault/parkedThoughts";
import { MAX_CONTEXT_CHARACTERS, readWorkflow } from "./workflowRecord";

const DIALOGUE_CHARACTERS = 500;

/** The bulk of the "app" part: first to be shortened, and left out beside the results of a lookup. */
export const APP_LISTS = ["planning", "habits", "vault", "content", "stations"];

let page: string | null = null;
let dialogueFloor: ReadonlySet<string> = new Set();

export function setWylaPage(name: string | null): void {
  page = name;
}

/** These messages belong to an earlier conversation, and are not sent again. */
export function setWylaDialogueFloor(ids: Iterable<string>): void {
  dialogueFloor = new Set(ids);
}

/** All that the companion is told with a request. Without a dialogue it takes the stored history. */
export async function wylaRequestContext(text?: string, dialogue: Transcript = []): Promise<string> {
  await prepareCommands();
  const journal = await readCommandData();
  const parked = await readParkedThoughts();
  const workflow = await readWorkflow();
  const notes = Object.entries(journal.memory).slice(-10);
  // An expired task goes as an empty text. The floor is applied before the last eight lines are
  // taken, so excluded messages use up no place.
  return serializeRequestContext({
    ...commandContext(text),
    ...(page && { page }),
    memory: Object.fromEntries(notes.map(([key, note]) => [key, note.slice(0, 200)])),
    parked: parked.slice(-4),
    lastSession: journal.lastSession,
    task: workflow.expiresAt > Date.now() ? workflow.task : "",
    pending: journal.pending,
    receipts: journal.entries.slice(-6).map(receiptOf),
    dialogue: (dialogue.length > 0 ? dialogue : workflow.history)
      .filter(({ id }) => !dialogueFloor.has(id))
      .slice(-8)
      .map(shortMessage),
  });
}

function receiptOf(entry: CommandJournalEntry) {
  const { id, action, state, result } = entry;
  return { id, action, state, result, canUndo: canUndo(entry), targetId: targetIdOf(entry) };
}

function targetIdOf({ id, action }: CommandJournalEntry): string | undefined {
  // The id of something created is worked out from the entry's own id, not read from the
  // arguments.
  if (action?.kind === "planning.create") return createdIntentionId(id);
  return action?.kind === "habit.create" ? createdHabitId(id) : (action?.args.id ?? undefined);
}

function shortMessage({ id, role, text }: TranscriptItem) {
  const isLong = text.length > DIALOGUE_CHARACTERS;
  return { id, role, text: text.slice(0, DIALOGUE_CHARACTERS), ...(isLong && { truncated: true }) };
}

/** Fails with "context_limit" when it is too long even with one item in each list. */
export function serializeRequestContext(whole: object): string {
  let text = JSON.stringify(whole);
  if (text.length <= MAX_CONTEXT_CHARACTERS) return text;
  // Works on a copy, so the cuts below do not reach the caller's lists.
  const context: Fields = JSON.parse(text);
  const app = asFields(context.app);
  const results = (asArray(context.lookupResults) ?? []).map((answer) => asFields(answer)?.result);
  // These are references into `context`, so splicing them shortens what is serialised.
  const ranked = [
    ...APP_LISTS.map((name) => app?.[name]),
    ...results.map((result) => asFields(result)?.items),
  ];
  // Set before measuring, so the flag's own length counts.
  context.partial = true;
  for (const most of [8, 4, 2, 1]) {
    for (const list of ranked) if (Array.isArray(list)) list.splice(most);
    // Here the newest stand last: at 8, thirty lines lose the first 22, while a list of three
    // gives a negative count and loses nothing.
    for (const list of [context.dialogue, context.receipts])
      if (Array.isArray(list)) list.splice(0, list.length - most);
    text = JSON.stringify(context);
    if (text.length <= MAX_CONTEXT_CHARACTERS) return text;
  }
  throw new Error("context_limit");
}
