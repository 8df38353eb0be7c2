/*
 * Checks the formatted form of a campaign's body and turns it back into plain text. The parser
 * first proves the shape block by block, then accepts it only if that text equals the plain body,
 * so a change to how the text is built also changes which bodies are accepted.
 */
import { asFields } from "@/core/parse";
import { countCharacters, isList } from "./campaignFields";

export interface TextRun {
  text: string;
  bold: boolean;
}

export type CampaignBlock =
  | { type: "paragraph"; runs: TextRun[] }
  | { type: "list"; ordered: boolean; items: TextRun[][] };

export interface CampaignRichBody {
  version: 1;
  blocks: CampaignBlock[];
}

export const MAX_BODY_CHARACTERS = 3000;
const MAX_RUNS = 200;

/** Kept only when it says exactly what the plain body says. */
export function parseCampaignRichBody(value: unknown, body: string): CampaignRichBody | null {
  const { version, blocks } = asFields(value) ?? {};
  if (version !== 1 || !isList(blocks, 1, 40) || !blocks.every(isBlock)) return null;
  // The cast rests on the checks above. The object itself is returned, not a copy.
  const richBody = value as CampaignRichBody;
  // areRuns limits each paragraph or list item by itself; this gathers the runs of all blocks, so
  // that MAX_RUNS also holds for their sum.
  const runs = blocks.flatMap((block) => (block.type === "list" ? block.items.flat() : block.runs));
  // The runs are part of the body, so its limit is theirs too.
  const fits = runs.length <= MAX_RUNS && countCharacters(body) <= MAX_BODY_CHARACTERS;
  return fits && campaignRichBodyText(richBody) === body ? richBody : null;
}

/**
 * A paragraph "Hi" and an ordered list of "a" and "b" give "Hi", an empty line, "1. a" and "2. b".
 */
export function campaignRichBodyText({ blocks }: CampaignRichBody): string {
  return blocks
    .map((block) =>
      block.type === "paragraph"
        ? runsText(block.runs)
        : block.items.map((runs, index) => listItemText(runs, block.ordered, index)).join("\n"),
    )
    .join("\n\n");
}

export function listItemText(runs: readonly TextRun[], ordered: boolean, index: number): string {
  return `${ordered ? `${index + 1}.` : "•"} ${runsText(runs)}`;
}

function runsText(runs: readonly TextRun[]): string {
  return runs.map(({ text }) => text).join("");
}

function isBlock(value: unknown): value is CampaignBlock {
  const { type, runs, ordered, items } = asFields(value) ?? {};
  if (type === "paragraph") return areRuns(runs);
  return type === "list" && typeof ordered === "boolean" && isList(items, 1, 40) && items.every(areRuns);
}

function areRuns(value: unknown): boolean {
  // A single run may be only a space, as between two bold words, but the runs together must not be
  // blank.
  return isList(value, 1, MAX_RUNS) && value.every(isRun) && runsText(value).trim() !== "";
}

function isRun(value: unknown): value is TextRun {
  const { text, bold } = asFields(value) ?? {};
  return typeof text === "string" && text !== "" && typeof bold === "boolean";
}
