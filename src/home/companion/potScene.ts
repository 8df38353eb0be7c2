import type { ReactNode } from "react";
import { createSignal } from "@/core/state/signal";
import type { useIsletMeadow } from "@/garden/meadow/useIsletMeadow";

/** Wyla and a new flower: he is not there, may still come to it, or is at it. */
export type BloomTeller = "absent" | "near" | "showing";

type MeadowNews = Pick<ReturnType<typeof useIsletMeadow>, "celebrating" | "line" | "lineDone" | "lineShown">;

/**
 * Wyla is drawn deep in the scene, but touched and heard above it; this joins the two layers, and
 * the others on home that have to do with him.
 */
export function createPotScene() {
  return {
    picture: createSignal<ReactNode>(null),
    /** The plant that stands in the pot, and so not yet on the islet; undefined until that is known. */
    potId: createSignal<string | null | undefined>(undefined),
    bloom: createSignal<BloomTeller>("absent"),
    /** A notice tells of the flower in his place. */
    isBloomNoticeUp: createSignal(false),
    meadow: createSignal<MeadowNews | null>(null),
    /** The intention stands just over his head. */
    intentionHeight: createSignal(0),
    /** His bubble is up, in the intention's place. */
    isSpeaking: createSignal(false),
    /** So is a hint over his head. */
    isHinting: createSignal(false),
    /** It reaches up to the rounds. */
    coversRounds: createSignal(false),
    isStopDialogOpen: createSignal(false),
  };
}
