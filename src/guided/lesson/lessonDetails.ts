/*
 * Turns an unknown value into lesson details, or throws. The server's answer and the device's
 * stored copy both pass through here. A wrong version, id or list fails the whole lesson, while a
 * bad block, run or resource is only left out. `parseBlocks` spends one budget of runs and
 * characters across the blocks in their order, so a long beginning leaves less for the end.
 */
import { asArray, asFields, asOneOf } from "@/core/parse";
import { contentId, contentText, contentUrl, firstOfEachId } from "@/guided/catalog/contentValues";

export interface LessonRun {
  text: string;
  bold: boolean;
  italic: boolean;
  url: string | null;
}

export interface LessonBlock {
  type: "paragraph" | "heading" | "bullet";
  runs: LessonRun[];
}

export interface LessonResource {
  id: string;
  title: string;
  url: string;
  description: string;
  kind: "file" | "reference" | "link";
}

/** The written part of a lesson: its explanation and its materials. */
export interface LessonDetails {
  id: string;
  blocks: LessonBlock[];
  resources: LessonResource[];
}

/**
 * Longer lists are cut, not refused. `runs` and `characters` count for the whole lesson,
 * `runsOfBlock` for a single block.
 */
const MOST = { blocks: 500, runsOfBlock: 100, runs: 3000, characters: 60_000, resources: 50 };

export function parseLessonDetails(value: unknown): LessonDetails {
  const sent = asFields(value);
  const id = contentId(sent?.id);
  const blocks = asArray(sent?.blocks);
  const resources = asArray(sent?.resources);
  if (sent?.version !== 1 || !id || !blocks || !resources) throw new Error("Invalid lesson details");
  return {
    id,
    blocks: parseBlocks(blocks.slice(0, MOST.blocks)),
    resources: firstOfEachId(resources.slice(0, MOST.resources).map(parseResource)),
  };
}

function parseBlocks(blocks: readonly unknown[]): LessonBlock[] {
  let charactersLeft = MOST.characters;
  let runsLeft = MOST.runs;

  // The empty list stands for a run to skip: `flatMap` flattens it away.
  function parseRun(value: unknown): LessonRun | [] {
    const sent = asFields(value);
    if (typeof sent?.text !== "string" || charactersLeft === 0 || runsLeft === 0) return [];
    // The last run may be cut: with 500 characters left, one of 700 keeps its first 500.
    const text = sent.text.slice(0, charactersLeft);
    runsLeft -= 1;
    charactersLeft -= text.length;
    // An empty run has already used up one of `runsLeft`, so a long row of them ends as well.
    if (!text) return [];
    return { text, bold: sent.bold === true, italic: sent.italic === true, url: contentUrl(sent.url) };
  }

  return blocks.flatMap((value) => {
    const sent = asFields(value);
    const type = asOneOf(sent?.type, ["paragraph", "heading", "bullet"] as const);
    if (!type) return [];
    const runs = (asArray(sent?.runs) ?? []).slice(0, MOST.runsOfBlock).flatMap(parseRun);
    return runs.length > 0 ? { type, runs } : [];
  });
}

function parseResource(value: unknown): LessonResource | null {
  const sent = asFields(value);
  const id = contentId(sent?.id);
  const title = contentText(sent?.title);
  const url = contentUrl(sent?.url);
  if (!sent || !id || !title || !url) return null;
  // An unknown kind does not cost the resource its place.
  const kind = asOneOf(sent.kind, ["file", "reference"] as const) ?? "link";
  return { id, title, url, description: contentText(sent.description, 600), kind };
}
