import { appStrings } from "@/core/texts/appStrings";

const { parkPrefixes, parkQuestions } = appStrings.smartWyla;
const LONGEST_FIRST = [...parkPrefixes].sort((one, other) => other.length - one.length);

/** The thought that the user asks in so many words to keep for later. */
export function explicitParkedThought(words: string): string | null {
  const text = words.trim();
  const prefix = LONGEST_FIRST.find((phrase) => text.startsWith(phrase));
  const thought = prefix ? text.slice(prefix.length).trim().slice(0, 500) : "";
  return thought.length < 3 || parkQuestions.some((opening) => thought.startsWith(opening)) ? null : thought;
}
