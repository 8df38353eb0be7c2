import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { isCompanionAtmosphere } from "@/core/background/atmosphereId";
import { useFocusAtmosphere } from "@/home/atmospheres/FocusAtmosphereProvider";
import { getFocusCompositionTargetY } from "@/home/atmospheres/getFocusCompositionTargetY";
import {
  estimateHomeSetupChromeHeight,
  fitTimerDialSizeToHeight,
  getFocusTimerDialScale,
  getResponsiveTimerDialSize,
  getTimerDialDrawnBottom,
} from "@/home/timer/timerDialFitting";
import { HEADER_HEIGHT } from "./HomeHeader";

/** The dial's size, and where it goes when a quiet focus begins: only transforms, so nothing jumps. */
export function useStageLayout() {
  const { width, height, fontScale, isTabletLayout } = useResponsiveLayout();
  const insets = useSafeAreaInsets();
  const { effectiveAtmosphereId } = useFocusAtmosphere();
  const hasCompanion = isCompanionAtmosphere(effectiveAtmosphereId);
  const room = height + insets.bottom - useTabContentInset();
  const free = room - estimateHomeSetupChromeHeight(fontScale);
  const wanted = getResponsiveTimerDialSize(width, height);
  // Below the ring the dial's square is empty, and what follows moves up into it.
  const drawnShare = 0.5 + getTimerDialDrawnBottom(1);
  const dialSize = fitTimerDialSizeToHeight(wanted, free / drawnShare);
  const scale = getFocusTimerDialScale(width, height, dialSize);
  const target = Math.max(
    0,
    getFocusCompositionTargetY({ hasCompanionAtmosphere: hasCompanion, height, isTabletLayout }),
  );
  const spare = Math.max(0, free - dialSize * drawnShare);
  const gaps = { above: Math.min(52, spare * 0.3), below: 10 + Math.min(14, spare * 0.1) };
  const restTop = HEADER_HEIGHT + gaps.above;
  return {
    width,
    /** From the top of the screen to the tab bar. */
    room,
    isTabletLayout,
    hasCompanion,
    dialSize,
    gaps,
    emptyBottom: dialSize * (1 - drawnShare),
    quiet: {
      scale,
      dialShift: target - restTop + (dialSize * (scale - 1)) / 2,
      /** The lower end of the grown ring, against where it stood. */
      belowShift: target - restTop + dialSize * drawnShare * (scale - 1),
    },
  };
}

export type StageLayout = ReturnType<typeof useStageLayout>;
