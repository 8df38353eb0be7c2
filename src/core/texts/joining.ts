const NO_BREAK_SPACE = "\u00A0";
const PART_SEPARATOR = `${NO_BREAK_SPACE}· `;

type TextPart = string | null | undefined | false;

/** "25 دقيقة" stays on one line. */
export function keepNumbersWithUnits(text: string): string {
  return text.replace(/(\d) (?=\S)/g, `$1${NO_BREAK_SPACE}`);
}

/** No line ends with a single word on its own. */
export function keepLastWordsTogether(text: string): string {
  return text.replace(/ (\S+)$/, `${NO_BREAK_SPACE}$1`);
}

export function joinCardLine(parts: readonly TextPart[]): string {
  return present(parts).join(PART_SEPARATOR);
}

/** Like joinCardLine, but a line breaks only between whole parts. */
export function joinWholeParts(parts: readonly TextPart[]): string {
  const [first = "", ...others] = present(parts);
  if (others.length === 0) return keepNumbersWithUnits(first);
  return [first, ...others].map((part) => part.replaceAll(" ", NO_BREAK_SPACE)).join(PART_SEPARATOR);
}

/** "القدرات والتحصيلي وغيرها", for a sentence that speaks of the exams beside one. */
export function otherExamsPhrase(exams?: { names: readonly string[]; more: boolean } | null): string {
  if (!exams || exams.names.length === 0) return "كل امتحاناتك الأخرى";
  return [...exams.names, ...(exams.more ? ["غيرها"] : [])].join(" و");
}

function present(parts: readonly TextPart[]): string[] {
  return parts.filter((part): part is string => Boolean(part));
}
