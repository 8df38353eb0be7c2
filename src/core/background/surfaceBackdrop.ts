import { createContext, use } from "react";

export type Backdrop = "canvas" | "scene";

/** What a card stands on: flat on the canvas, glass over the scene. */
export const SurfaceBackdropContext = createContext<Backdrop>("scene");

export function useSurfaceBackdrop(): Backdrop {
  return use(SurfaceBackdropContext);
}
