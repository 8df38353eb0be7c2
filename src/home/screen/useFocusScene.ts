import { type RefObject, useEffect, useState } from "react";
import { type View } from "react-native";
import { useHome } from "@/home/session/useHome";
import {
  FOCUS_CONTROLS_REST_OFFSET,
  focusControlsExclusion,
  focusWylaFloor,
  type Rect,
} from "@/home/timer/focusLayout";
import { createFocusSceneMeasurer } from "@/home/timer/focusMeasurers";
import { useWindowSize } from "@/platform/view/window";
import { FOCUS_TOOLBAR_HEIGHT } from "./FocusToolbar";

/** The room that a quiet focus leaves to the scene, in window coordinates. */
export interface FocusScene {
  top: number;
  /** The lowest line on which the companion may stand. */
  bottom: number;
  shore: number;
  /** Where the timer ends once it has moved to its quiet place, and the intention begins. */
  timerBottom: number;
  /** The bar of buttons, without the handle over it. */
  toolbarTop: number;
  controls: Rect;
}

const READOUT_MARGIN = 16;
const SHORE_MARGIN = 12;

/** Measured once the scene is fully there, so that nothing is still on its way. */
export function useFocusScene(
  readout: RefObject<View | null>,
  controls: RefObject<View | null>,
  /** How far what follows the dial is moved, which a measurement does not see. */
  belowShift: number,
): FocusScene | null {
  const { quiet, timer } = useHome();
  const { width, height, fontScale } = useWindowSize();
  const [measurer] = useState(createFocusSceneMeasurer);
  const [scene, setScene] = useState<FocusScene | null>(null);

  useEffect(() => {
    if (!quiet.isShown || !readout.current || !controls.current) return;
    measurer.measure({ readout: readout.current, controls: controls.current }, (rects) => {
      const toolsTop = rects.controls.y - FOCUS_CONTROLS_REST_OFFSET;
      setScene({
        top: Math.round(rects.readout.y + rects.readout.height + READOUT_MARGIN),
        bottom: Math.round(focusWylaFloor({ slotTop: toolsTop, toolsTop, islet: null })),
        shore: Math.round(toolsTop + rects.controls.height + SHORE_MARGIN),
        timerBottom: Math.round(rects.readout.y + rects.readout.height + belowShift),
        toolbarTop: Math.round(rects.controls.y + rects.controls.height - FOCUS_TOOLBAR_HEIGHT),
        controls: focusControlsExclusion(rects.controls),
      });
    });
    return measurer.invalidate;
  }, [belowShift, controls, fontScale, height, measurer, quiet.isShown, readout, timer.phase, width]);

  return quiet.isOn ? scene : null;
}
