import type { ExamUnit, PackDemoCard } from "@/cards/packs/examUnits";
import type { PackSection } from "@/cards/packs/packCatalog";
import { appStrings } from "@/core/texts/appStrings";
import { leftToRightIsolate, rightToLeftText } from "@/core/texts/direction";

export interface DemoPick {
  card: PackDemoCard;
  /** The unit or exam that the card stands for. */
  name: string;
}

interface Choices {
  units: readonly ExamUnit[];
  /** The id of the unit to start with. */
  start: string | null;
  sections: readonly PackSection[];
  /** Cards that were loaded from a unit's own first pack, by its id. */
  own: Readonly<Record<string, PackDemoCard | null>>;
  packTitle: (packId: string) => string | undefined;
}

/** A real card for the demo, as near as can be to what the student starts with. */
export function pickDemoCard({ units, start, sections, own, packTitle }: Choices): DemoPick | null {
  function previewOf(section: PackSection | undefined): DemoPick | null {
    const card = section?.preview;
    if (!section || !card) return null;
    if (!section.subjects) return { card, name: section.title };
    // It may be from a subject that the student does not take.
    const isSource = (title: string | undefined) => Boolean(title && card.source.startsWith(title));
    const unit = units.find(
      (other) => other.sectionId === section.id && other.packIds.map(packTitle).some(isSource),
    );
    return unit ? { card, name: unit.title } : null;
  }
  function cardOf(unit: ExamUnit): DemoPick | null {
    const card = own[unit.id];
    return card ? { card, name: unit.title } : previewOf(sections.find(({ id }) => id === unit.sectionId));
  }
  const inOrder = [...units.filter(({ id }) => id === start), ...units.filter(({ id }) => id !== start)];
  return [...inOrder.map(cardOf), ...sections.map(previewOf)].find(Boolean) ?? null;
}

const FORMULA = /[A-Za-z0-9(][A-Za-z0-9()[\] +\-−–×÷=^/*.,²³√π]*[A-Za-z0-9)²³]/g;

export function toDemoPreset({ question, answer, source }: PackDemoCard) {
  const label = appStrings.onboarding.exam.cardSource(source.split(":")[0]!.trim() || source);
  return { question: keepFormulas(question), answer: keepFormulas(answer), label };
}

/** Inside an Arabic line the parts of "2 + 3" would change places. */
function keepFormulas(text: string): string {
  return /[\u0600-\u06FF]/.test(text) ? rightToLeftText(text.replace(FORMULA, leftToRightIsolate)) : text;
}
