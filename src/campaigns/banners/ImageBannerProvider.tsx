/*
 * Gives the tree below it one signal, which starts as null and is filled by a separately loaded
 * keeper with the banner store and its view.
 */
import { createContext, type PropsWithChildren, use, useState } from "react";
import { lazyPart } from "@/core/launch/lazyPart";
import { createSignal, useSignal } from "@/core/state/signal";
import type { KeptBanners } from "./BannerKeeper";

const BannerKeeper = lazyPart(() => import("./BannerKeeper"), "BannerKeeper");

const keepNothing = (): KeptBanners => createSignal<ReturnType<KeptBanners["get"]>>(null);
/**
 * A reader outside the provider gets this default signal, which no keeper fills.
 */
const BannerContext = createContext(keepNothing());

export function ImageBannerProvider({ children }: PropsWithChildren) {
  const [kept] = useState(keepNothing);
  return (
    <BannerContext value={kept}>
      <BannerKeeper kept={kept} />
      {children}
    </BannerContext>
  );
}

/** Null until the first screen stands, and for good without a content server. */
export function useImageBanners() {
  return useSignal(use(BannerContext));
}
