import { useId, useLayoutEffect } from "react";

/** So far the marks over a line reach into the one above it. */
const MARKS = "0.26em";

/** A browser draws the lines that it hides, and under the last one that shows stood the marks of the next. */
export function useLineLimit(numberOfLines: number) {
  const id = useId();
  const onLayout = () => hideNextLine(document.getElementById(id));
  useLayoutEffect(onLayout);
  return { numberOfLines, id, onLayout };
}

function hideNextLine(text: HTMLElement | null): void {
  if (!text) return;
  text.style.clipPath = text.scrollHeight > text.clientHeight ? `inset(0 0 ${MARKS})` : "";
}
