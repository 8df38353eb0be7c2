/*
 * Reads what the device remembers of an invitation and decides whether a room is to be offered.
 * Parsing is lenient: a broken part becomes null or false and leaves the others standing.
 * `decideInviteLanding` then weighs the record against a code found in this run.
 */
import { asFields, asInteger, asOneOf, asString } from "@/core/parse";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";

export const PENDING_INVITE_TTL_MS = 7 * 86_400_000;

export type InviteSource = "referrer" | "code";

export interface InviteRecord {
  codePromptDone: boolean;
  /** The invitation whose room has opened. */
  landed: { at: number; code: string; firstSessionReported: boolean } | null;
  /** One that waits to be offered. */
  pending: { capturedAt: number; code: string; source: InviteSource } | null;
  referrerChecked: boolean;
}

export type InviteDecision = { kind: "none" } | { kind: "room"; code: string; source: InviteSource };

/**
 * Shared by whoever needs an empty record, hence frozen; a change has to make a copy.
 */
export const EMPTY_INVITE_RECORD: InviteRecord = Object.freeze({
  codePromptDone: false,
  landed: null,
  pending: null,
  referrerChecked: false,
});

const asRoomCode = (value: unknown) => normalizeRoomCode(asString(value) ?? "");

/**
 * All three fields or nothing. The time is compared with null, so that 0 is not taken for a
 * missing one.
 */
function parsePending(value: unknown): InviteRecord["pending"] {
  const fields = asFields(value) ?? {};
  const capturedAt = asInteger(fields.capturedAt, 0);
  const code = asRoomCode(fields.code);
  const source = asOneOf<InviteSource>(fields.source, ["referrer", "code"]);
  return capturedAt !== null && code && source ? { capturedAt, code, source } : null;
}

function parseLanded(value: unknown): InviteRecord["landed"] {
  const fields = asFields(value) ?? {};
  const at = asInteger(fields.at, 0);
  const code = asRoomCode(fields.code);
  return at !== null && code
    ? { at, code, firstSessionReported: fields.firstSessionReported === true }
    : null;
}

export function parseInviteRecord(value: unknown): InviteRecord {
  const fields = asFields(value) ?? {};
  return {
    codePromptDone: fields.codePromptDone === true,
    landed: parseLanded(fields.landed),
    pending: parsePending(fields.pending),
    referrerChecked: fields.referrerChecked === true,
  };
}

/** `referrerCode` is the one that this very run has found; only Android has any. */
export function decideInviteLanding(
  { landed, pending }: InviteRecord,
  referrerCode: string | null,
  now: number,
): InviteDecision {
  // Once a room has opened through an invitation, neither a pending one nor a new referrer code is
  // offered.
  if (landed) return { kind: "none" };
  // A pending invitation goes before the referrer's. At exactly seven days, 604,800,000 ms, it
  // still counts; one millisecond later the referrer code has its turn.
  if (pending && now - pending.capturedAt <= PENDING_INVITE_TTL_MS) {
    return { kind: "room", code: pending.code, source: pending.source };
  }
  return referrerCode ? { kind: "room", code: referrerCode, source: "referrer" } : { kind: "none" };
}
