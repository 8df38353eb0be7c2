import { sha256Hex } from "@/core/hash";

export function revisionToken(value: unknown): string {
  return sha256Hex(JSON.stringify(value));
}

// What a command creates is named after its journal entry, so that a later request can speak of it.

export function createdHabitId(entryId: string): string {
  return `h-wyla-${revisionToken(entryId).slice(0, 40)}`;
}

export function createdIntentionId(entryId: string): string {
  return `imported-wyla-${entryId}`;
}
