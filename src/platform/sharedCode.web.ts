interface Bundler {
  __loadBundleAsync(path: string): Promise<void>;
}

/**
 * What several screens have in common is built into a file of its own, which grows with every screen.
 * `tools/buildWeb.mjs` takes it out of the start and leaves a link; here it comes with the first of them.
 */
export function loadSharedCodeOnDemand(): void {
  const shared = document.getElementById("shared-code")?.getAttribute("href");
  if (!shared) return;
  const bundler = globalThis as unknown as Bundler;
  const load = bundler.__loadBundleAsync;
  // In turn: a screen's code that is there without the shared code fails for good at the next try.
  bundler.__loadBundleAsync = (path) => load(shared).then(() => load(path));
}
