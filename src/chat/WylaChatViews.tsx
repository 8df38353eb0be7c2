import { useScreenAwake } from "@/core/kit/useScreenAwake";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useSignal } from "@/core/state/signal";
import type { ChatEngine } from "./engine/chatEngine";
import { WylaCommandPanel } from "./panel/WylaCommandPanel";
import { useChatEngine } from "./WylaChatProvider";

// From its first opening on it stays, with its draft and its job.
const SmartWylaHost = lazyDialog(() => import("./host/SmartWylaHost"), "SmartWylaHost", {
  // A lesson waits behind the wallet, a recitation behind a call, and a dialog that he helps with may hold a form.
  keepsPage({ engine }) {
    const { panel, request, page } = engine.state.get();
    return panel === "wallet" || request?.kind === "voice" || page?.overlay === true;
  },
});

/** The chat and the panel of its commands. They stand beside the navigator, where every store can be read. */
export function WylaChatViews() {
  const engine = useChatEngine();
  return engine && <Views engine={engine} />;
}

function Views({ engine }: { engine: ChatEngine }) {
  const isOpen = useSignal(engine.state, (chat) => chat.panel !== null);
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  useScreenAwake(isInCall, "wyla-call");
  return (
    <>
      <SmartWylaHost engine={engine} onDismiss={engine.onClose} visible={isOpen} />
      <WylaCommandPanel engine={engine} />
    </>
  );
}
