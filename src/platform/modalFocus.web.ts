/**
 * Holds Tab inside the topmost modal layer with one capturing key listener, which all holders
 * share through a count. Layer and controls are looked up afresh at each press.
 */
const CONTROLS = "a[href], button, input, select, textarea, [tabindex]";

let holders = 0;

/** Until it is released, Tab goes round the topmost `aria-modal` layer and what was opened above it. */
export function keepTabInsideModal(): () => void {
  holders += 1;
  document.addEventListener("keydown", handleKey, true);
  return () => {
    // Call each release once: a second call would count down for another holder.
    holders -= 1;
    if (holders === 0) document.removeEventListener("keydown", handleKey, true);
  };
}

function handleKey(event: KeyboardEvent) {
  if (event.key !== "Tab") return;
  const layer = [...document.querySelectorAll('[aria-modal="true"]')].at(-1);
  if (!layer) return;
  // What lies inside the layer also counts as following it; the layer itself does not.
  const isAbove = (node: Node | null) =>
    node !== null && (layer.compareDocumentPosition(node) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;
  const controls = [...document.querySelectorAll<HTMLElement>(CONTROLS)].filter(
    (control) => isAbove(control) && isReachable(control),
  );
  // With A, B, C and Shift, the order is C, B, A: from A, now the last, focus wraps to C.
  if (event.shiftKey) controls.reverse();
  const focused = document.activeElement;
  if (isAbove(focused) && focused !== controls.at(-1)) return;
  event.preventDefault();
  controls[0]?.focus();
}

function isReachable(control: HTMLElement): boolean {
  return control.tabIndex >= 0 && !control.matches(":disabled") && control.getClientRects().length > 0;
}
