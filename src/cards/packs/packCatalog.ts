/*
 * Turns an untyped catalog answer into typed sections, packs, experiments, texts and self-test
 * summaries. `parsePackCatalog` hands each entry to a small parser that answers null when a
 * required field fails, and then filters the nulls out, so one bad pack or section does not cost
 * the user the rest. Optional fields behave differently: a bad one is left off and its owner
 * stays. Packs are read before tests, because a test is kept only if its pack was.
 * `parsePackSummary` also works alone, for an answer about a single pack.
 */
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { isMediaId, MAX_CARD_IMAGE_SIDE } from "@/cards/content/cardMedia";
import { isValidChapterId } from "@/cards/content/chapters";
import { parseSelfTestSummaries, type SelfTestSummary } from "@/cards/selftests/selfTestFormat";
import { asArray, asFields, asHttpsAddress, asInteger, asOneOf } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { type PackExperiments, parsePackExperiments } from "./packExperiments";
import { isPackId, isRevision, isSectionId } from "./packIds";
import { shortText } from "./shortText";
import { uniqueBy } from "./uniqueBy";
import { parseWelcomeTexts, type WelcomeTexts } from "./welcomeTexts";

/**
 * `PackKind` is derived from this list, so a kind added here joins the type too.
 * `parsePackSummary` names the kinds it accepts separately and has to be extended as well.
 */
export const PACK_KINDS = ["comprehensive", "final", "tricks"] as const;
export type PackKind = (typeof PACK_KINDS)[number];
export const PACK_SHORT_LINE = 80;

const MAX_URL = 512;
/**
 * Applied by cutting: a long description is no reason to refuse a pack, unlike a missing title or
 * share address.
 */
const MAX_DESCRIPTION = 300;

export interface PackCoverImage {
  id: string;
  width: number;
  height: number;
}

export interface PackChapterSummary {
  id: string;
  title: string;
  free: boolean;
  cardCount: number;
}

export interface PackSummary {
  id: string;
  revision: string;
  title: string;
  cardCount: number;
  shareUrl: string;
  chapters: readonly PackChapterSummary[];
  description: string;
  /**
   * Null when the id is missing or malformed. A well-formed id is not checked against the sections
   * of the catalog, so a lookup by it may find nothing.
   */
  sectionId: string | null;
  cover?: PackCoverImage;
  shelfOrder?: number;
  /** Absent for a comprehensive pack. */
  kind?: Exclude<PackKind, "comprehensive">;
  subject?: string;
  chipLabel?: string;
  short?: string;
}

export interface PackSection {
  id: string;
  title: string;
  order: number;
  /** An exam that the user may choose. */
  local?: true;
  preview?: { question: string; answer: string; source: string };
  /** The exam is split into subjects. */
  subjects?: true;
}

export interface PackCatalog {
  sections: readonly PackSection[];
  packs: readonly PackSummary[];
  experiments?: PackExperiments;
  texts?: WelcomeTexts;
  tests?: readonly SelfTestSummary[];
}

/**
 * Both sides start at 1, so the truthiness test below drops no valid size. A cover with one bad
 * field is left out as a whole, and the pack stays readable without it.
 */
export function parsePackCover(value: unknown): PackCoverImage | undefined {
  const fields = asFields(value);
  const width = asInteger(fields?.width, 1, MAX_CARD_IMAGE_SIDE);
  const height = asInteger(fields?.height, 1, MAX_CARD_IMAGE_SIDE);
  return isMediaId(fields?.id) && width && height ? { id: fields.id, width, height } : undefined;
}

export function parsePackSummary(value: unknown): PackSummary | null {
  const fields = asFields(value);
  if (!fields) return null;
  const { id, revision } = fields;
  const title = shortText(fields.title, CARD_LIMITS.title);
  // Zero is a valid count here, which is why the check below compares with null instead of testing
  // for truth.
  const cardCount = asInteger(fields.cardCount, 0, CARD_LIMITS.cardsPerDeck);
  const shareUrl = asHttpsAddress(fields.shareUrl, MAX_URL);
  const chapters = parseChapters(fields.chapters);
  if (!isPackId(id) || !isRevision(revision) || !title || cardCount === null || !shareUrl || !chapters)
    return null;

  const description = typeof fields.description === "string" ? fields.description.trim() : "";
  const cover = parsePackCover(fields.cover);
  // The lower bound of 1 matters: the value is spread in only when truthy, so a 0 would vanish.
  const shelfOrder = asInteger(fields.shelfOrder, 1, 999);
  // "comprehensive" is not in this list, so a comprehensive pack, a missing kind and an unknown
  // one all end up without `kind`.
  const kind = asOneOf(fields.packKind, ["final", "tricks"] as const);
  // Gives false or undefined-like nothing to spread unless the text matches; a subject in capitals
  // or with spaces is dropped, and the pack is kept.
  const subject =
    typeof fields.subject === "string" && /^[a-z0-9_-]{1,40}$/.test(fields.subject) && fields.subject;
  const chipLabel = shortText(fields.chipLabel, 30);
  const short = shortText(fields.short, PACK_SHORT_LINE);
  return {
    id,
    revision,
    title,
    cardCount,
    shareUrl,
    chapters,
    description: cutText(description, MAX_DESCRIPTION),
    sectionId: isSectionId(fields.sectionId) ? fields.sectionId : null,
    ...(cover && { cover }),
    ...(shelfOrder && { shelfOrder }),
    ...(kind && { kind }),
    ...(subject && { subject }),
    ...(chipLabel && { chipLabel }),
    ...(short && { short }),
  };
}

