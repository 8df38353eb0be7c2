/*
 * Keeps count of how the dial's invitation has fared, as pure rules over one small record. Each
 * new cycle counts the invitation as passed over if it still stands, or clears the count once
 * protection is armed or working. From the record follow whether the invitation is calm and
 * whether it may glow.
 */
import { asFields, asFinite, asInteger } from "@/core/parse";
import type { DialProtectionState } from "./dialState";

export const DIAL_INVITATION_STORAGE_VERSION = 1;
/** Passed over in so many cycles, the invitation stops asking for attention. */
export const DIAL_INVITATION_CALM_AFTER = 3;
const MOST_IGNORED = 99;

/** A rule that changes nothing gives the same record back, and nothing is written. */
export interface DialInvitationRecord {
  /** It has glowed once, or was accepted. */
  glowed: boolean;
  ignoredCount: number;
  /**
   * The cycle already counted, so that noting it again changes nothing.
   */
  lastCycleKey: number | null;
  version: typeof DIAL_INVITATION_STORAGE_VERSION;
}

export function createDialInvitationRecord(): DialInvitationRecord {
  return { glowed: false, ignoredCount: 0, lastCycleKey: null, version: DIAL_INVITATION_STORAGE_VERSION };
}

/**
 * A record of another version is dropped whole, while a count that does not parse falls back to 0
 * and leaves the other fields.
 */
export function parseDialInvitationRecord(value: unknown): DialInvitationRecord {
  const stored = asFields(value);
  if (stored?.version !== DIAL_INVITATION_STORAGE_VERSION) return createDialInvitationRecord();
  return {
    glowed: stored.glowed === true,
    ignoredCount: Math.min(asInteger(stored.ignoredCount, 0) ?? 0, MOST_IGNORED),
    lastCycleKey: asFinite(stored.lastCycleKey),
    version: DIAL_INVITATION_STORAGE_VERSION,
  };
}

export function noteDialInvitationCycle(
  record: DialInvitationRecord,
  { cycleKey, state }: { cycleKey: number | null; state: DialProtectionState },
): DialInvitationRecord {
  // From a new record, the keys 1, null, 1, 2 in the invite state give a count of 2.
  if (cycleKey === null || cycleKey === record.lastCycleKey) return record;
  let { ignoredCount } = record;
  if (state === "invite") ignoredCount = Math.min(ignoredCount + 1, MOST_IGNORED);
  if (state === "armed" || state === "working") ignoredCount = 0;
  // The key is taken in every state. A cycle first seen as permission leaves the count alone and
  // is not counted later if it turns into an invitation.
  return { ...record, ignoredCount, lastCycleKey: cycleKey };
}

/**
 * Accepting also sets glowed, so the invitation does not glow again later.
 */
export function acceptDialInvitation(record: DialInvitationRecord): DialInvitationRecord {
  return record.glowed && record.ignoredCount === 0 ? record : { ...record, glowed: true, ignoredCount: 0 };
}

export function markDialInvitationGlowed(record: DialInvitationRecord): DialInvitationRecord {
  return record.glowed ? record : { ...record, glowed: true };
}

export function isDialInvitationCalm(record: DialInvitationRecord): boolean {
  return record.ignoredCount >= DIAL_INVITATION_CALM_AFTER;
}

export function shouldGlowDialInvitation(
  record: DialInvitationRecord,
  { hasFinishedFocus, state }: { hasFinishedFocus: boolean; state: DialProtectionState },
): boolean {
  return state === "invite" && hasFinishedFocus && !record.glowed && !isDialInvitationCalm(record);
}
