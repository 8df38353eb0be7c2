/*
 * Chooses the name shown for an aura, a trimmed custom name before the generated one, and tells
 * equal names in a list apart. It can also draw a new alias, changing only the adjective and
 * symbol so that the light stays the same.
 */
import { generatedAuraName } from "@/rooms/contract/generatedAuraName";
import type { RoomAura } from "@/rooms/contract/profile";
import { AURA_ADJECTIVE_COUNT, AURA_SYMBOLS } from "./auraTables";

const MODULUS = 2_147_483_647;

export function displayAuraName(aura: RoomAura, customName?: string | null): string {
  return customName?.trim() || generatedAuraName(aura);
}

/** The names of a list; the second of two alike gets a "2". */
export function distinctNames(people: readonly { aura: RoomAura; customName: string | null }[]): string[] {
  const seen = new Map<string, number>();
  return people.map(({ aura, customName }) => {
    const name = displayAuraName(aura, customName);
    const count = (seen.get(name) ?? 0) + 1;
    seen.set(name, count);
    return count > 1 ? `${name} ${count}` : name;
  });
}

/** Another alias with the same light. */
export function anotherAuraName(aura: RoomAura, seed: number): RoomAura {
  // Zero would stay zero in every draw, so it becomes 1, as does NaN.
  let state = Math.floor(Math.abs(seed)) % MODULUS || 1;
  const draw = () => (state = (state * 48_271) % MODULUS);
  for (let tries = 0; tries < 16; tries += 1) {
    const candidate = {
      ...aura,
      adjective: draw() % AURA_ADJECTIVE_COUNT,
      symbol: draw() % AURA_SYMBOLS.length,
    };
    // Compares the names themselves, not the numbers; after 16 failed draws the next symbol is
    // taken.
    if (generatedAuraName(candidate) !== generatedAuraName(aura)) return candidate;
  }
  return { ...aura, symbol: (aura.symbol + 1) % AURA_SYMBOLS.length };
}
