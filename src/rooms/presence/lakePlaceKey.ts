import type { LakeModeName } from "@/rooms/contract/vocabulary";

export function lakePlaceKey(mode: LakeModeName, code: string | null | undefined): string | null {
  if (mode === "together") return "together";
  return mode === "room" && code ? `room:${code}` : null;
}

/** The place that the app starts in is no entrance: `previousKey` is undefined then. */
export function isEntrance(
  previousKey: string | null | undefined,
  key: string | null,
  allowed: boolean,
): boolean {
  return allowed && previousKey !== undefined && key !== null && key !== previousKey;
}
