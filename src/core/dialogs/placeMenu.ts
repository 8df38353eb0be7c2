/** What a menu keeps free at both sides of the window. */
const EDGE = 8;

type MenuSide = { left: number; right: "auto" } | { left: "auto"; right: number };

/** The menu stands at the side of its anchor that has more room towards the middle. */
export function placeMenu(anchor: { x: number; width: number }, windowWidth: number) {
  const isAtEnd = anchor.x + anchor.width / 2 > windowWidth / 2;
  const distance = Math.max(EDGE, isAtEnd ? windowWidth - anchor.x - anchor.width : anchor.x);
  const side: MenuSide = isAtEnd ? { left: "auto", right: distance } : { left: distance, right: "auto" };
  return { side, maxWidth: windowWidth - distance - EDGE };
}
