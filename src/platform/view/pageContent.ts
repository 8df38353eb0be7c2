import type { HostInstance } from "react-native";
import { meet } from "./meet";
import { getWindowRect, getWindowSize, type WindowRect } from "./window";

type PageView = Pick<HostInstance, "children" | "getBoundingClientRect" | "parentElement" | "tagName">;

/**
 * What there is to read or press inside `area`, on the page that `mark` stands on. `layer` lies over
 * the page and does not count.
 *
 * A phone does not tell what answers a touch. But whatever does so shows a word, an icon or a
 * picture, and these are the views that hold no others.
 */
export function findPageContent(
  mark: HostInstance | null,
  area: WindowRect,
  _layer: HostInstance | null,
): WindowRect[] {
  const found: WindowRect[] = [];
  const window = getWindowSize();
  function visit(view: PageView) {
    const rect = getWindowRect(view);
    if (!rect) return;
    const size = rect.width * rect.height;
    // A view without a size may still hold some that have one.
    if (size > 0 && !meet(rect, area)) return;
    const isWhole = /:(Paragraph|RNSVGSvgView\w*)$/.test(view.tagName);
    if (!isWhole && view.children.length > 0) for (const child of view.children) visit(child as PageView);
    // The page's own ground is no content.
    else if (size > 0 && size < 0.5 * window.width * window.height) found.push(rect);
  }

  let page: PageView | null = mark;
  // Pages behind the front one keep their layout, so only its own screen may be searched.
  while (page && !page.tagName?.endsWith("Screen")) page = page.parentElement as PageView | null;
  if (page) visit(page);
  return found;
}
