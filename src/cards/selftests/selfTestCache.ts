/*
 * Keeps tests on the device: one JSON file for each kept revision, and an index with the last list
 * and the revision last kept of each test. File work goes through one queue, because two
 * overlapping read-change-write rounds on the index could lose an entry. The index helpers do not
 * queue themselves, so they belong inside a queued task. A failed save is swallowed, and a test
 * that can't be read comes back as null.
 */
import { parseMembers } from "@/cards/content/members";
import { ownEntry } from "@/cards/content/ownEntry";
import { isRevision } from "@/cards/packs/packIds";
import { createQueue } from "@/core/async/queue";
import { asFields, parseJson } from "@/core/parse";
import { files } from "@/platform/files";
import {
  isSelfTestId,
  parseSelfTestContent,
  parseSelfTestSummaries,
  type SelfTestContent,
  type SelfTestSummary,
} from "./selfTestFormat";
import type { ById } from "./selfTestsRecord";

/**
 * Splits a file name into test id and revision. The index file does not match, which keeps it out
 * of the clean-up.
 */
const CONTENT_FILE = /^(t-[0-9]+)-([a-f0-9]{16})\.json$/;

interface CacheIndex {
  /** The last list that the catalog gave. */
  tests: readonly SelfTestSummary[];
  /** The revision that was last kept of each test. */
  cached: ById<string>;
}

export const withSelfTestFiles = createQueue();

export const selfTestFile = (...names: string[]) => files.uri("documents", "card-tests", ...names);

function contentFile(testId: string, revision: string): string {
  // Checked before the path is built, so only well-formed ids and revisions become file names.
  // Both callers turn the error into their quiet result.
  if (!isSelfTestId(testId) || !isRevision(revision)) throw new Error("invalid_test");
  return selfTestFile(`${testId}-${revision}.json`);
}

function readJson(uri: string): Promise<unknown> {
  return files.readText(uri).then(parseJson, () => null);
}

async function readIndex(): Promise<CacheIndex> {
  // A missing index reads as an empty one: no tests and no kept revisions.
  const { tests, cached } = asFields(await readJson(selfTestFile("index.json"))) ?? {};
  return {
    tests: parseSelfTestSummaries(tests),
    cached: parseMembers(cached, Infinity, isSelfTestId, (revision) =>
      isRevision(revision) ? revision : null,
    ),
  };
}

function writeIndex(index: CacheIndex): Promise<void> {
  return files.write(selfTestFile("index.json"), JSON.stringify(index));
}

export async function cachedSelfTestList(): Promise<readonly SelfTestSummary[]> {
  return (await withSelfTestFiles(readIndex)).tests;
}

export function rememberSelfTestList(tests: readonly SelfTestSummary[]): Promise<void> {
  return withSelfTestFiles(async () => {
    const index = await readIndex();
    // An unchanged list costs no write. The index is read in the same task, so `cached` is carried
    // over as it stands.
    if (JSON.stringify(index.tests) !== JSON.stringify(tests)) await writeIndex({ ...index, tests });
  }).catch(() => undefined);
}

/** Without a revision, the one that was kept last. */
export function readCachedSelfTest(testId: string, revision?: string): Promise<SelfTestContent | null> {
  return withSelfTestFiles(async () => {
    // The index is read only when no revision is given.
    const wanted = revision ?? ownEntry((await readIndex()).cached, testId);
    if (!wanted) return null;
    const content = parseSelfTestContent(await readJson(contentFile(testId, wanted)), testId);
    // The content must name the revision that its file name promises, and must hold questions.
    return content?.revision === wanted && content.questions ? content : null;
  }).catch(() => null);
}

/** Other revisions of the test are deleted, but for those in `keep`. */
export function cacheSelfTest(content: SelfTestContent, keep: readonly string[] = []): Promise<void> {
  return withSelfTestFiles(async () => {
    const { id, revision, questions } = content;
    // Content whose questions are held back is not stored, so a full copy kept earlier survives.
    if (!questions) return;
    // In the server's own form, so that one parser reads both.
    const passages = [...content.passages].map(([passageId, text]) => ({ id: passageId, text }));
    // `passages` comes after the spread to replace the Map, which JSON would write as {}. The
    // content is written before the index, so the index does not name a revision whose write
    // failed.
    await files.write(contentFile(id, revision), JSON.stringify({ schemaVersion: 1, ...content, passages }));
    const index = await readIndex();
    await writeIndex({ ...index, cached: { ...index.cached, [id]: revision } });
    for (const name of await files.list(selfTestFile())) {
      const [, testId, other = ""] = CONTENT_FILE.exec(name) ?? [];
      // A name that is no content file has no test id and is passed over here.
      if (testId !== id || other === revision || keep.includes(other)) continue;
      // One file that can't be deleted does not stop the others from going.
      await files.remove(selfTestFile(name)).catch(() => undefined);
    }
  }).catch(() => undefined);
}
