import type { PackCatalog } from "@/cards/packs/packCatalog";
import { createShared } from "@/core/async/shared";
import { createSignal } from "@/core/state/signal";
import { cachedSelfTestList, rememberSelfTestList } from "./selfTestCache";
import type { SelfTestSummary } from "./selfTestFormat";

/** The tests of the last catalog, or of the copy on the device; null until one of them is known. */
export const selfTestList = createSignal<readonly SelfTestSummary[] | null>(null);

const readCopy = createShared(async () => {
  const tests = await cachedSelfTestList();
  // A catalog may have come meanwhile, and is newer.
  selfTestList.update((known) => known ?? tests);
});

export function followSelfTestList(catalog: PackCatalog | null): void {
  if (!catalog) return void (selfTestList.get() ?? readCopy());
  const tests = catalog.tests ?? [];
  if (tests === selfTestList.get()) return;
  selfTestList.set(tests);
  void rememberSelfTestList(tests);
}
