/**
 * `AccessibilityInfo` remembers its listeners here by their source text. Of several that are alike it
 * lets go only of the last, so the browser is asked itself.
 */
export function onReduceMotionChange(listener: (isReduced: boolean) => void): () => void {
  const setting = matchMedia("(prefers-reduced-motion: reduce)");
  const tell = ({ matches }: MediaQueryListEvent) => listener(matches);
  setting.addEventListener("change", tell);
  return () => setting.removeEventListener("change", tell);
}
