/*
 * Turns timed pieces of text into a capped list of chat rows. `append` drops unusable or repeated
 * events, then either lengthens the open row of that role or starts a new one. The open turn is
 * kept for each role separately, so a user's sentence can go on after the other side has cut in.
 */
import { MAX_ROW_CHARACTERS, MAX_ROWS, type Transcript, type TranscriptItem } from "@/chat/engine/transcript";
import { asFinite, asString, type Fields } from "@/core/parse";

/** A longer pause begins a new row. */
const JOIN_MS = 1800;
const REMEMBERED_EVENTS = 512;

/** Puts the pieces of a call's transcript together, a row for each turn of a speaker. */
export class LiveTranscript {
  private rows: Transcript = [];
  private sequence = 0;
  private readonly turns = new Map<TranscriptItem["role"], { id: string; end: number }>();
  private readonly seen = new Set<string>();

  constructor(private readonly session: string) {}

  append(event: Fields): Transcript {
    const delta = asString(event.delta);
    const start = asFinite(event.start_ms);
    const end = asFinite(event.end_ms);
    // The repeat check stands last because it also records the id: an event without text or times
    // is not remembered.
    if (!delta || start === null || end === null || this.isRepeat(asString(event.event_id))) return this.rows;
    if (start < 0 || end < start) return this.rows;

    const role = event.type === "session.input_transcript.delta" ? "user" : "assistant";
    const turn = this.turns.get(role);
    // After a turn that ended at 500, a piece that starts at 2299 still joins (1799 ms), but one
    // at 2300 does not. The row is looked up because `MAX_ROWS` may have cut it off meanwhile.
    if (turn && start - turn.end < JOIN_MS && this.rows.some(({ id }) => id === turn.id)) {
      turn.end = Math.max(turn.end, end);
      return (this.rows = this.rows.map((row) =>
        row.id === turn.id ? { ...row, text: (row.text + delta).slice(-MAX_ROW_CHARACTERS) } : row,
      ));
    }
    this.sequence += 1;
    const row: TranscriptItem = { id: `live:${this.session}:${role}:${this.sequence}`, role, text: delta };
    this.turns.set(role, { id: row.id, end });
    return (this.rows = [...this.rows, row].slice(-MAX_ROWS));
  }

  private isRepeat(eventId: string | null): boolean {
    if (!eventId) return false;
    if (this.seen.has(eventId)) return true;
    this.seen.add(eventId);
    // A Set keeps the order of insertion, so its first value is the oldest id.
    if (this.seen.size > REMEMBERED_EVENTS) this.seen.delete(this.seen.values().next().value!);
    return false;
  }
}
