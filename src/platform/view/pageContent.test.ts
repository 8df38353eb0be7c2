/*
 * Plain objects stand in for native views, and the search runs over them from a mark inside the
 * front page. The area is a strip 64 wide at the left edge.
 */
import type { HostInstance } from "react-native";
import { findPageContent } from "./pageContent";

interface Drawn {
  tagName: string;
  children: Drawn[];
  parentElement?: Drawn;
  getBoundingClientRect(): object;
}

/**
 * Children are drawn first and get their parent here; the climb from the mark to its screen needs
 * that link.
 */
function draw(name: string, [x, y, width, height]: number[], ...children: Drawn[]): Drawn {
  const view = { tagName: `RN:${name}`, children, getBoundingClientRect: () => ({ x, y, width, height }) };
  for (const child of children) child.parentElement = view;
  return view;
}

test("on a phone only the front page counts, with its words and pictures, not with its ground", () => {
  const mark = draw("View", [0, 0, 0, 0]);
  const whole = [0, 0, 750, 1334];
  const front = draw(
    "RNSScreen",
    whole,
    draw("Image", whole),
    draw("View", [0, 300, 0, 0], mark, draw("Paragraph", [16, 300, 60, 20], draw("Text", [0, 0, 9, 9]))),
    draw(
      "View",
      [16, 400, 700, 60],
      draw("RNSVGSvgViewAndroid", [20, 410, 40, 40], draw("RNSVGPath", [20, 410, 40, 0])),
      draw("Paragraph", [600, 410, 90, 20]),
    ),
  );
  // The paragraph at y 100 lies in the strip too, so its absence below shows that the climb
  // stopped at the front screen.
  draw("RNSScreenStack", whole, draw("RNSScreen", whole, draw("Paragraph", [16, 100, 60, 20])), front);
  const found = findPageContent(
    mark as unknown as HostInstance,
    { x: 0, y: 0, width: 64, height: 1334 },
    null,
  );
  // The paragraph at x 600 starts beyond 64.
  expect(found.map(({ x, y }) => [x, y])).toEqual([
    [16, 300],
    [20, 410],
  ]);
});
