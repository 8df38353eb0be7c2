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
  isExpendable: true,
  empty: () => null,
  parse: parseGuidedContentCatalog,
});

/** A damaged one counts as none, and the server's takes its place. */
export const loadStoredCatalog = record.read;

/** Past the record, which never writes over a newer app's: the server's catalog is what counts. */
export function storeCatalog(catalog: GuidedContentCatalog): Promise<void> {
  return keyValueStore.setItem(KEY, JSON.stringify(catalog));
}
