/*
 * Wraps the sheet in a dialog that can be swiped away and settles who owns a vertical drag. The
 * sheet reports its scroll offset upwards, and the dialog reads it when a drag begins: near the
 * top the drag may move the dialog, further down it belongs to the list.
 */
import { type ReactNode, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import type { AmbientAudio } from "@/sound/mixer/ambientAudio";
import { AmbientAudioSheet } from "./AmbientAudioSheet";
import { getSheetLayout, SHEET_WIDTH } from "./sheetLayout";

interface Props {
  audio: AmbientAudio;
  renderHelp: () => ReactNode;
  visible: boolean;
  onDismiss: () => void;
}

/** The sounds, over whatever screen is open. Each opening begins anew. */
export function AmbientAudioDialog({ audio, renderHelp, visible, onDismiss }: Props) {
  const layout = getSheetLayout(useResponsiveLayout());
  // A ref rather than state, since the offset is read at the start of a drag and needn't render
  // anything.
  const scrolled = useRef(0);
  // The offset outlives the closing. Left at 200, say, it would refuse content drags at the next
  // opening until the list reported a new offset.
  function handleDismiss() {
    scrolled.current = 0;
    onDismiss();
  }
  return (
    <SwipeDismissableDialog
      visible={visible}
      onDismiss={handleDismiss}
      maintainHeight
      canStartContentDrag={() => scrolled.current <= 1}
      style={styles.dialog}
    >
      {({ androidScrollGesture, dismiss }) => (
        <View style={{ height: layout.sheetHeight - FRAME_AND_HANDLE }}>
          <AmbientAudioSheet
            audio={audio}
            dismiss={dismiss}
            layout={layout}
            renderHelp={renderHelp}
            scrollGesture={androidScrollGesture}
            onScroll={(offset) => void (scrolled.current = offset)}
          />
        </View>
      )}
    </SwipeDismissableDialog>
  );
}

/** What the dialog itself takes of the height. */
const FRAME_AND_HANDLE = 36;

const styles = StyleSheet.create({
  dialog: { maxWidth: SHEET_WIDTH.maxWidth, width: `${SHEET_WIDTH.share * 100}%` },
});
