import { use, useEffect, useLayoutEffect, useState } from "react";
import { useCards } from "@/cards/CardsProvider";
import { useWylaCardsFlow } from "@/chat/cards/useWylaCardsFlow";
import type { ChatEngine } from "@/chat/engine/chatEngine";
import { MEMORY_PREFIX } from "@/chat/thread/threadLines";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { AppPortal } from "@/core/kit/AppPortal";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { useOverlayScope } from "@/core/kit/overlayScope";
import { changeFields, useSignal } from "@/core/state/signal";
import { ChatContext } from "./ChatContext";
import { createChatStores } from "./chatParts";
import { ChatSheet } from "./ChatSheet";
import { createChat } from "./createChat";

/** The chat with the companion. Closed, it draws nothing, and keeps what was typed and the cards being made. */
export function SmartWylaHost({ engine }: { engine: ChatEngine }) {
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

  const isOpen = useSignal(engine.state, (state) => state.panel !== null);
  const scope = useOverlayScope(isOpen);
  const isGuarded = useDoubleTapGuard(isOpen);
  if (!isOpen && !isGuarded) return null;
  return (
    <AppPortal>
      {isOpen ? (
        <ChatContext value={chat}>
          <ChatSheet scope={scope} />
        </ChatContext>
      ) : null}
      {isGuarded ? <DoubleTapGuard /> : null}
    </AppPortal>
  );
}
