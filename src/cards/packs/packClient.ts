/*
 * Asks the content server for the catalog, one pack or a pack's cards. Each function gives
 * `sendPackRequest` a path and a parser; a parser that answers null marks the reply as unusable,
 * and the request fails instead of resolving with null.
 */
import { asFields } from "@/core/parse";
import {
  type PackCatalog,
  type PackSection,
  type PackSummary,
  parsePackCatalog,
  parsePackSummary,
} from "./packCatalog";
import { type PackContent, parsePackContent } from "./packContent";
import { sendPackRequest } from "./sendPackRequest";

const CONTENT_TIMEOUT_MS = 45_000;

/** `payload` is the answer as it came; that is the form in which it is stored. */
export function fetchPackCatalogPayload(): Promise<{ catalog: PackCatalog; payload: unknown }> {
  return sendPackRequest({
    path: "/card-packs",
    parse(payload) {
      const catalog = parsePackCatalog(payload);
      return catalog && { catalog, payload };
    },
  });
}

export async function fetchPackCatalog(): Promise<PackCatalog> {
  return (await fetchPackCatalogPayload()).catalog;
}

export function fetchPack(packId: string): Promise<{ pack: PackSummary; section: PackSection | null }> {
  return sendPackRequest({
    path: `/card-packs/${encodeURIComponent(packId)}`,
    parse(payload) {
      const fields = asFields(payload);
      const pack = parsePackSummary(fields?.pack);
      // Comparing ids also covers an unreadable pack, whose id is undefined here.
      if (fields?.schemaVersion !== 1 || pack?.id !== packId) return null;
      // Wraps the lone section in a small catalog to reuse its parser. A bad or absent section
      // becomes null and does not cost the pack.
      const shelf = parsePackCatalog({ schemaVersion: 1, sections: [fields.section], packs: [] });
      return { pack, section: shelf?.sections[0] ?? null };
    },
  });
}

export function fetchPackContent(packId: string): Promise<PackContent> {
  return sendPackRequest({
    path: `/card-packs/${encodeURIComponent(packId)}/content`,
    body: {},
    timeoutMs: CONTENT_TIMEOUT_MS,
    parse: (payload) => parsePackContent(payload, packId),
  });
}
