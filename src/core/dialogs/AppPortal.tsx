import type { PropsWithChildren } from "react";
import { Portal } from "react-native-paper";
import { TabContentInsetContext, useTabContentInset } from "@/core/kit/tabMetrics";
import { OverlayScopeProvider, useEnclosingOverlayScope } from "./overlayScope";

/**
 * Draws its content above the screens, in the nearest `Portal.Host`: the one that stands directly
 * round the navigator, so that a dialog reads the same stores as its screen. What only the screen
 * knows is handed over here.
 */
export function AppPortal({ children }: PropsWithChildren) {
  const scope = useEnclosingOverlayScope();
  const inset = useTabContentInset();
  return (
    <Portal>
      <OverlayScopeProvider value={scope}>
        <TabContentInsetContext value={inset}>{children}</TabContentInsetContext>
      </OverlayScopeProvider>
    </Portal>
  );
}
