/*
 * Reads what the rooms service says about members, requests to enter and moderation entries, and
 * gives typed values back. Every parser is put together from the small readers, so a bad field
 * throws with its path. Members and requests go through a dropping list, where one unknown word in
 * a strict field costs only that item; the log is a plain list.
 */
import { pid } from "./checks";
import { customName, parseAura } from "./profile";
import {
  boolean,
  count,
  droppingList,
  fieldsOf,
  flag,
  known,
  list,
  maybe,
  nullable,
  oneOf,
  record,
  rooted,
  shownText,
  text,
} from "./readers";
import { ROOM_OUTCOMES, TASK_PRESETS, type TaskPreset } from "./vocabulary";

export type MemberTask = { text: string } | { preset: TaskPreset };

/**
 * Only an absent preset leads to the text. A null one fails, since it is not a string.
 */
function parseTask(value: unknown, path: string): MemberTask | null {
  const task = fieldsOf(value, path);
  if (task.preset === undefined) return { text: shownText(120)(task.text, `${path}.text`) };
  const preset = known(TASK_PRESETS, null)(task.preset, `${path}.preset`);
  // An unknown preset is already reported and null here, so the member stays, without a task.
  return preset && { preset };
}

export type RoomMember = ReturnType<typeof parseMember>;
export const parseMember = record({
  aura: parseAura,
  away: flag,
  customName,
  minutes: count,
  outcome: maybe(known(ROOM_OUTCOMES, null)),
  pid,
  role: maybe(known(["owner", "moderator"], null)),
  self: boolean,
  // Anything but a whole number counts as 0, such as 2.5 or an absent field; -1 is whole and still
  // fails in `count`.
  sessions: (value, path) => (Number.isInteger(value) ? count(value, path) : 0),
  state: oneOf(["present", "left"]),
  task: maybe(parseTask),
});

export const parseMembers = rooted(
  "members",
  record({ members: droppingList(100, parseMember), nextOffset: nullable(count), total: count }),
);

export type AccessRequest = ReturnType<typeof readRequest>;
export type AccessRequests = AccessRequest[];
const readRequest = record({ at: count, aura: parseAura, customName, kind: oneOf(["join", "appeal"]), pid });

export function parseRequests(value: unknown): AccessRequests {
  return record({ requests: droppingList(100, readRequest) })(value, "requests").requests;
}

export type ModerationEntry = ReturnType<typeof readEntry>;
export type ModerationLog = ModerationEntry[];
const readEntry = record({ action: text(40), actor: text(40), at: count, target: maybe(text(40)) });

export function parseModerationLog(value: unknown): ModerationLog {
  return record({ entries: list(200, readEntry) })(value, "modlog").entries;
}
