/*
 * Lets a page or dialog offer help by rendering one element that takes no space. The topic is
 * checked first; then the offer goes to DialogHelp inside an overlay or, on a page, into the
 * shared store as a claim under the component's own id. The claim follows focus, offer and footer,
 * and is withdrawn on unmount.
 */
import { useIsFocused } from "expo-router";
import { useId, useLayoutEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useOverlayAccessory } from "@/core/dialogs/overlayAccessory";
import { useIsInOverlayScope } from "@/core/dialogs/overlayScope";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { lazyPart } from "@/core/launch/lazyPart";
import { validHelpTopic } from "./helpCues";
import type { HelpOffer, WylaHelpStore } from "./helpStore";
import { useWylaHelpStore } from "./WylaHelpProvider";

const DialogHelp = lazyPart(() => import("./DialogHelp"), "DialogHelp");

interface Props extends Partial<Omit<HelpOffer, "topic">> {
  topic?: string | null;
  /** Off while the place is busy or shows something else. */
  active?: boolean;
}

/** Offers Wyla's help for the page or dialog that it stands in. It takes no room there. */
export function WylaHelp({ active = true, ...props }: Props) {
  const store = useWylaHelpStore();
  return store ? <PlacedHelp {...props} active={active} store={store} /> : null;
}

function PlacedHelp({ store, active, ...props }: Props & { store: WylaHelpStore; active: boolean }) {
  const hasDialog = useOverlayAccessory() !== null;
  const isInOverlay = useIsInOverlayScope();
  const topic = validHelpTopic(
    props.topic,
    useSmartWyla((wyla) => wyla.enabled),
  );
  const offer = { ...props, topic, welcome: props.welcome ?? false, replaced: props.replaced ?? false };
  const Host = hasDialog || isInOverlay ? DialogHelp : PageClaim;
  return <Host active={active} offer={offer} store={store} />;
}

/** On a page one figure serves all, and stays through a change of page: `WylaPageHost` draws it. */
function PageClaim({ store, offer, active }: { store: WylaHelpStore; offer: HelpOffer; active: boolean }) {
  const id = useId();
  const footer = useTabContentInset();
  const view = useRef<View>(null);
  // A replaced place claims even without a topic, since only the last claim counts and this one
  // has to outrank an older page's help.
  const claims = useIsFocused() && (offer.replaced || (active && offer.topic !== null));
  // The offer can be a new object after a render with the same contents. The store compares the
  // contents and keeps the claim it knows, so this may run often.
  useLayoutEffect(
    () => store.claimPage(id, claims ? { ...offer, footer, view } : null),
    [claims, footer, id, offer, store],
  );
  // Withdrawal stands apart from the effect above. As that effect's cleanup it would delete and
  // add the claim at each change, which moves it to the end of the order and so in front of newer
  // pages.
  useLayoutEffect(() => () => store.claimPage(id, null), [id, store]);
  return <View collapsable={false} ref={view} style={styles.view} />;
}

const styles = StyleSheet.create({
  view: { height: 0, pointerEvents: "none", position: "absolute", width: 0 },
});
