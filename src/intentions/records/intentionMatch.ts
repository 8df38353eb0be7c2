/**
 * Decides whether two intention texts mean the same one. Both are reduced to a key without marks,
 * letter variants, case and outer punctuation, and the keys are then compared by prefix and by
 * edit distance.
 */
const ARABIC_MARKS = /[\u0610-\u061a\u064b-\u065f\u0670\u06d6-\u06ed\u0640]/g;
const EDGES = "[\\s.,!?\u061f\u060c\u061b:;\\-\u2013\u2014\"'\u00ab\u00bb()\\[\\]]+";
const EDGE_MARKS = new RegExp(`^${EDGES}|${EDGES}$`, "g");

/** Texts with the same key are the same intention, however they were spelled; may be empty. */
export function toIntentionMatchKey(text: string): string {
  // The edges are stripped last, when whitespace is already collapsed, so a text of punctuation
  // alone ends as an empty key. The low four bits of both Arabic digit ranges are the digit's
  // value: U+0663 gives 3.
  return text
    .normalize("NFKC")
    .replace(ARABIC_MARKS, "")
    .replace(/[\u0622\u0623\u0625\u0671]/g, "\u0627")
    .replace(/\u0649/g, "\u064a")
    .replace(/[\u0660-\u0669\u06f0-\u06f9]/g, (digit) => String(digit.charCodeAt(0) & 0xf))
    .toLocaleLowerCase()
    .replace(/\s+/g, " ")
    .replace(EDGE_MARKS, "");
}

/** The text was corrected or continued, not exchanged for another intention. */
export function isMinorIntentionRevision(before: string, after: string): boolean {
  const [shorter, longer] = [toIntentionMatchKey(before), toIntentionMatchKey(after)].sort(
    (a, b) => a.length - b.length,
  ) as [string, string];
  // An empty key is a prefix of every text and would otherwise match anything.
  if (!shorter) return false;
  if (longer.startsWith(shorter)) return true;
  // One edit per four characters of the longer key, but at least one: 12 characters allow 3 edits,
  // 3 characters allow 1.
  const allowance = Math.max(1, Math.floor(longer.length / 4));
  // The length difference is a lower bound of the edit distance, so checking it first spares the
  // table for hopeless pairs.
  return longer.length - shorter.length <= allowance && editDistance(shorter, longer) <= allowance;
}

function editDistance(from: string, to: string): number {
  // Only one row of the table is kept at a time. The first holds the cost of building each prefix
  // of the target from nothing: 0, 1, 2 and so on.
  let previous = Array.from({ length: to.length + 1 }, (_, index) => index);
  for (let row = 1; row <= from.length; row += 1) {
    const current = [row];
    for (let column = 1; column <= to.length; column += 1) {
      // The three candidates are replacing or keeping a character, dropping one from the source,
      // and inserting one from the target.
      const substitution = previous[column - 1]! + (from[row - 1] === to[column - 1] ? 0 : 1);
      current.push(Math.min(substitution, previous[column]! + 1, current[column - 1]! + 1));
    }
    previous = current;
  }
  return previous[to.length]!;
}
