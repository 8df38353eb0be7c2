/*
 * Parses the stored focus session, so that only a complete and plausible one is taken up after a
 * restart. A fault in a required field gives null for the whole, as half a session could not be
 * continued.
 */
import { asFields, asFinite, asInteger, asOneOf, asString } from "@/core/parse";
import { ROOM_CODE, SESSION_ID } from "@/rooms/contract/identifiers";
import {
  PRESENCE_MODES,
  PRESENCE_STATES,
  type PresenceMode,
  type PresenceState,
} from "@/rooms/contract/vocabulary";

/** The session that is running, kept so that a restart goes on with it. */
export interface StoredPresence {
  cycleKey: number;
  focusSince: number | null;
  focusedMs: number;
  mode: PresenceMode;
  room: string | null;
  sessionId: string;
  state: PresenceState;
  version: 1;
}

export function parseStoredPresence(value: unknown): StoredPresence | null {
  const fields = asFields(value);
  if (fields?.version !== 1) return null;
  const sessionId = asString(fields.sessionId) ?? "";
  const mode = asOneOf(fields.mode, PRESENCE_MODES);
  const state = asOneOf(fields.state, PRESENCE_STATES);
  const cycleKey = asInteger(fields.cycleKey);
  // A missing or unreadable time becomes -1, which the check below refuses, while a true 0 passes.
  const focusedMs = asFinite(fields.focusedMs) ?? -1;
  // Outside room mode a stored room is ignored; in room mode a valid code is required.
  const room = mode === "room" ? (asString(fields.room) ?? "") : null;
  if (!SESSION_ID.test(sessionId) || !mode || !state || cycleKey === null || focusedMs < 0) return null;
  if (room !== null && !ROOM_CODE.test(room)) return null;
  return {
    cycleKey,
    focusSince: asInteger(fields.focusSince),
    focusedMs,
    mode,
    room,
    sessionId,
    state,
    version: 1,
  };
}
