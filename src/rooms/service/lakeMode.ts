/*
 * Builds and parses the record of the place that the user has chosen: alone, together with others
 * or in a named room. Whatever cannot be read as one of these becomes solo, the place that shows
 * the user to nobody.
 */
import { asFields } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { ROOM_CODE } from "@/rooms/contract/identifiers";
import type { LakeModeName } from "@/rooms/contract/vocabulary";

export interface NamedRoom {
  code: string;
  name: string;
}

/** Where the user's light shows while they focus. */
export interface LakeMode {
  mode: LakeModeName;
  room: NamedRoom | null;
  version: 1;
}

export const SOLO_RECORD: LakeMode = { mode: "solo", room: null, version: 1 };

export const togetherRecord = (): LakeMode => ({ mode: "together", room: null, version: 1 });

/**
 * Cuts the name to 80, so records that are built here and those that are parsed obey the same
 * limit.
 */
export function roomRecord({ code, name }: NamedRoom): LakeMode {
  return { mode: "room", room: { code, name: cutText(name, 80) }, version: 1 };
}

export function parseLakeModeRecord(value: unknown): LakeMode {
  const { version, mode, room } = asFields(value) ?? {};
  if (version !== 1) return SOLO_RECORD;
  if (mode === "together") return togetherRecord();
  const { code, name } = asFields(room) ?? {};
  const isRoom =
    mode === "room" && typeof code === "string" && ROOM_CODE.test(code) && typeof name === "string";
  return isRoom ? roomRecord({ code, name }) : SOLO_RECORD;
}
