import { appStrings } from "@/core/texts/appStrings";

/** The conversation keeps 2,000 characters of a line. */
const MOST_CHARACTERS = 1900;

const oneLine = (text: string) => text.replace(/\s+/g, " ").trim();

/** The companion never sees the video in the conversation: its cards are what he can be asked about. */
export function videoCardsMemory(title: string, cards: readonly { front: string; back: string }[]): string {
  let memory = appStrings.smartWyla.videoCardsMemory(title.trim());
  for (const card of cards) {
    const front = oneLine(card.front.replace(/\{\{(.*?)\}\}/gs, "$1"));
    const back = oneLine(card.back);
    const longer = `${memory}\n- ${front}${back && back !== front ? ` — ${back}` : ""}`;
    if (longer.length > MOST_CHARACTERS) break;
    memory = longer;
  }
  return memory;
}
