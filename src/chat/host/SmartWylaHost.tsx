import { use, useEffect, useLayoutEffect, useState } from "react";
import { useCards } from "@/cards/CardsProvider";
import { useWylaCardsFlow } from "@/chat/cards/useWylaCardsFlow";
import type { ChatEngine } from "@/chat/engine/chatEngine";
import { MEMORY_PREFIX } from "@/chat/thread/threadLines";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { useOverlayScope } from "@/core/dialogs/overlayScope";
import { useDialogGuard, useGuardedLayer } from "@/core/kit/LayerGuard";
import { changeFields } from "@/core/state/signal";
import { ChatContext } from "./ChatContext";
import { createChatStores } from "./chatParts";
import { ChatSheet } from "./ChatSheet";
import { createChat } from "./createChat";

interface Props {
  engine: ChatEngine;
  visible: boolean;
  onDismiss(): void;
}

/** The chat with the companion. Closed, it draws nothing, and keeps what was typed and the cards being made. */
export function SmartWylaHost({ engine, visible, onDismiss }: Props) {
  const wyla = use(SmartWylaContext);
  const [stores] = useState(() => createChatStores(engine, wyla));
  const flow = useWylaCardsFlow({
    askTerms: () => changeFields(stores.sheet, { consentRequest: { kind: "text", sends: true } }),
    lastLine: stores.thread.lastLine,
    onPickerChange: engine.onPickerChange,
    onSpent: engine.onSpent,
    onRemember: (text) => engine.onRemember(`${MEMORY_PREFIX}${Date.now()}`, text),
  });
  const [chat] = useState(() => createChat({ ...stores, flow }));
  useEffect(() => chat.start(), [chat]);

  const cardsEnabled = useCards((cards) => cards.settings.tabEnabled);
  useLayoutEffect(() => changeFields(chat.sheet, { cardsEnabled }), [cardsEnabled, chat]);

  const scope = useOverlayScope(visible);
  const guard = useDialogGuard(visible);
  useGuardedLayer(visible);
  if (!visible && !guard) return null;
  return (
    <AppPortal>
      {visible ? (
        <ChatContext value={chat}>
          <ChatSheet onDismiss={onDismiss} scope={scope} />
        </ChatContext>
      ) : null}
      {guard}
    </AppPortal>
  );
}
