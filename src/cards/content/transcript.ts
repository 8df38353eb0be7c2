/**
 * Turns pasted transcript text into lines with an optional start in seconds, and writes such lines
 * back as text with times. Both patterns share one stamp, so their first three groups mean the
 * same to the code that computes the seconds. A null time marks text that had no stamp before it.
 */
export interface TranscriptLine {
  seconds: number | null;
  text: string;
}

/**
 * Hours are optional, so "1:05" leaves the first group undefined. A group added here would shift
 * the text out of group 4 in the longer pattern.
 */
const STAMP = String.raw`(?:(\d{1,2}):)?(\d{1,2}):(\d{2})`;
const ONLY_STAMP = new RegExp(`^${STAMP}$`);
const STAMPED_LINE = new RegExp(String.raw`^\[?${STAMP}\]?\s+(.+)$`);

export function formatTimestamp(time: number): string {
  // Fractions are dropped and negative times become 0 before the split, so 3723.9 gives "1:02:03".
  const seconds = Math.max(0, Math.floor(time));
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor(seconds / 60) % 60;
  const ending = String(seconds % 60).padStart(2, "0");
  return hours > 0 ? `${hours}:${String(minutes).padStart(2, "0")}:${ending}` : `${minutes}:${ending}`;
}

/** Reads a pasted transcript, with its times beside the text or on lines of their own. */
export function parseTranscript(text: string): TranscriptLine[] {
  const lines: TranscriptLine[] = [];
  // The time of a stamp that stood alone, waiting for the next line of text. A second lone stamp
  // replaces it, and one at the end of the text is dropped.
  let pending: number | null = null;
  for (const raw of text.split(/\r\n|\r|\n/)) {
    const line = raw.trim();
    if (!line) continue;
    const stamp = ONLY_STAMP.exec(line);
    if (stamp) {
      pending = secondsOf(stamp);
      continue;
    }
    const stamped = STAMPED_LINE.exec(line);
    const last = lines.at(-1);
    // A line's own time wins over a waiting one. Text without either continues the line before,
    // unless it is the very first.
    if (stamped) lines.push({ seconds: secondsOf(stamped), text: stamped[4]! });
    else if (pending !== null || !last) lines.push({ seconds: pending, text: line });
    else last.text += ` ${line}`;
    pending = null;
  }
  return lines;
}

export function hasTimestamps(lines: readonly TranscriptLine[]): boolean {
  return lines.some(({ seconds }) => seconds !== null);
}

function secondsOf([, hours = "0", minutes, seconds]: RegExpExecArray): number {
  return Number(hours) * 3600 + Number(minutes) * 60 + Number(seconds);
}

/** As many whole lines from the start as the budget of characters allows. */
export function transcriptForWyla(lines: readonly TranscriptLine[], budget: number): string {
  let text = "";
  for (const line of lines) {
    const time = line.seconds === null ? "" : `[${formatTimestamp(line.seconds)}] `;
    const next = `${text}${time}${line.text}\n`;
    // The line break counts towards the budget, though the last one is trimmed from the result.
    if (next.length > budget) break;
    text = next;
  }
  return text.trim();
}
