/*
 * Creates the command panel and decides which of its notices and dialogs may show at a time. The
 * engine's state tells whether the chat, the memory or a recoverable request is there; the panel's
 * state brings the notice and the question. While the memory or the recovery dialog is open, the
 * rest is held back but kept in state, so it can appear once that dialog closes.
 */
import { useEffect, useState } from "react";
import type { ChatEngine } from "@/chat/engine/chatEngine";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { createCommandPanel } from "./commandPanel";
import { ConfirmationDialog } from "./ConfirmationDialog";
import { MemoryDialog } from "./MemoryDialog";
import { ReceiptNotice, RecoveryNotice } from "./panelNotices";

const texts = appStrings.smartWyla.control;

/** Above everything else: the question before a deletion, receipts, the memory, and a lost request. */
export function WylaCommandPanel({ engine }: { engine: ChatEngine }) {
  // Made in an initializer so that one panel, with its record of seen entries, lasts across
  // renders.
  const [panel] = useState(() =>
    createCommandPanel({
      beforeExecute: (plan) => engine.beforeExecute(plan),
      onDecision: (plan, text) => engine.onDecision(plan, text),
      // Read at the moment of the call, because a value from rendering would go stale inside this
      // lasting panel.
      isConversationOpen: () => engine.state.get().panel === "chat",
    }),
  );
  const conversationOpen = useSignal(engine.state, (chat) => chat.panel === "chat");
  const memoryVisible = useSignal(engine.state, (chat) => chat.memoryVisible);
  const recoverable = useSignal(engine.state, (chat) => chat.recoverable);
  const notice = useSignal(panel.state, (state) => state.notice);
  const question = useSignal(panel.state, (state) => state.question);
  const [isRecoveryOpen, setRecoveryOpen] = useState(false);
  // Set during rendering, so the dialog closes without first being drawn for a request that is
  // gone. The condition is false on the next pass, which ends the repetition.
  if (isRecoveryOpen && !recoverable) setRecoveryOpen(false);
  const isFree = !memoryVisible && !isRecoveryOpen;
  const isAsking = isFree && question !== null;

  // `watch` returns its own stop function, which React runs as the cleanup.
  useEffect(() => panel.watch(), [panel]);
  useEffect(() => {
    // Otherwise a notice hidden by the open chat would come back when it closes.
    if (conversationOpen) panel.clearNotice();
  }, [conversationOpen, panel]);
  useEffect(() => {
    if (!isAsking) return;
    // The cleanup pairs each true with a false, also when the question is hidden or this unmounts.
    engine.onConfirmationChange(true);
    return () => engine.onConfirmationChange(false);
  }, [isAsking, engine]);

  function closeRecoveryAnd(decide: () => unknown) {
    return () => {
      setRecoveryOpen(false);
      decide();
    };
  }

  return (
    <>
      {recoverable && isFree && !notice && (
        <RecoveryNotice conversationOpen={conversationOpen} onOpen={() => setRecoveryOpen(true)} />
      )}
      {notice && isFree && !conversationOpen && (
        <ReceiptNotice key={notice.id} notice={notice} panel={panel} />
      )}
      <FreshGlassDialog
        actions={[
          { label: texts.recover, tone: "primary", onPress: closeRecoveryAnd(() => engine.onRecover()) },
          { label: texts.abandon, onPress: closeRecoveryAnd(() => engine.onAbandon()) },
        ]}
        description={texts.recoveryExplanation}
        icon="restore"
        onDismiss={() => setRecoveryOpen(false)}
        title={texts.recover}
        visible={isRecoveryOpen}
      />
      <ConfirmationDialog panel={panel} question={question} visible={isAsking} />
      <MemoryDialog onClose={() => engine.onCloseMemory()} panel={panel} visible={memoryVisible} />
    </>
  );
}
