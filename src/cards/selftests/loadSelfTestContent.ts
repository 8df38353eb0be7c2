import { cacheSelfTest, readCachedSelfTest } from "./selfTestCache";
import { fetchSelfTestContent } from "./selfTestClient";
import type { SelfTestContent, SelfTestSummary } from "./selfTestFormat";
import { cacheSelfTestImages } from "./selfTestImages";

/**
 * A test that was opened once works offline, also after the catalog has moved on. A paused run keeps
 * the revision it began on: `pinned` asks for that one, and `keep` saves it from being deleted.
 */
export async function loadSelfTestContent(wanted: {
  summary: SelfTestSummary;
  pinned?: string;
  keep: readonly string[];
}): Promise<SelfTestContent> {
  const { summary, pinned, keep } = wanted;
  const content =
    (pinned && (await readCachedSelfTest(summary.id, pinned))) ||
    (await readCachedSelfTest(summary.id, summary.revision)) ||
    (await fetchOrRecall(summary.id, keep));
  await cacheSelfTestImages(content);
  return content;
}

async function fetchOrRecall(testId: string, keep: readonly string[]): Promise<SelfTestContent> {
  try {
    const content = await fetchSelfTestContent(testId);
    await cacheSelfTest(content, keep);
    return content;
  } catch (error) {
    const kept = await readCachedSelfTest(testId);
    if (!kept) throw error;
    return kept;
  }
}
