import { Asset } from "expo-asset";
import { useEffect, useState } from "react";

/**
 * By the browser's own means. Expo's loader polls for each font, and writes them all into one style
 * sheet, which makes the browser load and lay out every one again when the icons' font joins them.
 */
export function useFonts(fonts: Record<string, number | string>): [isLoaded: boolean, error: Error | null] {
  const [result, setResult] = useState<[boolean, Error | null]>([false, null]);
  useEffect(() => {
    Promise.all(Object.entries(fonts).map(([family, source]) => loadFont(family, source))).then(
      () => setResult([true, null]),
      (error: Error) => setResult([false, error]),
    );
  }, [fonts]);
  return result;
}

const loaded = new Set<string>();

async function loadFont(family: string, source: number | string) {
  if (loaded.has(family)) return;
  const face = new FontFace(family, `url(${JSON.stringify(Asset.fromModule(source).uri)})`);
  document.fonts.add(await face.load());
  loaded.add(family);
}
