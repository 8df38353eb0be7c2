import { useSafeAreaInsets } from "react-native-safe-area-context";
import { isCompanionAtmosphere } from "@/core/background/atmosphereId";
import { isletHeadY } from "@/core/background/islet";
import { clamp } from "@/core/clamp";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useSignal } from "@/core/state/signal";
import { useFocusAtmosphere } from "@/home/atmospheres/FocusAtmosphereProvider";
import { getFocusCompositionTargetY } from "@/home/atmospheres/getFocusCompositionTargetY";
import {
  estimateHomeSetupChromeHeight,
  fitTimerDialSizeToHeight,
  getFocusTimerDialScale,
  getResponsiveTimerDialSize,
  getTimerDialDrawnBottom,
} from "@/home/timer/timerDialFitting";
import { TIMER_DIAL_RADIUS_RATIO } from "@/home/timer/timerDialGeometry";
import { homeBannerHeight } from "./HomeBanner";
import { HEADER_HEIGHT } from "./HomeHeader";

/** The rounds and the intention, below a quiet focus's dial. */
const BELOW_DIAL = 114;
const RING_MARGIN = 12;
/** The garden's strip, with the gap above it. */
const GARDEN_ROW = 56;
/** What the lake's line needs below such a row. */
const OPEN_WATER = 60;
/** Between the page's end and the tab bar. */
const BAR_GAP = 16;
/** Of the height that is left, the gaps between the rows take the rest. */
const LEFT_BELOW = 2 / 3;
/** So far over the page's end the lowest row still lies clear of what stands there. */
const OVERHANG = 60;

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
  const wantedTarget = Math.max(
    0,
    getFocusCompositionTargetY({ hasCompanionAtmosphere: hasCompanion, height, isTabletLayout }),
  );
  // On a short phone it rises as far as the ring allows, so that the intention stays clear of Wyla's head.
  const ringTop = wantedTarget + dialSize * scale * (0.5 - TIMER_DIAL_RADIUS_RATIO);
  const belowDial = insets.top + wantedTarget + dialSize * scale * drawnShare + BELOW_DIAL;
  const rise = hasCompanion ? 0 : clamp(belowDial - isletHeadY({ width, height }), 0, ringTop - RING_MARGIN);
  const target = wantedTarget - rise;
  const left = free - dialSize * drawnShare;
  const hasGardenRow = left >= GARDEN_ROW + OPEN_WATER;
  const spare = Math.max(0, hasGardenRow ? left - GARDEN_ROW : left);
  const isCramped = left < 0;
  // Neither the dial nor a row gives way to a banner: the rows only move together.
  const bannerHeight = useSignal(homeBannerHeight);
  const isTight = (height: number) => bannerHeight > 0 && bannerHeight - BAR_GAP > height * LEFT_BELOW;
  const gaps = isCramped
    ? { above: 0, below: 4, rows: 0 }
    : {
        above: Math.min(52, spare * 0.3),
        below: 10 + Math.min(14, spare * 0.1),
        rows: 4 + Math.min(4, spare * 0.05),
      };
  const restTop = HEADER_HEIGHT + gaps.above;
  return {
    width,
    /** From the top of the screen to the tab bar. */
    room,
    isTabletLayout,
    hasCompanion,
    dialSize,
    gaps,
    /** Today's flowers have a row of their own; elsewhere they share the lowest one. */
    hasGardenRow: hasGardenRow && !isTight(left - GARDEN_ROW),
    /** The lowest row would lie under the tab bar. */
    isCramped,
    /** The lowest row would lie under the mini player, too. */
    isOverfull: left < -OVERHANG,
    rowGap: isTight(left) ? 0 : gaps.rows,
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
