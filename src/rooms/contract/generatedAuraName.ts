import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { RoomAura } from "./profile";

function wordAt(words: readonly string[], index: number): string {
  return words[((Math.floor(index) % words.length) + words.length) % words.length]!;
}

/** The two-word alias of a person who has chosen no name. */
export function generatedAuraName({ symbol, adjective }: RoomAura): string {
  const { aliasHeads, aliasTails } = focusRoomsStrings.identity;
  return `${wordAt(aliasHeads, symbol)} ${wordAt(aliasTails, adjective)}`;
}
