import type { View } from "react-native";

const CONTROLS = "a[href], button, input, select, textarea, [tabindex]";

let holders = 0;
let headings = 0;
const entered = new Set<Element>();

/**
 * Until it is released, Tab goes round the topmost `aria-modal` layer and what was opened above it.
 * The keyboard's place moves into the layer and, afterwards, back to what opened it.
 */
export function keepTabInsideModal(): () => void {
  const opener = document.activeElement;
  let layer: HTMLElement | undefined;
  holders += 1;
  document.addEventListener("keydown", handleKey, true);
  // The layer, and then its content, may be drawn a moment later.
  const arrival = new MutationObserver(arrive);
  arrival.observe(document.body, { childList: true, subtree: true });
  arrive();

  function arrive() {
    if (!layer) {
      const top = topLayer();
      if (!top || entered.has(top)) return;
      layer = top;
      enter(layer);
    }
    if (nameByHeading(layer)) arrival.disconnect();
  }

  return () => {
    arrival.disconnect();
    holders -= 1;
    if (holders === 0) document.removeEventListener("keydown", handleKey, true);
    if (!layer) return;
    entered.delete(layer);
    layer.removeAttribute("role");
    layer.removeAttribute("aria-labelledby");
    giveBack(opener, layer.contains(document.activeElement));
  };
}

/** For a menu, which takes the keyboard's place by itself. */
export function returnFocusFromMenu(): () => void {
  const opener = document.activeElement;
  return () => giveBack(opener, document.activeElement?.closest("[role=menuitem]") != null);
}

/** The keyboard's place moves to the first control in there. */
export function focusControlIn(view: View | null): void {
  const element = view as unknown as HTMLElement | null;
  element?.querySelector<HTMLElement>(CONTROLS)?.focus({ preventScroll: true });
}

/** The keyboard and a screen reader go on from there. */
export function focusHeading(view: View | null): void {
  if (view) focusPlace(view as unknown as HTMLElement);
}

function giveBack(opener: Element | null, isInside: boolean): void {
  const isNowhere = document.activeElement === null || document.activeElement === document.body;
  // A field would bring up the keyboard of a phone.
  if ((isInside || isNowhere) && opener instanceof HTMLElement && !isField(opener)) {
    opener.focus({ preventScroll: true });
  }
}

function enter(layer: HTMLElement): void {
  entered.add(layer);
  layer.setAttribute("role", "dialog");
  const focused = document.activeElement;
  if (layer.contains(focused) || isField(focused)) return;
  focusPlace(layer);
}

/** For what is no control, and no stop of Tab. */
function focusPlace(element: HTMLElement): void {
  element.tabIndex = -1;
  element.style.outline = "none";
  element.focus({ preventScroll: true });
}

function nameByHeading(layer: HTMLElement): boolean {
  const heading = layer.querySelector("h1, h2, h3, [role=heading]");
  if (!heading) return false;
  heading.id ||= `dialog-heading-${(headings += 1)}`;
  layer.setAttribute("aria-labelledby", heading.id);
  return true;
}

function topLayer(): HTMLElement | undefined {
  return [...document.querySelectorAll<HTMLElement>('[aria-modal="true"]')].at(-1);
}

function isField(element: Element | null): boolean {
  return element !== null && element.matches("input, textarea");
}

function handleKey(event: KeyboardEvent) {
  if (event.key !== "Tab") return;
  const layer = topLayer();
  if (!layer) return;
  const isAbove = (node: Node | null) =>
    node !== null && (layer.compareDocumentPosition(node) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
  const all = [...document.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    (control) => isAbove(control) && isReachable(control),
  );
  // The ground behind a dialog closes it by touch; a keyboard has Escape.
  const inside = all.filter((control) => !isAsLargeAs(control, layer));
  const controls = inside.length > 0 ? inside : all;
  if (event.shiftKey) controls.reverse();
  const focused = document.activeElement;
  if (isAbove(focused) && focused !== controls.at(-1)) return;
  event.preventDefault();
  controls[0]?.focus();
}

function isAsLargeAs(control: HTMLElement, layer: HTMLElement): boolean {
  return control.offsetWidth >= layer.offsetWidth && control.offsetHeight >= layer.offsetHeight;
}

function isReachable(control: HTMLElement): boolean {
  return control.tabIndex >= 0 && !control.matches(":disabled") && control.getClientRects().length > 0;
}
