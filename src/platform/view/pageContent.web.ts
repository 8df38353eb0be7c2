import type { HostInstance } from "react-native";
import { meet } from "./meet";
import { getWindowSize, toWindowX, type WindowRect } from "./window";

const PRESSED = "a[href], button, input, select, textarea, [tabindex='0']";

export function findPageContent(
  mark: HostInstance | null,
  area: WindowRect,
  layer: HostInstance | null,
): WindowRect[] {
  const found: WindowRect[] = [];
  const range = document.createRange();
  const window = getWindowSize();
  const bodyX = toWindowX(0);
  const inWindow = ({ x, y, width, height }: DOMRect) => ({ x: x + bodyX, y, width, height });
  const isSeen = (element: Element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true });

  function visit(element: Element) {
    if (element === (layer as unknown)) return;
    const rect = inWindow(element.getBoundingClientRect());
    const size = rect.width * rect.height;
    if (size > 0 && !meet(rect, area)) return;
    // The page's own ground is no content, even where it takes touches.
    const isGround = size > 0.5 * window.width * window.height;
    // Nor are the shapes in a drawing of it, like the light in the night's sky.
    const isPicture = element.childNodes.length === 0 || element.matches("svg");
    if (isPicture || (element.matches(PRESSED) && !isGround)) {
      if (size > 0 && !isGround && isSeen(element)) found.push(rect);
      return;
    }
    for (const child of element.childNodes) {
      if (child instanceof Element) visit(child);
      else if (child.nodeType === Node.TEXT_NODE && isSeen(element)) addLines(child);
    }
  }
  /** The lines themselves, which are often shorter than the element that holds them. */
  function addLines(text: ChildNode) {
    range.selectNodeContents(text);
    for (const rect of range.getClientRects()) {
      const line = inWindow(rect);
      if (meet(line, area)) found.push(line);
    }
  }

  if (mark) visit(document.body);
  return found;
}
