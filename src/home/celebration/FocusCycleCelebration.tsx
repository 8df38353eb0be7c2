import { useTheme } from "react-native-paper";
import { AppDialog } from "@/core/dialogs/AppDialog";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialogBackdrop, glassDialogSurfaceStyle } from "@/core/dialogs/glassDialogSurface";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { CelebrationContent, type FocusCycleCelebrationProps } from "./CelebrationContent";

/** Sums up a finished cycle and asks how its intention went; every decision is its owner's. */
export function FocusCycleCelebration({ visible, completedAt, ...cycle }: FocusCycleCelebrationProps) {
  const theme = useTheme();
  // Each answer puts other buttons, or the backdrop, under the finger.
  const isJustAnswered = useDoubleTapGuard(cycle.outcome !== undefined);
  const isJustKept = useDoubleTapGuard(cycle.continuationSaved === true);
  return (
    <AppPortal>
      <AppDialog
        visible={visible}
        dismissable={!cycle.saving}
        onDismiss={cycle.onDismiss}
        style={glassDialogSurfaceStyle(theme, 410)}
      >
        <GlassDialogBackdrop />
        <CelebrationContent key={completedAt} {...cycle} />
      </AppDialog>
      {visible && (isJustAnswered || isJustKept) ? <DoubleTapGuard /> : null}
    </AppPortal>
  );
}
