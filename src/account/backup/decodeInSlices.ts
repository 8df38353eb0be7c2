/*
 * Decodes a Base64 text to bytes and UTF-8 bytes to a string in slices, so that a large backup
 * does not hold up the event loop. Both decoders ask a breather after each slice, which pauses
 * once enough time has gone by. decodeUtf8 gathers pieces from decodeSlice and joins them at the
 * end; one bad sequence throws and no partial text comes back.
 */
import { pause } from "@/core/async/pause";

/**
 * Must stay a multiple of 4, so that no group of four Base64 characters is cut: 65,536 characters
 * are 16,384 groups and give 49,152 bytes.
 */
const SLICE = 65_536;
/** A turn of the event loop can cost a whole frame, so one is given only after this much work. */
const WORK_MS = 8;
/**
 * The points are spread as arguments of one call, and engines limit how many a call may take.
 */
const PIECE_POINTS = 2048;

function createBreather(): () => Promise<void> {
  let since = Date.now();
  return async () => {
    if (Date.now() - since < WORK_MS) return;
    await pause();
    // Taken after the pause, so that time spent waiting does not count as work.
    since = Date.now();
  };
}

/** For text that is known to be Base64. */
export async function decodeBase64(text: string): Promise<Uint8Array> {
  const breathe = createBreather();
  // Room for the padding too: "QQ==" reserves 3 bytes and fills 1, so the end is cut off at the
  // return.
  const bytes = new Uint8Array((text.length / 4) * 3);
  let length = 0;
  for (let start = 0; start < text.length; start += SLICE) {
    const binary = atob(text.slice(start, start + SLICE));
    for (let index = 0; index < binary.length; index += 1) bytes[length + index] = binary.charCodeAt(index);
    length += binary.length;
    await breathe();
  }
  return length === bytes.length ? bytes : bytes.slice(0, length);
}

/** Strict: the first bad byte fails it. */
export async function decodeUtf8(bytes: Uint8Array): Promise<string> {
  const breathe = createBreather();
  const pieces: string[] = [];
  for (let position = 0; position < bytes.length;) {
    position = decodeSlice(bytes, position, pieces);
    await breathe();
  }
  return pieces.join("");
}

/** Answers where the next slice begins. */
function decodeSlice(bytes: Uint8Array, start: number, pieces: string[]): number {
  // A sequence that begins before the end may run past it; the returned position then lies beyond,
  // and the next slice starts on a whole character.
  const end = Math.min(bytes.length, start + SLICE);
  let points: number[] = [];
  let position = start;
  while (position < end) {
    const first = bytes[position]!;
    const length = first < 0x80 ? 1 : sequenceLength(first);
    points.push(length === 1 ? first : readSequence(bytes, position, length));
    position += length;
    if (points.length === PIECE_POINTS || position >= end) {
      pieces.push(String.fromCodePoint(...points));
      points = [];
    }
  }
  return position;
}

function sequenceLength(first: number): number {
  // 0x80 to 0xbf only continue a sequence, 0xc0 and 0xc1 could only begin an overlong one, and
  // above 0xf4 lies nothing in Unicode.
  if (first < 0xc2 || first > 0xf4) throw new Error("Invalid UTF-8 input.");
  return first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
}

function readSequence(bytes: Uint8Array, position: number, length: number): number {
  if (position + length > bytes.length) throw new Error("Truncated UTF-8 input.");
  const first = bytes[position]!;
  const second = bytes[position + 1]!;
  const isOverlong = (first === 0xe0 && second < 0xa0) || (first === 0xf0 && second < 0x90);
  // 0xed 0xa0 would begin the surrogates at U+D800, and 0xf4 0x90 would be U+110000, one past the
  // last point.
  const isNoCharacter = (first === 0xed && second >= 0xa0) || (first === 0xf4 && second > 0x8f);
  if (isOverlong || isNoCharacter) throw new Error("Invalid UTF-8 sequence.");
  // The mask drops the length bits. For 0xc3 0xa9 it is 0x1f and leaves 3; then 3 << 6 | 0x29
  // gives 0xe9, "é".
  let point = first & (0x7f >> length);
  for (let index = 1; index < length; index += 1) {
    const next = bytes[position + index]!;
    if ((next & 0xc0) !== 0x80) throw new Error("Invalid UTF-8 continuation byte.");
    point = (point << 6) | (next & 0x3f);
  }
  return point;
}
