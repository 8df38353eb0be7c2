/** A stretch of a line that reads from the left: a word, a number, a formula. */
export interface Run {
  start: number;
  /**
   * The index just after the last character, as slice expects it.
   */
  end: number;
}

const LETTERS =
  String.raw`A-Za-z0-9°²³µ¹\u02B0-\u02B8\u02E1-\u02E3\u0370-\u03FF\u1D2C-\u1D61\u2070-\u209C` +
  String.raw`\u2206\u221E\u2220\u2221\u2225\u22A5\u25B3`;
/**
 * A minus sign opens a run only before a digit, so a dash between words stays outside.
 */
const OPENER = String.raw`(?:[${LETTERS}√±(\[…]|\u2212(?=\d))`;
const INNER = String.raw`[${LETTERS}√%+\-\u2212\u2011\u2013×÷=*/^().,:<>≤≥≠≈±|∩∪·'’!\[\]… ]`;
const CLOSER = String.raw`[${LETTERS}%)\]…!']`;

/**
 * The first form needs two characters; the second catches a lone letter or digit.
 */
const CANDIDATE = new RegExp(`${OPENER}${INNER}*${CLOSER}|[${LETTERS}]`, "g");
const STARTS_WITH_OPENER = new RegExp(`^${OPENER}`);
const IS_CLOSER = new RegExp(CLOSER);

export function lineRuns(line: string): Run[] {
  return runCandidates(line)
    .map((candidate) => trimRun(line, candidate))
    .filter(({ start, end }) => start < end);
}

/** The runs as long as they could be, with the brackets of the sentence round them still on. */
export function runCandidates(line: string): Run[] {
  // matchAll works on a copy of the expression, so the shared one keeps its lastIndex.
  return [...line.matchAll(CANDIDATE)].map((match) => ({
    start: match.index,
    end: match.index + match[0].length,
  }));
}

function trimRun(line: string, { start, end }: Run): Run {
  // Goes on until a pass takes nothing off. "(x+1" loses its bracket in the first pass, and the
  // second leaves "x+1" as it is.
  for (let length = Infinity; end - start < length && start < end;) {
    length = end - start;
    const text = line.slice(start, end);
    const oddRound = count(text, "(") !== count(text, ")");
    const oddSquare = count(text, "[") !== count(text, "]");
    // At most one bracket goes per pass, then the pairs are counted anew: "f(x))" ends as "f(x)".
    if ((oddRound && text.endsWith(")")) || (oddSquare && text.endsWith("]"))) end -= 1;
    else if ((oddRound && text.startsWith("(")) || (oddSquare && text.startsWith("["))) start += 1;
    // A dropped bracket can bare a comma or space: "x, )" shrinks to "x".
    while (start < end && !IS_CLOSER.test(line[end - 1]!)) end -= 1;
    // Two characters are needed because a minus sign is judged by the digit after it.
    while (start < end && !STARTS_WITH_OPENER.test(line.slice(start, start + 2))) start += 1;
  }
  return { start, end };
}

function count(text: string, character: string): number {
  return text.split(character).length - 1;
}
