import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla;

export interface StatusLine {
  text: string;
  /** It tells of something that is happening now. */
  live: boolean;
}

interface Situation {
  status: string;
  /** A call is running. */
  active: boolean;
  slow?: boolean;
  /** Of the running round, or with `rest` of the break. */
  timeLeft?: string | null;
  rest?: boolean;
}

export function wylaStatusLine({
  status,
  active,
  slow,
  timeLeft,
  rest = false,
}: Situation): StatusLine | null {
  const live = (text: string) => ({ text, live: true });
  if (status === "connecting" || status === "reconnecting")
    return live(slow ? texts.slowConnect : texts.line.preparing);
  if (active && status === "thinking") return live(slow ? texts.focusPreparing : texts.line.thinking);
  if (active && status === "listening") return live(texts.line.listening);
  if (status === "speaking") return live(texts.line.speaking);
  return timeLeft ? { text: texts.line.timeLeft(timeLeft, rest), live: false } : null;
}
