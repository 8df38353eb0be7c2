import type { TextStyle } from "react-native";
import type { ReactTestInstance } from "react-test-renderer";
import { reportFault } from "./faults";
import { type View, viewsOf } from "./reactTree";

export const WINDOW = { width: 390, height: 844, scale: 3, fontScale: 1 };
const ROW_HEIGHT = 48;

const told = new WeakSet<View>();

/**
 * Does with the drawn views what Android would: refuses what it cannot draw, tells new views their
 * size and pictures that they are loaded. Nothing is measured here: a view is as large as its style says, else as the window
 * when it stretches, else as a row. Answers whether a view was told.
 */
export function drawViews(root: ReactTestInstance): boolean {
  const waiting: View[] = [];
  function visit(view: View | { text: string }, host: string) {
    if ("text" in view) {
      if (host !== "Text" && host !== "TextInput")
        reportFault(`"${view.text}" stands in a ${host}, outside a text`);
      return;
    }
    const { type, props } = view;
    if (type === "Text" || type === "TextInput") checkFont(styleOf(view));
    if ((props.onLayout || isPicture(view)) && !told.has(view)) waiting.push(view);
    for (const child of view.children) visit(child, type);
  }
  for (const view of viewsOf(root)) visit(view, "root");

  for (const view of waiting) {
    told.add(view);
    const layout = frameOf(styleOf(view));
    const event = { nativeEvent: { layout, source: layout }, persist() {} };
    view.props.onLayout?.(event);
    if (isPicture(view)) for (const name of ["onLoad", "onLoadEnd", "onDisplay"]) view.props[name]?.(event);
  }
  return waiting.length > 0;
}

function isPicture(view: View): boolean {
  return view.type.endsWith("Image");
}

/** A font that is loaded at run time is registered as normal only. */
function checkFont({ fontFamily, fontWeight, fontStyle }: TextStyle) {
  if (fontFamily && (fontWeight === "bold" || Number(fontWeight) >= 700 || fontStyle === "italic"))
    reportFault(`Android draws ${fontFamily} in the system's font when it is asked for bold or italic`);
}

function frameOf({ width, height, flex, flexGrow, position }: TextStyle) {
  const stretches = flex || flexGrow || position === "absolute";
  return {
    x: 0,
    y: 0,
    width: typeof width === "number" ? width : WINDOW.width,
    height: typeof height === "number" ? height : stretches ? WINDOW.height : ROW_HEIGHT,
  };
}

function styleOf(view: View): TextStyle {
  return Object.assign({}, ...[view.props.style].flat(Infinity));
}
