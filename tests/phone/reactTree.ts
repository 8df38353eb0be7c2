/**
 * Short ways through what React has drawn. Its test renderer, for each view that it is asked about, looks through
 * the whole tree whether that is the present one, and this took a fifth of a test's time. These read React's own
 * records instead; should a later version keep them otherwise, every test of the phone fails here.
 */
import type { ReactTestInstance } from "react-test-renderer";

export interface View {
  type: string;
  props: Record<string, any>;
  children: (View | { text: string })[];
}

/** A component that is drawn. Of some React keeps two, one of them for its next drawing. */
interface Fiber {
  return: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
  stateNode: any;
}

interface Handle {
  _fiber: Fiber;
  _currentFiber(): Fiber;
}

/** The outermost views, each with all that lies in it. */
export function viewsOf(root: ReactTestInstance): View[] {
  return reactRootOf(root).containerInfo.children;
}

/** Lets `find` ask the renderer for anything, as long as it changes nothing. */
export function search<T>(root: ReactTestInstance, find: () => T): T {
  const present = new Set<Fiber>();
  const waiting = [reactRootOf(root).current];
  while (waiting.length > 0) {
    const fiber = waiting.pop()!;
    present.add(fiber);
    for (const next of [fiber.sibling, fiber.child]) if (next) waiting.push(next);
  }

  const handles = Object.getPrototypeOf(root) as Handle;
  const slowly = handles._currentFiber;
  handles._currentFiber = function (this: Handle) {
    const known = [this._fiber, this._fiber.alternate].find((fiber) => fiber && present.has(fiber));
    return known ?? slowly.call(this);
  };
  try {
    return find();
  } finally {
    handles._currentFiber = slowly;
  }
}

function reactRootOf(root: ReactTestInstance): { current: Fiber; containerInfo: { children: View[] } } {
  let fiber = (root as unknown as Handle)._fiber;
  while (fiber.return) fiber = fiber.return;
  return fiber.stateNode;
}
