import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { changeFields, type Signal } from "@/core/state/signal";
import { loadDownloadedLessonIds, retainRegionalDownloads } from "@/guided/downloads/heldLessons";
import { reconcileDevice } from "@/guided/downloads/reconcileDevice";
import type { CatalogView, RefreshOptions } from "@/guided/guidedViews";
import { fetchGuidedContentCatalog } from "./fetchGuidedContentCatalog";
import {
  EMPTY_GUIDED_CONTENT_CATALOG,
  type GuidedContentCatalog,
  type GuidedContentItem,
  isPublished,
} from "./guidedCatalog";
import { retainCatalogPresentation } from "./retainCatalogPresentation";
import { loadStoredCatalog, storeCatalog } from "./storedCatalog";

/** Keeps the presented catalog fresh, and what is on the device in step with it. */
export function createCatalogKeeper(view: Signal<CatalogView>, fetchCatalog = fetchGuidedContentCatalog) {
  const beginCount = createLatest();
  // Or the stored catalog's turn could end after a newer one's, and undo it.
  const reconciliations = createQueue();
  let hasFetched = false;

  function present(catalog: GuidedContentCatalog) {
    const offers = (kind: GuidedContentItem["kind"]) =>
      isPublished(catalog, kind) && catalog.items.some((item) => item.kind === kind);
    changeFields(view, { catalog, hasLibrary: offers("lesson"), hasMeditations: offers("meditation") });
  }

  async function countDownloads(catalog: GuidedContentCatalog) {
    const isLatest = beginCount();
    const downloadedLessonIds = await loadDownloadedLessonIds(catalog);
    if (isLatest() && downloadedLessonIds.join() !== view.get().downloadedLessonIds.join())
      changeFields(view, { downloadedLessonIds });
  }

  function reconcile(catalog: GuidedContentCatalog): Promise<void> {
    return reconciliations(async () => {
      await reconcileDevice(catalog);
      await countDownloads(catalog);
    }).catch(ignore);
  }

  const fetchAndStore = createShared(async () => {
    const fresh = await fetchCatalog();
    const stored = await loadStoredCatalog().catch(() => view.get().catalog);
    const merged = await retainRegionalDownloads(fresh, stored);
    hasFetched = true;
    // Nothing is deleted on the word of a catalog that the next start will not find.
    await storeCatalog(merged).then(() => reconcile(merged), ignore);
    return merged;
  });

  async function refreshCatalog({ deferPresentation = false }: RefreshOptions = {}) {
    const merged = await fetchAndStore();
    const { catalog } = view.get();
    // Someone whose first start was offline has nothing on screen that could be rearranged.
    const isFirst = catalog === EMPTY_GUIDED_CONTENT_CATALOG;
    present(deferPresentation && !isFirst ? retainCatalogPresentation(catalog, merged) : merged);
    return merged;
  }

  const refreshQuietly = () => void refreshCatalog({ deferPresentation: true }).catch(ignore);

  /** Answers whether the stored catalog was presented. */
  async function presentFirst(): Promise<boolean> {
    const stored = await loadStoredCatalog();
    if (!stored) await refreshCatalog();
    if (!stored || hasFetched) return false;
    present(stored);
    await reconcile(stored);
    return true;
  }

  return {
    refreshCatalog,
    refreshQuietly,
    refreshDownloads: () => countDownloads(view.get().catalog),
    async load() {
      const isFromDevice = await presentFirst().catch(() => false);
      changeFields(view, { isCatalogLoading: false });
      if (isFromDevice) refreshQuietly();
    },
  };
}

function ignore() {}
