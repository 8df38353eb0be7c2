/*
 * Joins saved and parked thoughts into one sorted list whose entries remember their source.
 */
import type { ParkedThought } from "./parkedThoughts";
import type { VaultThought } from "./thoughtVaultRecord";

/** A saved or a parked thought in their one list. */
export type ThoughtVaultEntry = { key: string } & (
  | ({ source: "vault" } & VaultThought)
  | ({ source: "parked"; savedAt: number } & ParkedThought)
);

/** Earliest first. */
export function mergeThoughts(saved: readonly VaultThought[], parked: readonly ParkedThought[]) {
  // The prefix keeps keys distinct when a saved and a parked thought share an id.
  const entries: ThoughtVaultEntry[] = [
    ...saved.map((thought) => ({ ...thought, key: `vault:${thought.id}`, source: "vault" as const })),
    ...parked.map((thought) => ({
      ...thought,
      key: `parked:${thought.id}`,
      source: "parked" as const,
      savedAt: thought.createdAt,
    })),
  ];
  // Equal times are settled by key, so "parked:b" comes before "vault:a" whatever the input order.
  return entries.sort((one, other) => one.savedAt - other.savedAt || (one.key < other.key ? -1 : 1));
}
