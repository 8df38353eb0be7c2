import { createContext, type PropsWithChildren, use, useEffect, useId, useLayoutEffect } from "react";
import { useSignal } from "@/core/state/signal";
import { keepTabInsideModal } from "@/platform/view/modalFocus";
import { createOverlayRegistry } from "./overlayRegistry";

export interface OverlayScope {
  id: string;
  /** 1 for an overlay that stands inside no other. */
  depth: number;
}

const registry = createOverlayRegistry();
const OverlayScopeContext = createContext<OverlayScope | null>(null);

/** An overlay's own scope, which counts as open while `active`. */
export function useOverlayScope(active: boolean): OverlayScope {
  const id = useId();
  const depth = (use(OverlayScopeContext)?.depth ?? 0) + 1;
  // Before the frame is drawn, so that what floats on the page goes in the same one.
  useLayoutEffect(() => (active ? registry.add(id, depth) : undefined), [active, depth, id]);
  useEffect(() => (active ? keepTabInsideModal() : undefined), [active]);
  return { id, depth };
}

/** Stands inside the layer in which an overlay's content is drawn. */
export function OverlayScopeProvider({ value, children }: PropsWithChildren<{ value: OverlayScope | null }>) {
  return <OverlayScopeContext value={value}>{children}</OverlayScopeContext>;
}

export function useEnclosingOverlayScope(): OverlayScope | null {
  return use(OverlayScopeContext);
}

export function useIsInOverlayScope(): boolean {
  return use(OverlayScopeContext) !== null;
}

/** Whether no overlay lies above this one; outside every overlay, or for null: whether none is open. */
export function useIsTopOverlayScope(scope?: OverlayScope | null): boolean {
  const enclosing = use(OverlayScopeContext);
  const id = (scope === undefined ? enclosing : scope)?.id ?? null;
  return useSignal(registry.top, (top) => top === id);
}

export function isAnyOverlayOpen(): boolean {
  return registry.top.get() !== null;
}

/** Held while the system shows a sheet of its own over the app. */
export const blockOverlayHelpers = registry.block;
