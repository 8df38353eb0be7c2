/*
 * Turns the receipt of a focus session that ran on the watch into a finished session record. The
 * receipt is validated as a whole first, and everything after that relies on its bounds. Whether
 * the trimmed intention is empty then decides the analysis status, the fallback category and
 * whether the session belongs to a path. Path ids are computed from the receipt alone, so handing
 * over the same receipt again gives the same id.
 */
import { sha256Hex } from "@/core/hash";
import { fallbackCategoryId } from "./categories";
import { ID_MAX_LENGTH } from "./limits";
import type { ExternalFocusReceipt, IntentionSessionRecord } from "./session";

/**
 * The anchors and the narrow character set bound the length too: at most 106 characters with the
 * prefix.
 */
const SESSION_ID = /^watch-[a-zA-Z0-9-]{1,100}$/;
const GROUP_ID = /^[a-zA-Z0-9-]{1,100}$/;
const MAX_ACTUAL_SECONDS = 86_400;
const MAX_PLANNED_SECONDS = 7200;
const MAX_INTENTION_LENGTH = 200;

/** The finished session of a receipt; throws when the receipt cannot be trusted. */
export function createExternalFocusSession(receipt: ExternalFocusReceipt): IntentionSessionRecord {
  // Nothing is repaired or clamped here; one bad field rejects the whole receipt before any field
  // is derived.
  if (!isValidReceipt(receipt)) throw new Error("Invalid external focus session");
  // Trimming comes before the emptiness checks, so an intention of blanks counts as focus without
  // a text and gets no path.
  const originalText = receipt.intention.trim();
  const seconds = Math.floor(receipt.actualSeconds);
  return {
    actualDurationSeconds: seconds,
    analysisStatus: originalText ? "deferred" : "complete",
    categoryId: fallbackCategoryId({ kind: "focus", originalText }),
    classificationSource: "none",
    classificationTaxonomyKey: null,
    classificationUpdatedAt: null,
    completedFocusRoundCount: receipt.completed && receipt.plannedSeconds > 0 ? 1 : 0,
    completedFocusSeconds: seconds,
    currentFocusRoundSeconds: 0,
    endedAt: receipt.endedAt,
    focusRoundProgressOffsetSeconds: 0,
    hasSkippedFocusRound: !receipt.completed,
    id: receipt.id,
    intentionPathId: originalText ? createWatchPathId(receipt) : null,
    kind: "focus",
    originalText,
    plannedDurationSeconds: Math.floor(receipt.plannedSeconds),
    startedAt: receipt.startedAt,
    status: receipt.completed ? "completed" : "abandoned",
  };
}

/** Sessions of one watch cycle with the same intention share a path. */
function createWatchPathId({ cycleId, intentionGroupId }: ExternalFocusReceipt): string {
  // An undefined or null group leaves the cycle id alone as the key; an empty group never gets
  // here, since validation refuses it.
  const group = intentionGroupId ? `${cycleId}-${intentionGroupId}` : cycleId;
  const id = `watch-path-${group}`;
  // Cycle and group may have 100 characters each, so the plain id can reach 11 + 201 = 212, beyond
  // the limit of 160. The hash shortens it to a fixed length and still maps equal groups to equal
  // ids.
  return id.length <= ID_MAX_LENGTH ? id : `watch-path-${sha256Hex(group)}`;
}

function isValidReceipt(receipt: ExternalFocusReceipt): boolean {
  // The seconds need no finiteness check: NaN fails every comparison and Infinity fails the upper
  // bounds. Actual time may exceed the span between start and end by two seconds at most, so a
  // span of 1500 s admits 1502.
  const { startedAt, endedAt, actualSeconds, plannedSeconds, intentionGroupId } = receipt;
  return (
    SESSION_ID.test(receipt.id) &&
    GROUP_ID.test(receipt.cycleId) &&
    receipt.intention.length <= MAX_INTENTION_LENGTH &&
    (intentionGroupId === undefined || intentionGroupId === null || GROUP_ID.test(intentionGroupId)) &&
    Number.isFinite(startedAt) &&
    startedAt > 0 &&
    Number.isFinite(endedAt) &&
    endedAt >= startedAt &&
    actualSeconds >= 0 &&
    actualSeconds <= MAX_ACTUAL_SECONDS &&
    actualSeconds <= (endedAt - startedAt) / 1000 + 2 &&
    plannedSeconds >= 0 &&
    plannedSeconds <= MAX_PLANNED_SECONDS
  );
}
