import { createSignal, type ReadonlySignal } from "@/core/state/signal";

/** Which dialogs and sheets are open, and which of them is on top. */
interface OverlayRegistry {
  /** The id of the top overlay, or null while none is open. */
  top: ReadonlySignal<string | null>;
  /** Returns the function that takes the overlay out again. */
  add(id: string, depth: number): () => void;
  /** Something of the system lies over the app: no overlay is on top until it is released. */
  block(): () => void;
}

export function createOverlayRegistry(): OverlayRegistry {
  const entries = new Map<string, { depth: number; order: number }>();
  const top = createSignal<string | null>(null);
  let order = 0;

  function chooseTop() {
    const [first] = [...entries].sort(
      ([, one], [, other]) => other.depth - one.depth || other.order - one.order,
    );
    top.set(first?.[0] ?? null);
  }

  function add(id: string, depth: number) {
    const entry = { depth, order: ++order };
    entries.set(id, entry);
    chooseTop();
    return () => {
      if (entries.get(id) !== entry) return;
      entries.delete(id);
      chooseTop();
    };
  }

  return { top, add, block: () => add(`native-${order + 1}`, Number.MAX_SAFE_INTEGER) };
}
