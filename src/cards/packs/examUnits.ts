import { groupBy } from "@/core/groupBy";
import { examNames, localExamSections, sectionPacks, shelfPlace } from "./examSections";
import type { PackCatalog, PackKind, PackSection, PackSummary } from "./packCatalog";
import type { PackContent } from "./packContent";

/** What is studied for one exam, or for one subject of an exam that is split into subjects. */
export interface ExamUnit {
  id: string;
  sectionId: string;
  title: string;
  packIds: readonly string[];
}

/** When the exam is, as the user answered. */
export type Horizon = "soon" | "weeks" | "months" | "unsure";

export interface PackDemoCard {
  question: string;
  answer: string;
  source: string;
}

export const DEMO_CARD_LIMITS = { question: 56, answer: 36 } as const;

export function sectionUnits(catalog: PackCatalog, section: PackSection): ExamUnit[] {
  const packs = sectionPacks(catalog, section.id);
  if (packs.length === 0) return [];
  const packIds = (of: readonly PackSummary[]) => of.map((pack) => pack.id);
  if (!section.subjects) {
    return [{ id: section.id, sectionId: section.id, title: section.title, packIds: packIds(packs) }];
  }
  return [...groupBy(packs, (pack) => pack.subject ?? pack.id)].map(([key, group]) => ({
    id: `${section.id}:${key}`,
    sectionId: section.id,
    title: packChipLabel(group.find((pack) => pack.chipLabel) ?? group[0]!),
    packIds: packIds(group),
  }));
}

const findSection = (catalog: PackCatalog, id: string | null | undefined) =>
  catalog.sections.find((section) => section.id === id);

export function packUnit(catalog: PackCatalog, packId: string): ExamUnit | null {
  const section = findSection(catalog, catalog.packs.find((pack) => pack.id === packId)?.sectionId);
  if (!section) return null;
  return sectionUnits(catalog, section).find((unit) => unit.packIds.includes(packId)) ?? null;
}

export function findUnit(catalog: PackCatalog, unitId: string): ExamUnit | null {
  const section = findSection(catalog, unitId.split(":")[0]);
  return (section && sectionUnits(catalog, section).find((unit) => unit.id === unitId)) ?? null;
}

/** The packs that are studied for the same exam. */
export function unitPackIds(catalog: PackCatalog | null, packId: string): readonly string[] {
  return (catalog && packUnit(catalog, packId)?.packIds) ?? [packId];
}

export function chosenUnits(
  catalog: PackCatalog,
  sectionIds: readonly string[],
  unitIds: readonly string[],
): ExamUnit[] {
  return sectionIds.flatMap((id) => {
    const section = findSection(catalog, id);
    if (!section) return [];
    const units = sectionUnits(catalog, section);
    if (!section.subjects) return units;
    return unitIds.flatMap((unitId) => units.find((unit) => unit.id === unitId) ?? []);
  });
}

/** Whether the user is to say which subjects of the exams they study. */
export function asksSubjects(catalog: PackCatalog, sectionIds: readonly string[]): boolean {
  return sectionIds.some((id) => findSection(catalog, id)?.subjects);
}

/** Shortly before the exam the final packs come first. */
export function kindOrder(horizon: Horizon | null): readonly PackKind[] {
  return horizon === "soon" ? ["final", "tricks", "comprehensive"] : ["comprehensive", "final", "tricks"];
}

const kindOf = (pack: PackSummary): PackKind => pack.kind ?? "comprehensive";

export function rankedUnitPacks(
  catalog: PackCatalog,
  unit: ExamUnit,
  horizon: Horizon | null,
): PackSummary[] {
  const order = kindOrder(horizon);
  const shelf = (a: PackSummary, b: PackSummary) =>
    shelfPlace(a) === shelfPlace(b) ? 0 : shelfPlace(a) - shelfPlace(b);
  // The sort is stable, so packs that rank alike keep the unit's order.
  return unit.packIds
    .flatMap((id) => catalog.packs.find((pack) => pack.id === id) ?? [])
    .sort((a, b) => order.indexOf(kindOf(a)) - order.indexOf(kindOf(b)) || shelf(a, b));
}

export function startPacks(catalog: PackCatalog, unit: ExamUnit, horizon: Horizon | null): PackSummary[] {
  const ranked = rankedUnitPacks(catalog, unit, horizon);
  return ranked.filter((pack) => kindOf(pack) === kindOf(ranked[0]!));
}

/** Whether the catalog has packs for another exam, or for another subject of this one. */
export function hasOtherExams(catalog: PackCatalog, unit: ExamUnit): boolean {
  const packs = localExamSections(catalog).flatMap(({ id }) => sectionPacks(catalog, id));
  return packs.some(({ id }) => !unit.packIds.includes(id));
}

/** The exams that the unit is no part of; null when there is none. */
export function otherExamNames(
  catalog: PackCatalog | null,
  unit: ExamUnit,
): ReturnType<typeof examNames> | null {
  if (!catalog) return null;
  const others = localExamSections(catalog).filter(
    (section) => !sectionPacks(catalog, section.id).some(({ id }) => unit.packIds.includes(id)),
  );
  return others.length > 0 ? examNames(others) : null;
}

/** Every exam of the catalog by its id. */
export function knownUnits(catalog: PackCatalog): Map<string, ExamUnit> {
  const units = catalog.sections.flatMap((section) => sectionUnits(catalog, section));
  return new Map(units.map((unit) => [unit.id, unit]));
}

export function packChipLabel({ chipLabel, title }: Pick<PackSummary, "chipLabel" | "title">): string {
  const colon = title.indexOf(":");
  return chipLabel || (colon >= 0 && title.slice(colon + 1).trim()) || title;
}

export function packShortTitle({ title }: { title: string }): string {
  return title.split(":")[0]!.trim() || title;
}

const MARKUP = /\{\{|\*\*|__|\$|\\[a-z]|&[a-z0-9#]+;|<[a-z/]/i;

/** The pack's first card, when it reads well as one line for each side. */
export function packDemoCard(content: PackContent, source: string): PackDemoCard | null {
  const card = content.chapters.find((chapter) => chapter.cards && chapter.cards.length > 0)?.cards?.[0];
  if (!card || card.kind !== "basic" || card.frontImage || card.backImage) return null;
  const lines = (text: string) => text.split(/\r?\n/).flatMap((line) => line.trim() || []);
  const question = lines(card.front).join(" ");
  const answer = lines(card.back)[0] ?? "";
  if (!question || !answer || question === answer) return null;
  if (MARKUP.test(question) || MARKUP.test(answer) || /\.\.\.|…/.test(question)) return null;
  if ([...question].length > DEMO_CARD_LIMITS.question || [...answer].length > DEMO_CARD_LIMITS.answer)
    return null;
  return { question, answer, source };
}
