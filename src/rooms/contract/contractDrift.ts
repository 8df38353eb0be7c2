import type { RoomContractError } from "./RoomContractError";

/** A word that this app does not know yet, and what was done about it. */
export interface ContractDrift {
  path: string;
  repair: "replaced" | "dropped";
  value: string;
}

let listener: ((drift: ContractDrift) => void) | null = null;

export function setContractDriftListener(next: (drift: ContractDrift) => void): void {
  listener = next;
}

export function noteDrift(
  { path }: RoomContractError,
  value: unknown,
  repair: ContractDrift["repair"],
): void {
  try {
    listener?.({ path, repair, value: typeof value === "string" ? value.slice(0, 40) : "object" });
  } catch {
    // A fault in reporting must not fail an answer that was repaired.
  }
}
