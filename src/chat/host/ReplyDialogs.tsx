import { StyleSheet } from "react-native";
import { PictureViewer } from "@/chat/attachments/PictureViewer";
import type { TranscriptItem } from "@/chat/engine/transcript";
import { WylaReportAction } from "@/companion/report/WylaReportAction";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { usePresence } from "@/core/kit/usePresence";
import { changeFields, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { canShareText } from "@/platform/share";
import { useChat } from "./ChatContext";

const texts = appStrings.smartWyla.chat.reply;
const COPIED_MS = 2000;

/** What opens over the thread from one of its lines. */
export function ReplyDialogs() {
  const { engine, sheet, copy, share, report } = useChat();
  const { report: request, heldReply, isCopyTold, viewer } = useSignal(sheet);
  const isDialogDrawn = usePresence(heldReply !== null);
  const dismiss = () => changeFields(sheet, { heldReply: null });
  const action = (label: string, run: (line: TranscriptItem) => unknown) => ({
    label,
    tone: "choice" as const,
    onPress() {
      dismiss();
      if (heldReply) run(heldReply);
    },
  });
  return (
    <>
      {request ? (
        <WylaReportAction
          answer={request.answer}
          key={request.key}
          onOpen={() => engine.state.get().active && engine.onInterrupt()}
          // While the user writes the report, silence ends no call.
          onOpenChange={engine.onComposeChange}
          openOnMount
          question={request.question}
          source="conversation"
          trigger="none"
        />
      ) : null}
      {isDialogDrawn ? (
        <AppPortal>
          <GlassDialog
            actions={[
              action(texts.copy, copy),
              ...(canShareText() ? [action(texts.share, share)] : []),
              action(texts.report, report),
            ]}
            onDismiss={dismiss}
            title={texts.title}
            visible={heldReply !== null}
          />
        </AppPortal>
      ) : null}
      <AppSnackbar
        duration={COPIED_MS}
        onDismiss={() => changeFields(sheet, { isCopyTold: false })}
        visible={isCopyTold}
        wrapperStyle={styles.aboveComposer}
      >
        {texts.copied}
      </AppSnackbar>
      {viewer ? <PictureViewer {...viewer} onClose={() => changeFields(sheet, { viewer: null })} /> : null}
    </>
  );
}

const styles = StyleSheet.create({ aboveComposer: { bottom: 112 } });
