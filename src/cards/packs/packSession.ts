import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { createSignal } from "@/core/state/signal";
import type { PackCatalog } from "./packCatalog";
import { fetchPackCatalogPayload } from "./packClient";
import { packFailureReason } from "./sendPackRequest";
import { clearStoredPackCatalog, loadStoredPackCatalog, saveStoredPackCatalog } from "./storedPackCatalog";
import { loadPackCovers, mergePackCovers, savePackCovers } from "./storedPackCovers";
import { loadPackExperiments, savePackExperiments } from "./storedPackExperiments";

/** The catalog of this run of the app, and what is kept of it for the next. */
export function createPackSession() {
  const covers = loadedOnce(loadPackCovers);
  const experiments = loadedOnce(loadPackExperiments);
  const stored = loadedOnce(loadStoredPackCatalog);
  const storing = createQueue();
  const beginAnswer = createLatest();
  let current: PackCatalog | null = null;
  let hasFailed = false;

  async function keepCovers(catalog: PackCatalog) {
    const known = await covers.load();
    const merged = mergePackCovers(known, catalog);
    if (isSame(merged, known)) return;
    covers.set(merged);
    await savePackCovers(merged);
  }

  async function keepExperiments({ experiments: arms }: PackCatalog) {
    if (!arms) return;
    const known = await experiments.load();
    if (isSame(arms, known.experiments)) return;
    const record = { seed: known.seed, experiments: arms };
    experiments.set(record);
    await savePackExperiments(record);
  }

  function keepCatalog(catalog: PackCatalog, payload: unknown) {
    const isLatest = beginAnswer();
    return storing(async () => {
      const known = await stored.load();
      const body = await saveStoredPackCatalog(payload, known?.body ?? null);
      if (body !== null && isLatest()) stored.set({ catalog, body });
    });
  }

  function dropCatalog() {
    beginAnswer();
    stored.set(null);
    return storing(clearStoredPackCatalog);
  }

  const requestCatalog = createShared(async () => {
    try {
      const { catalog: answer, payload } = await fetchPackCatalogPayload();
      // What has not changed stays the same object: screens ask at each return, and would draw all of it again.
      // After a failure they wait for another one, to know that it is over.
      const catalog = current && !hasFailed && isSame(answer, current) ? current : answer;
      hasFailed = false;
      current = catalog;
      void keepCovers(catalog);
      void keepExperiments(catalog);
      void keepCatalog(catalog, payload);
      return catalog;
    } catch (error) {
      hasFailed = true;
      if (packFailureReason(error) === "region") void dropCatalog();
      throw error;
    }
  });

  return {
    covers,
    experiments,
    stored,
    requestCatalog,
    sessionPackCatalog: () => current,
    loadPackCatalog: async () => current ?? requestCatalog().catch(() => null),
  };
}

/** Undefined until it is loaded. A value that is set meanwhile is newer than the one being read. */
function loadedOnce<T>(read: () => Promise<T>) {
  const value = createSignal<T | undefined>(undefined);
  let reading: Promise<void> | undefined;
  return {
    ...value,
    async load(): Promise<T> {
      await (reading ??= read().then((found) => value.update((held) => (held === undefined ? found : held))));
      return value.get() as T;
    },
  };
}

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b);

export const packSession = createPackSession();
export const { requestCatalog, sessionPackCatalog, loadPackCatalog } = packSession;
