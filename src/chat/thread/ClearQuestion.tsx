/*
 * Asks for confirmation before the summary is cleared, either alone or together with the talk.
 * Both danger actions call the same clearSummary with a different flag. A true result closes the
 * dialog, and a false one leaves it open with an error footnote, so the user can try again.
 */
import { useState } from "react";
import { useChat } from "@/chat/host/ChatContext";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";

const { clearQuestion: texts, control } = appStrings.smartWyla;

/** Whether the conversation goes with its card for revision. */
export function ClearQuestion({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { engine, clearSummary } = useChat();
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const [hasFailed, setFailed] = useState(false);
  // The component stays mounted while hidden, so the failure is reset here; otherwise the old
  // error would show at the next opening.
  function close() {
    setFailed(false);
    onClose();
  }
  const clear = (label: string, withTalk: boolean) => ({
    label,
    tone: "danger" as const,
    disabled: isBusy,
    onPress: () => void clearSummary(withTalk).then((isDone) => (isDone ? close() : setFailed(true))),
  });
  return (
    <FreshGlassDialog
      actions={[
        { label: appStrings.common.cancel, tone: "primary", onPress: close },
        clear(texts.card, false),
        clear(texts.all, true),
      ]}
      description={texts.description}
      icon="delete-outline"
      onDismiss={close}
      title={texts.title}
      visible={visible}
    >
      {hasFailed && <SettingsFootnote tone="error">{control.failed}</SettingsFootnote>}
    </FreshGlassDialog>
  );
}
