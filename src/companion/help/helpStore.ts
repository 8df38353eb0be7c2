import type { RefObject } from "react";
import type { View } from "react-native";
import type { CompanionClipId } from "@/companion/voice/companionClips";
import type { PlayLine } from "@/companion/voice/companionVoice";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { WylaHelpCue, WylaHelpTopic } from "./helpCues";

/** What a place says about itself to the help. */
export interface HelpOffer {
  topic: WylaHelpTopic | null;
  /** With several, a tap opens a menu. */
  topics?: readonly WylaHelpCue[];
  /** What fits the moment. Once the place has been explained, he says this in place of the same explanation. */
  word?: CompanionClipId | null;
  /** It may greet a new user. */
  welcome: boolean;
  /** The companion is there in another form: no help shows, not even that of an older page. */
  replaced: boolean;
  /** It must not introduce itself. */
  holdHint?: boolean;
  /** A change starts the help anew. */
  contextKey?: string;
}

export interface WylaPageClaim extends HelpOffer {
  id: string;
  /** What the page keeps free at its bottom; the help is drawn outside the page and can't ask. */
  footer: number;
  /** Leads to the page's buttons. */
  view: RefObject<View | null>;
}

export type WylaHelpStore = ReturnType<typeof createWylaHelpStore>;

const describe = ({
  topic,
  topics = [],
  word = null,
  welcome,
  replaced,
  holdHint = false,
  contextKey,
  footer,
}: WylaPageClaim) => JSON.stringify([topic, topics, word, welcome, replaced, holdHint, contextKey, footer]);

/** The one voice that all help shares, and the page that the help stands on. */
export function createWylaHelpStore() {
  /** `owner` began what plays now, or what played last. */
  const slot = createSignal<{ voice: CompanionVoice | null; owner: symbol | null }>({
    voice: null,
    owner: null,
  });
  /** In the order in which they began; the last owns the page. */
  const claims = new Map<string, WylaPageClaim>();
  const page = createSignal<WylaPageClaim | null>(null);
  const explanation = createSignal<WylaHelpCue | null>(null);

  return {
    get: slot.get,
    subscribe: slot.subscribe,
    setVoice: (voice: CompanionVoice | null) => changeFields(slot, { voice }),
    play(owner: symbol, ...line: Parameters<PlayLine>): boolean {
      const { voice, owner: before } = slot.get();
      if (!voice) return false;
      changeFields(slot, { owner });
      const isAccepted = voice.play(...line);
      // A line that goes on sounding stays its owner's to stop.
      if (!isAccepted && slot.get().owner === owner)
        changeFields(slot, { owner: voice.active ? before : null });
      return isAccepted;
    },
    stop(owner: symbol): void {
      if (slot.get().owner !== owner) return;
      slot.get().voice?.stop();
      changeFields(slot, { owner: null });
    },
    toggleMuted: () => slot.get().voice?.toggleMuted(),

    /** What somebody has asked to hear about the place in front, until that answers. */
    explanation: explanation as ReadonlySignal<WylaHelpCue | null>,
    requestExplanation: explanation.set,

    page: page as ReadonlySignal<WylaPageClaim | null>,
    claimPage(id: string, offer: Omit<WylaPageClaim, "id"> | null): void {
      const known = claims.get(id);
      if (!offer) claims.delete(id);
      else if (!known || describe(known) !== describe({ ...offer, id })) claims.set(id, { ...offer, id });
      page.set([...claims.values()].at(-1) ?? null);
    },
  };
}
