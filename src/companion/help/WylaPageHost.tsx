import { useState } from "react";
import { TabContentInsetContext } from "@/core/kit/tabMetrics";
import { usePresence } from "@/core/kit/usePresence";
import { useSignal } from "@/core/state/signal";
import { ActiveHelp } from "./ActiveHelp";
import type { WylaHelpStore } from "./helpStore";
import { useHelpPresence } from "./useHelpPresence";

/** A withdrawn claim counts this much longer, so that he does not flicker between two pages. */
export const WYLA_HELP_HOLD_MS = 250;

/** The help of whichever page claimed it last. */
export function WylaPageHost({ store }: { store: WylaHelpStore }) {
  const claim = useSignal(store.page);
  const [last, setLast] = useState(claim);
  if (claim && claim !== last) setLast(claim);
  const isHeld = usePresence(claim !== null, WYLA_HELP_HOLD_MS);
  const { visible, isDrawn } = useHelpPresence(isHeld && Boolean(last?.topic), last?.replaced ?? false);
  if (!isDrawn || !last?.topic) return null;
  return (
    <TabContentInsetContext value={last.footer}>
      <ActiveHelp
        {...last}
        claimed={claim !== null}
        page={last.id}
        pageView={last.view}
        store={store}
        topic={last.topic}
        visible={visible}
      />
    </TabContentInsetContext>
  );
}
