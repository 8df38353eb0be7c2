/*
 * Answers questions about a catalog without changing it: which exams have packs, which pack leads
 * a section, how much the chosen exams hold and how to list them. Packs and sections are joined by
 * `sectionId`.
 */
import type { PackCatalog, PackSection, PackSummary } from "./packCatalog";

/** The exams that a user may choose, as far as there are packs for them. */
export function localExamSections({ sections, packs }: PackCatalog): PackSection[] {
  const filled = new Set(packs.map((pack) => pack.sectionId));
  return sections.filter((section) => section.local && filled.has(section.id));
}

export function sectionPacks(catalog: PackCatalog, sectionId: string): PackSummary[] {
  return catalog.packs.filter((pack) => pack.sectionId === sectionId);
}

/** Packs without a place on the shelf come last. */
export function shelfPlace(pack: PackSummary): number {
  return pack.shelfOrder ?? Infinity;
}

export function sectionLeadPack(catalog: PackCatalog, sectionId: string): PackSummary | null {
  // With `<=` the earlier pack wins a tie, also when no pack has a place and all stand at
  // Infinity. An empty section gives null.
  return sectionPacks(catalog, sectionId).reduce<PackSummary | null>(
    (lead, pack) => (lead && shelfPlace(lead) <= shelfPlace(pack) ? lead : pack),
    null,
  );
}

export function examTotals(
  { packs }: PackCatalog,
  sectionIds: readonly string[],
): { packs: number; cards: number } {
  const found = packs.filter((pack) => pack.sectionId !== null && sectionIds.includes(pack.sectionId));
  return { packs: found.length, cards: found.reduce((sum, pack) => sum + pack.cardCount, 0) };
}

export function chosenExamsFirst(sections: readonly PackSection[], chosen: readonly string[]): PackSection[] {
  // Follows the order of `chosen` and passes over unknown ids: "c" and "x" chosen from a, b, c
  // give c, a, b.
  const first = chosen.flatMap((id) => sections.find((section) => section.id === id) ?? []);
  return [...first, ...sections.filter((section) => !chosen.includes(section.id))];
}

export function examNames(
  sections: readonly Pick<PackSection, "title">[],
  limit = 3,
): { names: string[]; more: boolean } {
  // Three sections with the limit of 3 give `more` false, four give true.
  return { names: sections.slice(0, limit).map((section) => section.title), more: sections.length > limit };
}
