/** Of the speech bubbles, which are read on the side. */
export const RELAXED_READING_CHARS_PER_SECOND = 11;

/**
 * Not a hard limit: a sentence with no suitable comma stays whole, however long it is.
 */
const PAGE_LIMIT = 110;
const SHORT_PIECE = 18;
const PAGE_MINIMUM_MS = 1600;
const PAGE_WEIGHT = 14;
const LAST_PAGE_WEIGHT = 22;
/** A recording ends in silence. */
const WORD_SPAN = 0.92;

/** A line on show; `key` tells a repeated line from the one before. */
export interface Transcript {
  key: string;
  text: string;
  /** In seconds. */
  duration: number;
}

export interface TranscriptTimeline {
  segments: string[];
  /** When each page ends, in ms from the start. */
  ends: number[];
  total: number;
}

export interface WordTimeline {
  words: string[];
  startsMs: number[];
}

/** Without stage directions in brackets and marks of emphasis. */
export function cleanTranscript(text: string): string {
  return text
    .replace(/\[[^\]]*\]/g, " ")
    .replaceAll("**", "")
    .replace(/\s+/g, " ")
    .trim();
}

export function splitSentences(text: string): string[] {
  // The lookbehind leaves the mark with its sentence, and the required space keeps "2.5" in one
  // piece.
  return text.split(/(?<=[.…؟?!])\s+/).filter(Boolean);
}

/** The pages of a speech bubble. */
export function splitTranscript(text: string): string[] {
  const pages: string[] = [];
  for (const piece of splitSentences(cleanTranscript(text)).flatMap(splitLong)) {
    const last = pages.at(-1);
    // It is enough that either side is short, so a short opening page also draws the next piece to
    // itself. The 1 is the space between them.
    const joins =
      last !== undefined &&
      Math.min(last.length, piece.length) < SHORT_PIECE &&
      last.length + 1 + piece.length <= PAGE_LIMIT;
    if (joins) pages[pages.length - 1] = `${last} ${piece}`;
    else pages.push(piece);
  }
  return pages;
}

function splitLong(piece: string): string[] {
  if (piece.length <= PAGE_LIMIT) return [piece];
  const fromMiddle = (cut: number) => Math.abs(cut - piece.length / 2);
  // A cut falls just after the comma and must leave at least 18 characters on both sides. The one
  // nearest the middle wins, and of two equally near the earlier.
  const [cut] = [...piece.matchAll(/[،,؛;](?= )/g)]
    .map(({ index }) => index + 1)
    .filter((at) => at >= SHORT_PIECE && piece.length - at >= SHORT_PIECE)
    .sort((a, b) => fromMiddle(a) - fromMiddle(b) || a - b);
  if (cut === undefined) return [piece];
  // Both parts are shorter than the piece, so the recursion ends.
  return [piece.slice(0, cut).trim(), piece.slice(cut).trim()].flatMap(splitLong);
}

export function readingSeconds(text: string, charsPerSecond = 15): number {
  return 1 + cleanTranscript(text).length / charsPerSecond;
}

/** Spreads the clip's length over the pages, or the time it takes to read them if that is longer. */
export function transcriptTimeline(
  text: string,
  durationSeconds: number,
  charsPerSecond = 15,
): TranscriptTimeline {
  const segments = splitTranscript(text);
  // Without this return the reduce below, which has no initial value, would throw on an empty
  // list.
  if (segments.length === 0) return { segments, ends: [], total: 0 };
  const least = PAGE_MINIMUM_MS * segments.length;
  const total = Math.max(
    least,
    Math.round(Math.max(durationSeconds, readingSeconds(text, charsPerSecond)) * 1000),
  );
  const last = segments.length - 1;
  const weights = segments.map(
    ({ length }, page) => length + PAGE_WEIGHT + (page === last ? LAST_PAGE_WEIGHT : 0),
  );
  const sum = weights.reduce((a, b) => a + b);
  let end = 0;
  const ends = weights.map((weight, page) => {
    // Each page first gets its minimum, then a share of the rest by weight. With pages of 36 and
    // 64 characters and a total of 9200 ms, the weights are 50 and 100, and the first page ends at
    // 1600 + 6000 × 50 / 150 = 3600.
    end += PAGE_MINIMUM_MS + Math.round(((total - least) * weight) / sum);
    // The last page takes the exact total, so that rounding leaves no gap at the end.
    return page === last ? total : end;
  });
  return { segments, ends, total };
}

export function transcriptIndex({ ends }: TranscriptTimeline, elapsedMs: number): number {
  // A page's end already belongs to the next page. After the last end the last page stays, and
  // with no pages the answer is 0.
  const page = ends.findIndex((end) => end > elapsedMs);
  return page < 0 ? Math.max(0, ends.length - 1) : page;
}

export function wordTimeline(text: string, seconds: number): WordTimeline {
  const words = cleanTranscript(text).split(" ").filter(Boolean);
  const weights = words.map(wordWeight);
  const sum = weights.reduce((a, b) => a + b, 0);
  const span = Math.max(0, seconds) * WORD_SPAN * 1000;
  let next = 0;
  const startsMs = weights.map((weight) => {
    // Only the result is rounded; the running sum keeps its fraction, so errors do not add up over
    // a long text.
    const start = Math.round(next);
    next += (span * weight) / sum;
    return start;
  });
  return { words, startsMs };
}

function wordWeight(word: string): number {
  // Vowel marks are neither letters nor numbers and so do not count. A word of signs alone, such
  // as a dash, weighs 1, which keeps the sum above zero whenever there are words.
  const letters = Math.max(1, word.match(/[\p{L}\p{N}]/gu)?.length ?? 0);
  if (/[.؟?!…]$/.test(word)) return letters + 7;
  return /[،,؛;:]$/.test(word) ? letters + 4 : letters;
}

/**
 * The first word starts at 0, so it counts as spoken from the first moment.
 */
export function spokenWordCount({ startsMs }: WordTimeline, elapsedMs: number): number {
  return startsMs.filter((start) => start <= elapsedMs).length;
}
