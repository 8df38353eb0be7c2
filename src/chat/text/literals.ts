import { HIDDEN_NUMBERS, HIDDEN_WORDS } from "./characters";

/** What a sentence names exactly as it is written: an address, a file, a number to call, "R&D". */
interface Literal {
  start: number;
  text: string;
  kind: "link" | "number" | "name";
}

const ADDRESS = /[^\s<>"«»،؛؟`|\\\u200E\u200F\u2066-\u2069]/.source;
const MAIL = /[\w.+%-]+@[\w-]+(?:\.[\w-]+)+/;
const LINK = new RegExp(`(?:https?://|www\\.)${ADDRESS}+`);
const SITE = new RegExp(
  `(?:[\\w-]+\\.)+(?:com|org|net|edu|gov|info|io|app|dev|be)(?:\\.[a-z]{2})?(?:[/?#]${ADDRESS}*|(?![\\w-]|\\.\\w))`,
);
/** With fewer digits it is a range such as "10-20", which reads from the right like the sentence. */
const SEVEN_DIGITS = /(?=(?:[ +()-]{0,2}\d){7})/;
const NUMBER = /(?:\+?\(?\d+\)?(?:-\d+){2,}|(?:\+|\(?0)\d+\)?(?:[ -]\d{2,})+)(?![\w:/-])/;
/** In "درس_1.pdf" the underscore belongs to the Arabic word. */
const FILE = /(?:~?\/)?(?:[\w.+%-]+\/)*(?:[a-z\d]|(?<![ء-ي])_)[\w.+%-]*\.[a-z][a-z\d]{1,4}(?![\w(=^{])/;
const WINDOWS_FILE = /[a-z]:(?:\\[\w.+%-]+)+/;
/** "snake_case_2"; in "x_2" the underscore makes an index. */
const IDENTIFIER = /[a-z]\w*_[a-z]{2}\w*/;
/** A point, an interval or a set: "(3, -2)". */
const TUPLE = /[([{][-−]?\d[\d.]*(?:, ?[-−]?\d[\d.]*)+[)\]}]/;
const PERSON = /[@#][a-z]\w*/;
const JOINED_NAMES = /[a-z\d]+(?: ?& ?[a-z\d]+)+/;

const either = (...patterns: RegExp[]) => patterns.map(({ source }) => source).join("|");
const LITERAL = new RegExp(
  `(?<![\\w@.:/\\\\+%&~-])(?:${MAIL.source}|(?<link>${either(LINK, SITE)})|(?<number>${SEVEN_DIGITS.source}(?:${NUMBER.source})|${TUPLE.source})|${either(WINDOWS_FILE, FILE, PERSON, JOINED_NAMES, IDENTIFIER)})`,
  "gi",
);

const STAND_IN = new RegExp(`[${HIDDEN_WORDS}${HIDDEN_NUMBERS}]`, "g");
/** Where the characters begin that stand in for them, and how many there are of each. */
const FIRST_WORD = 0xe200;
const FIRST_NUMBER = 0xe800;
const MOST = 0x600;

export function findLiterals(text: string): Literal[] {
  return Array.from(text.matchAll(LITERAL), ({ 0: found, index: start, groups }) => {
    if (groups?.link) return { start, text: withoutSentenceEnd(found), kind: "link" };
    return { start, text: found, kind: groups?.number ? "number" : "name" };
  });
}

/** The text in pieces; one that names a page of the web has its address. */
export function splitAtLinks(text: string): { text: string; address?: string }[] {
  const pieces = [];
  let cursor = 0;
  for (const { start, text: link, kind } of findLiterals(text)) {
    if (kind !== "link") continue;
    const address = /^https?:/i.test(link) ? link : `https://${link}`;
    pieces.push({ text: text.slice(cursor, start) }, { text: link, address });
    cursor = start + link.length;
  }
  return [...pieces, { text: text.slice(cursor) }];
}

/**
 * Puts one character in the place of each literal, so that the rules for a line's markup, formulas and
 * direction cannot take it apart. `show` puts them back.
 */
export function hideLiterals(text: string): { hidden: string; show: (text: string) => string } {
  const literals = findLiterals(text).slice(0, MOST);
  if (literals.length === 0) return { hidden: text, show: (same) => same };
  let hidden = "";
  let cursor = 0;
  literals.forEach(({ start, text: { length }, kind }, index) => {
    const first = kind === "number" ? FIRST_NUMBER : FIRST_WORD;
    hidden += text.slice(cursor, start) + String.fromCharCode(first + index);
    cursor = start + length;
  });
  return {
    hidden: hidden + text.slice(cursor),
    show: (changed) =>
      changed.replace(STAND_IN, (character) => {
        const code = character.charCodeAt(0);
        return literals[code - (code < FIRST_NUMBER ? FIRST_WORD : FIRST_NUMBER)]?.text ?? character;
      }),
  };
}

/** The punctuation after an address, and the bracket or the stars that it stands in, belong to the sentence. */
function withoutSentenceEnd(address: string): string {
  for (let text = address; ; text = text.slice(0, -1)) {
    text = text.replace(/[.,;:!?'*_~…]+$/, "");
    const last = text.at(-1) ?? "";
    const opening = { ")": "(", "]": "[", "}": "{" }[last];
    if (!opening || text.split(opening).length >= text.split(last).length) return text;
  }
}
