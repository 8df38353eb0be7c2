import { Asset } from "expo-asset";
import { useEffect, useState } from "react";
import { awaitArrival } from "./arrivals.web";

const MOST_TRIES = 10;
const RETRY_MS = 3000;

export const monospaceFont: string = "monospace";

/**
 * By the browser's own means. Expo's loader polls for each font, and writes them all into one style
 * sheet, which makes the browser load and lay out every one again when the icons' font joins them.
 */
export function useFonts(fonts: Record<string, number | string>): [isLoaded: boolean, error: Error | null] {
  const [result, setResult] = useState<[boolean, Error | null]>(() => [
    Object.keys(fonts).every((family) => findFace(family)?.status === "loaded"),
    null,
  ]);
  useEffect(() => {
    const loading = Promise.all(Object.entries(fonts).map(([family, source]) => loadFont(family, source)));
    void awaitArrival(loading);
    loading.then(
      () => setResult((before) => (before[0] ? before : [true, null])),
      (error: Error) => setResult([false, error]),
    );
  }, [fonts]);
  return result;
}

/** The address of each family. No style sheet names them, so whoever copies the page asks here. */
export const loadedFonts = new Map<string, string>();

/** The built page has begun with them before the app's code came. */
function findFace(family: string): FontFace | undefined {
  return [...document.fonts].find((face) => face.family === family);
}

/** What the start has asked for, by family. */
const asked = new Map<string, Promise<FontFace>>();

async function loadFont(family: string, source: number | string) {
  if (loadedFonts.has(family)) return;
  let { uri } = Asset.fromModule(source);
  const earlier = asked.get(family);
  if (earlier) {
    // The start is tried again. At the same address a browser would go on waiting for a request that stands still.
    uri += `?${Date.now()}`;
    const waiting = findFace(family);
    if (waiting) document.fonts.delete(waiting);
  }
  const face = loadFace(family, `url(${JSON.stringify(uri)})`, MOST_TRIES);
  const first = earlier ? Promise.any([earlier, face]) : face;
  asked.set(family, first);
  document.fonts.add(await first);
  loadedFonts.set(family, uri);
}

/** What breaks off on its way is asked for again: a poor line may be gone for a while. */
async function loadFace(family: string, source: string, tries: number): Promise<FontFace> {
  try {
    return await (findFace(family) ?? new FontFace(family, source)).load();
  } catch (error) {
    if (tries === 1) throw error;
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    return loadFace(family, source, tries - 1);
  }
}
