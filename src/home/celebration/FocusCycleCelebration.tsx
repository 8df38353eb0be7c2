import type { ReactNode } from "react";
import { useTheme } from "react-native-paper";
import { AppDialog } from "@/core/kit/AppDialog";
import { AppPortal } from "@/core/kit/AppPortal";
import { GlassDialogBackdrop, glassDialogSurfaceStyle } from "@/core/kit/glassDialogSurface";
import type { PlantLook } from "@/garden/entry";
import type { GrowthOutcome } from "@/garden/growthOutcome";
import { CelebrationContent } from "./CelebrationContent";

export interface FocusCycleCelebrationProps {
  visible: boolean;
  /** Tells one cycle from the next. */
  completedAt?: number;
  /** Rounds of the cycle. */
  rounds?: number;
  /** Flowers earned in the cycle, as many as its rounds unless told; 0 leaves them out. */
  flowers?: number;
  flowerLook?: PlantLook;
  /** One of the two lengths is needed. */
  focusSeconds?: number;
  focusMinutes?: number;
  /** Today's focus with this cycle. */
  todayFocusSeconds?: number | null;
  todayGoalSeconds?: number | null;
  intention: string;
  /** Shown where there was no intention. */
  retrospectiveTitle?: string;
  /** Asks how the intention went. */
  canReview?: boolean;
  outcome?: GrowthOutcome;
  /** An answer that is being saved. */
  pendingOutcome?: GrowthOutcome;
  continuationSaved?: boolean;
  saving?: boolean;
  saveError?: boolean;
  hasLongBreak?: boolean;
  longBreakRemainingSeconds?: number;
  canExtend?: boolean;
  /** Parked thoughts that wait for a review. */
  thoughtCount?: number;
  thoughtsContent?: ReactNode;
  thoughtsRequested?: boolean;
  footer?: ReactNode;
  footerLeads?: boolean;
  reduceMotionEnabled: boolean;
  onContinueBreak: () => void;
  onDismiss: () => void;
  onExtendFocus: () => void;
  onSkipBreak: () => void;
  onStartNewCycle?: () => void;
  onOutcome: (outcome: GrowthOutcome) => void;
  onKeepIntention?: () => void;
}

/** Sums up a finished cycle and asks how its intention went; every decision is its owner's. */
export function FocusCycleCelebration({ visible, completedAt, ...cycle }: FocusCycleCelebrationProps) {
  const theme = useTheme();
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
    </AppPortal>
  );
}
