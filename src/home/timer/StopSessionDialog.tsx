/*
 * Renders the question that comes before a session is stopped, with a description built from the
 * phase and the progress, an optional companion and two actions. It decides nothing itself: the
 * three callbacks hand the choice to the owner, who also controls `visible`. An untouchable view
 * laid over the dialog is measured in window coordinates, and that frame goes to the accessory
 * host around the dialog. Since the frame lives in state, the host is rendered again once a new
 * position or size is known.
 */
import { type ReactNode, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppDialog } from "@/core/dialogs/AppDialog";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialogActions } from "@/core/dialogs/GlassDialogActions";
import { GlassDialogHeader } from "@/core/dialogs/GlassDialogHeader";
import { GlassDialogBackdrop, glassDialogSurfaceStyle } from "@/core/dialogs/glassDialogSurface";
import { OverlayAccessoryHost, type OverlayFrame } from "@/core/dialogs/OverlayAccessoryHost";
import { appStrings } from "@/core/texts/appStrings";
import { getWindowRect } from "@/platform/view/window";
import { describeStop, type SessionProgress, type StoppedPhase } from "./stopSessionSummary";

const PERCH = 24;

interface Props {
  visible: boolean;
  /**
   * Chooses the description and the wording of the first button: a break offers to continue the
   * break, other phases use the general text.
   */
  phase: StoppedPhase;
  progress: SessionProgress;
  /** Stands under the title. */
  companion?: ReactNode;
  onContinue: () => void;
  onWithdraw: () => void;
  /**
   * Leaving the dialog without choosing either button; kept apart from `onContinue` so that the
   * owner can tell them apart.
   */
  onDismiss: () => void;
}

/** Asks before a session ends, and tells what ending it now means. */
export function StopSessionDialog({
  visible,
  phase,
  progress,
  companion,
  onContinue,
  onWithdraw,
  onDismiss,
}: Props) {
  const texts = appStrings.vererazu.stopDialog;
  const theme = useTheme();
  const surface = useRef<View>(null);
  // Null until the first usable measurement, so the host must do without a frame on the first
  // render.
  const [frame, setFrame] = useState<OverlayFrame | null>(null);

  // Runs on each layout of the covering view, whose edges are those of the dialog's surface.
  function measure() {
    const rect = getWindowRect(surface.current);
    // A missing rectangle or one without area says nothing about the dialog's place, so the last
    // good frame stays.
    if (!rect?.width || !rect.height) return;
    const { x, y, width, height } = rect;
    // Returning the same object lets React skip the update when nothing moved. A new object with
    // equal numbers would render the host again for no gain.
    setFrame((last) =>
      last && last.x === x && last.y === y && last.width === width && last.height === height
        ? last
        : { x, y, width, height },
    );
  }

  return (
    <AppPortal>
      <OverlayAccessoryHost frame={frame} frameSpace="window" perch={PERCH}>
        <AppDialog onDismiss={onDismiss} style={glassDialogSurfaceStyle(theme)} visible={visible}>
          <GlassDialogBackdrop />
          <ScrollView bounces={false} style={styles.scroll}>
            <GlassDialogHeader
              description={describeStop(phase, progress)}
              icon="stop-circle-outline"
              title={texts.title}
            />
            {companion ? <View style={styles.companion}>{companion}</View> : null}
            <GlassDialogActions
              actions={[
                {
                  label: phase === "break" ? texts.continueBreak : texts.continue,
                  tone: "primary",
                  onPress: onContinue,
                },
                { label: texts.withdraw, onPress: onWithdraw },
              ]}
            />
          </ScrollView>
          <View onLayout={measure} ref={surface} style={styles.frame} />
        </AppDialog>
      </OverlayAccessoryHost>
    </AppPortal>
  );
}

/**
 * The scroll view is as high as its content and shrinks when the dialog runs out of height, so
 * long texts scroll. `frame` comes after the content and lies on top of it; without
 * `pointerEvents: "none"` it would swallow the presses meant for the buttons.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  companion: { marginBottom: 14, marginTop: -14, paddingHorizontal: 24 },
  frame: { inset: 0, pointerEvents: "none", position: "absolute" },
});
