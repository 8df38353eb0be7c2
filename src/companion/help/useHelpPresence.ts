/*
 * Decides whether the help is visible and whether it still has to be drawn, from the offer, the
 * settings and what lies over it.
 */
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { usePresence } from "@/core/kit/usePresence";
import { useWylaHelpPreferences } from "./helpPreferences";

/** What covers the help takes it away at once; for any other reason it fades. */
export function useHelpPresence(isOffered: boolean, isReplaced: boolean) {
  const { preferences, ready } = useWylaHelpPreferences();
  const isChatOpen = useSmartWyla((wyla) => wyla.visible);
  const isCovered = !useIsTopOverlayScope() || isChatOpen || isReplaced;
  const isTyping = useKeyboardInset() > 0;
  // Waiting for `ready` keeps the defaults, which allow help, from showing it briefly to a user
  // who has switched it off.
  const visible = isOffered && !isCovered && !isTyping && ready && preferences.showInPages;
  return { visible, isDrawn: usePresence(visible) && !isCovered };
}
