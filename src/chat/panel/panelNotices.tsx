import { useSafeAreaInsets } from "react-native-safe-area-context";
import { WYLA_CHAT_HEADER_HEIGHT } from "@/chat/look/WylaChatHeader";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { CommandPanel, PanelNotice } from "./commandPanel";

const RECEIPT_MS = 8000;
/** What the thread leaves free at its top, so that its first line can be read below `RecoveryNotice`. */
export const RECOVERY_NOTICE_ROOM = 48;

const texts = appStrings.smartWyla.control;

/** What was just done while the chat was closed. */
export function ReceiptNotice({ notice, panel }: { notice: PanelNotice; panel: CommandPanel }) {
  // At the very top, where it leaves the timer's digits and a page's first row free.
  const place = useNoticePlace(space.xs);
  const busy = useSignal(panel.state, (state) => state.busy);
  const { text, undoTarget } = notice;
  // The bar reports a press on its action as a dismissal too.
  const action = undoTarget
    ? { label: texts.undo, onPress: () => void panel.undo(undoTarget) }
    : { label: texts.close };
  return (
    <AppPortal>
      <AppSnackbar
        action={{ ...action, disabled: busy }}
        duration={RECEIPT_MS}
        onDismiss={panel.clearNotice}
        visible
        wrapperStyle={place}
      >
        {isolateLatin(text)}
      </AppSnackbar>
    </AppPortal>
  );
}

/** It stays until the request is recovered or given up. */
export function RecoveryNotice({
  conversationOpen,
  onOpen,
}: {
  conversationOpen: boolean;
  onOpen: () => void;
}) {
  // Under any page's header, whose buttons it would block for good.
  const place = useNoticePlace(space.xl + WYLA_CHAT_HEADER_HEIGHT);
  const isUncovered = useIsTopOverlayScope(null);
  // Portals lie in the order of their mounting: once the chat's sheet is there, this one mounts again.
  return (
    <AppPortal key={String(conversationOpen && !isUncovered)}>
      <AppSnackbar
        action={{ label: texts.recover, onPress: onOpen }}
        duration={Infinity}
        onDismiss={() => {}}
        visible
        wrapperStyle={place}
      >
        {texts.recoveryHint}
      </AppSnackbar>
    </AppPortal>
  );
}

/** The foot is taken: by the composer, a session's buttons and home's own notices. */
function useNoticePlace(fromTop: number) {
  return { bottom: "auto", top: useSafeAreaInsets().top + fromTop } as const;
}
