import { useState } from "react";
import { ActiveHelp } from "./ActiveHelp";
import type { HelpOffer, WylaHelpStore } from "./helpStore";
import { useHelpPresence } from "./useHelpPresence";

/** The page's help is gone while a dialog is open, so a dialog brings its own. */
export function DialogHelp({
  store,
  offer,
  active,
}: {
  store: WylaHelpStore;
  offer: HelpOffer;
  active: boolean;
}) {
  const { visible, isDrawn } = useHelpPresence(active && offer.topic !== null, offer.replaced);
  // The one he fades out with.
  const [topic, setTopic] = useState(offer.topic);
  if (offer.topic && offer.topic !== topic) setTopic(offer.topic);
  if (!isDrawn || !topic) return null;
  return <ActiveHelp {...offer} key={offer.contextKey ?? ""} store={store} topic={topic} visible={visible} />;
}
