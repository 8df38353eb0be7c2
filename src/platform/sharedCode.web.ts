import { awaitArrival } from "./arrivals.web";

interface Bundler {
  __loadBundleAsync(path: string): Promise<void>;
}

/** The id of the link to it, and the address of every `import()` whose target lies in it. */
const SHARED_CODE = "shared-code";

/**
 * What several screens have in common is built into a file of its own, which grows with every screen.
 * `tools/buildWeb.mjs` takes it out of the start and leaves a link; here it comes with the first of them.
 */
export function loadSharedCodeOnDemand(): void {
  const shared = document.getElementById(SHARED_CODE)?.getAttribute("href");
  if (!shared) return;
  const bundler = globalThis as unknown as Bundler;
  const load = bundler.__loadBundleAsync;
  // In turn: a screen's code that is there without the shared code fails for good at the next try.
  async function loadWithShared(path: string) {
    await load(shared!);
    if (path !== SHARED_CODE) await load(path);
  }
  bundler.__loadBundleAsync = (path) => {
    const loading = loadWithShared(path);
    void awaitArrival(loading);
    return loading;
  };
}
