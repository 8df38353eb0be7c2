import { createStrictRecord } from "@/core/storage/record";
import { keyValueStore } from "@/platform/keyValue";
import type { GuidedContentCatalog } from "./guidedCatalog";
import { parseGuidedContentCatalog } from "./parseGuidedContentCatalog";

const KEY = "@vererazu/guided-content/catalog-v3";

const record = createStrictRecord<GuidedContentCatalog | null>({
  key: KEY,
  olderKeys: ["@vererazu/guided-content/catalog-v2", "@vererazu/guided-content/catalog-v1"],
  keepsOlderKeys: true,
  invalidCode: "Invalid guided content catalog",
  empty: () => null,
  parse: parseGuidedContentCatalog,
});

/** Rejects for a damaged one. */
export const loadStoredCatalog = record.read;

/** Past the record, which never writes over damaged data: the server's catalog is what mends it. */
export function storeCatalog(catalog: GuidedContentCatalog): Promise<void> {
  return keyValueStore.setItem(KEY, JSON.stringify(catalog));
}
