/** The made-up packs, short to write; `services/cardPacks.ts` turns them into the server's answers. */
import { aptitudePacks } from "./aptitudePacks";
import { generalPacks } from "./generalPacks";
import { sciencePacks } from "./sciencePacks";
import type { ShelfPack } from "./shelfPack";

export const SECTIONS = [
  {
    id: "s-1",
    title: "اختبار القدرات",
    order: 1,
    local: true,
    preview: { question: "كم يساوي 15% من 200؟", answer: "30", source: "القدرات: التأسيس الشامل" },
  },
  { id: "s-2", title: "الثانوية العامة", order: 2, local: true, examKind: "subjects" },
];

export const PACKS: readonly ShelfPack[] = [...aptitudePacks, ...sciencePacks, ...generalPacks];

/** Both count from 1. */
export function packChapterId(packNumber: number, chapterNumber: number): string {
  // The last three hex digits are the chapter and those before them the pack: pack 1, chapter 1
  // gives 4097, so "ch-00001001". A chapter number must stay below 4096, or it would run into the
  // next pack's ids.
  return `ch-${(packNumber * 0x1000 + chapterNumber).toString(16).padStart(8, "0")}`;
}
