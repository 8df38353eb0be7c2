import { useId, useLayoutEffect } from "react";

/** A browser cannot fit a text by itself, so the drawn text is measured: after each drawing, and when its room changes. */
export function useTextFit(minimumScale: number) {
  const id = useId();
  const onLayout = () => fit(document.getElementById(id), minimumScale);
  useLayoutEffect(onLayout);
  return { id, onLayout };
}

function fit(text: HTMLElement | null, minimumScale: number): void {
  if (!text) return;
  // Unlike a font size, this also shrinks nested texts of their own size.
  text.style.zoom = "";
  const { clientWidth, scrollWidth } = text;
  if (scrollWidth <= clientWidth) return;
  // Both widths are rounded; a hair too wide would end in dots.
  text.style.zoom = String(Math.max(minimumScale, (clientWidth - 2) / scrollWidth));
}
