import { clozeParts } from "@/cards/content/cloze";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";

/** A sentence with gaps as it is read aloud: with blanks, and the words that fill them. */
export function clozeWords(text: string): { question: string; answer: string } {
  const parts = clozeParts(text);
  const hidden = parts.filter((part) => part.hidden).map((part) => part.text);
  return {
    question: parts.map((part) => (part.hidden ? cardsStrings.review.blank : part.text)).join(""),
    answer: hidden.join(appStrings.smartWyla.control.listSeparator),
  };
}
