import { useSafeAreaInsets } from "react-native-safe-area-context";
import { WYLA_CHAT_HEADER_HEIGHT } from "@/chat/look/WylaChatHeader";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { AppPortal } from "@/core/kit/AppPortal";
import { AppSnackbar } from "@/core/kit/AppSnackbar";
import { useIsTopOverlayScope } from "@/core/kit/overlayScope";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { space } from "@/core/kit/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { CommandPanel, PanelNotice } from "./commandPanel";

const RECEIPT_MS = 8000;

const texts = appStrings.smartWyla.control;

/** What was just done while the chat was closed. */
export function ReceiptNotice({ notice, panel }: { notice: PanelNotice; panel: CommandPanel }) {
  const bottom = useTabContentInset();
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
        wrapperStyle={{ bottom }}
      >
        {isolateLatin(text)}
      </AppSnackbar>
    </AppPortal>
  );
}

/** It stays until the request is recovered or given up, so it keeps clear of the tabs and the composer. */
export function RecoveryNotice({
  conversationOpen,
  onOpen,
}: {
  conversationOpen: boolean;
  onOpen: () => void;
}) {
  const bottom = useTabContentInset();
  const isUncovered = useIsTopOverlayScope(null);
  const underChatHeader = useSafeAreaInsets().top + space.xl + WYLA_CHAT_HEADER_HEIGHT;
  // Portals lie in the order of their mounting: once the chat's sheet is there, this one mounts again.
  return (
    <AppPortal key={String(conversationOpen && !isUncovered)}>
      <AppSnackbar
        action={{ label: texts.recover, onPress: onOpen }}
        duration={Infinity}
        onDismiss={() => {}}
        visible
        wrapperStyle={conversationOpen ? { bottom: "auto", top: underChatHeader } : { bottom }}
      >
        {texts.recoveryHint}
      </AppSnackbar>
    </AppPortal>
  );
}