/** One chapter that cannot be read makes the whole pack unreadable. */
function parseChapters(value: unknown): PackChapterSummary[] | null {
  const entries = asArray(value) ?? [];
  const chapters = entries.map(parseChapter).filter((chapter) => chapter !== null);
  // Comparing the number of distinct ids with the number of entries catches two faults at once. Of
  // three entries, one unreadable leaves two ids, and so does one that repeats another's id;
  // either way 2 is not 3 and the answer is null. An empty or missing list is refused too.
  const ids = new Set(chapters.map((chapter) => chapter.id));
  return entries.length > 0 && ids.size === entries.length ? chapters : null;
}

function parseChapter(value: unknown): PackChapterSummary | null {
  const fields = asFields(value);
  const title = shortText(fields?.title, CARD_LIMITS.title);
  const cardCount = asInteger(fields?.cardCount, 0, CARD_LIMITS.cardsPerDeck);
  if (!fields || !isValidChapterId(fields.id) || !title || typeof fields.free !== "boolean") return null;
  return cardCount === null ? null : { id: fields.id, title, free: fields.free, cardCount };
}

function parsePackSection(value: unknown): PackSection | null {
  const fields = asFields(value);
  const title = shortText(fields?.title, CARD_LIMITS.title);
  if (!fields || !isSectionId(fields.id) || !title) return null;
  // A preview is read only for a section with `local` exactly true; on others it is ignored, even
  // if well formed.
  const preview = fields.local === true ? parsePreview(fields.preview) : null;
  return {
    id: fields.id,
    title,
    order: asInteger(fields.order) ?? 0,
    ...(fields.local === true && { local: true as const }),
    ...(preview && { preview }),
    ...(fields.examKind === "subjects" && { subjects: true as const }),
  };
}

/**
 * All three texts or nothing, so a view that finds a preview need not check its parts.
 */
function parsePreview(value: unknown): PackSection["preview"] | null {
  const fields = asFields(value);
  const question = shortText(fields?.question, 80);
  const answer = shortText(fields?.answer, 60);
  const source = shortText(fields?.source, 80);
  return question && answer && source ? { question, answer, source } : null;
}

/** Null only for an answer that is no catalog; entries that cannot be read are left out. */
export function parsePackCatalog(value: unknown): PackCatalog | null {
  const fields = asFields(value);
  const sections = asArray(fields?.sections);
  const packs = asArray(fields?.packs);
  // Another schema version is refused outright, as is an answer without either list. Empty lists
  // are accepted.
  if (fields?.schemaVersion !== 1 || !sections || !packs) return null;
  const summaries = uniqueBy(
    packs.map(parsePackSummary).filter((pack) => pack !== null),
    (pack) => pack.id,
  );
  // Built from the packs that survived parsing, so a self-test whose pack was left out goes with
  // it.
  const packIds = new Set(summaries.map((pack) => pack.id));
  const experiments = parsePackExperiments(fields.experiments);
  const texts = parseWelcomeTexts(fields.texts);
  const tests = parseSelfTestSummaries(fields.tests).filter((test) => packIds.has(test.packId));
  // Sections are sorted by `order`, then by title under Arabic rules. A section without a readable
  // order counts as 0: orders 2, none, 1 come out as none, 1, 2.
  return {
    sections: sections
      .map(parsePackSection)
      .filter((section) => section !== null)
      .sort((a, b) => a.order - b.order || a.title.localeCompare(b.title, "ar")),
    packs: summaries,
    ...(experiments && { experiments }),
    ...(texts && { texts }),
    ...(tests.length > 0 && { tests }),
  };
}
