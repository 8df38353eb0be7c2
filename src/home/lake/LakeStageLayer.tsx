/*
 * Measures the marked views over the lake and turns them into an arrangement of lights and line,
 * which LakeHomeLayer then draws. A change of obstacles, window, insets or scene starts a short
 * timer, and the measuring happens when it fires. The rectangle of the layer's own view is the
 * origin for everything else, so that view is rendered even before there is an arrangement. With a
 * scene the quiet arrangement is used, without one the open lake's.
 */
import { useEffect, useRef, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useBackgroundPlayback } from "@/core/background/useBackgroundPlayback";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { capsuleTextMetrics } from "@/core/look/colorSets";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";
import { lakeLocalRect } from "@/home/timer/focusLayout";
import { getWindowRect, useWindowSize } from "@/platform/view/window";
import { estimateTextWidth } from "@/rooms/geometry/estimateTextWidth";
import { LakeHomeLayer } from "@/rooms/lake/LakeHomeLayer";
import { arrangeOpenLake, arrangeQuietLake, type LakeArrangement, type Obstacle } from "./arrangeLake";
import { lakeObstacles } from "./KeepClear";
import type { HomeLakeContent } from "./useHomeLake";

/** One change on the screen moves several things, one after another. */
const SETTLE_MS = 120;

export interface LakeStageProps {
  /** In window coordinates; null outside a quiet focus, and until that has been measured. */
  scene: { top: number; shore: number } | null;
  /**
   * Decides between the two quiet arrangements: without a companion the row of people becomes the
   * stage's `front`, with one its `shore`.
   */
  hasCompanion: boolean;
}

/** Lays the lake over the home screen, round whatever stands there. */
export function LakeStageLayer({
  scene,
  hasCompanion,
  content,
}: LakeStageProps & { content: HomeLakeContent }) {
  const { quiet, draft, isFocused } = useHome();
  const { dark } = useTheme();
  const { reduceMotion, isActive } = useBackgroundPlayback();
  const isPowerSaving = usePowerSaving();
  // While the field has focus the last arrangement is kept, and `shown` is 0.
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);
  const { width, height, fontScale } = useWindowSize();
  const tabInset = useTabContentInset();
  const safeBottom = useSafeAreaInsets().bottom;
  const obstacles = useSignal(lakeObstacles);
  const view = useRef<View>(null);
  const [arranged, setArranged] = useState<LakeArrangement | null>(null);

  useEffect(() => {
    // The keyboard moves no light; nor does a scene that is still on its way.
    if (isEditing || !isFocused || (quiet.isOn && !scene)) return;
    // Each new dependency clears the waiting timer, so a burst of layout events ends in one
    // measurement, 120 ms after the last of them.
    const timer = setTimeout(() => {
      const own = getWindowRect(view.current);
      // A layer without a size leaves the last arrangement standing; the next attempt comes with
      // the next change of a dependency.
      if (!own?.width || !own.height) return;
      const frame = { width: own.width, height: own.height };
      const marked = (mark: "staysInFocus" | "isPassing") =>
        measure(
          obstacles.filter((obstacle) => obstacle[mark]),
          own,
          fontScale,
        );
      // The scene comes in window coordinates, the arrangement works in the layer's own. With the
      // layer at y 20, a scene top of 420 becomes 400.
      const next = scene
        ? arrangeQuietLake(
            frame,
            {
              top: scene.top - own.y,
              shore: scene.shore - own.y,
              horizonClear: marked("staysInFocus"),
              passing: marked("isPassing"),
            },
            { hasIslet: !hasCompanion, bottomInset: safeBottom, fontScale },
          )
        : arrangeOpenLake(frame, measure(obstacles, own, fontScale), tabInset, fontScale);
      // Each run builds a new object, so the two are compared by content. Giving back the earlier
      // one lets React skip the render when nothing has moved.
      setArranged((last) => (JSON.stringify(last) === JSON.stringify(next) ? last : next));
    }, SETTLE_MS);
    return () => clearTimeout(timer);
  }, [
    fontScale,
    hasCompanion,
    height,
    isEditing,
    isFocused,
    obstacles,
    quiet.isOn,
    safeBottom,
    scene,
    tabInset,
    width,
  ]);

  // The lights give way only where a quiet scene and its controls coincide: with the scene at 1
  // and the controls at 0.25 this is 0.75, and with either at 0 it stays 1. It is built once, so
  // the views keep the same animated node over all renders.
  const [clear] = useState(() =>
    Animated.multiply(quiet.scene, quiet.controls).interpolate({
      inputRange: [0, 1],
      outputRange: [1, 0],
      extrapolate: "clamp",
    }),
  );
  const { layer, ...words } = content;
  return (
    <View collapsable={false} ref={view} style={styles.layer}>
      {arranged ? (
        <LakeHomeLayer
          {...words}
          block={arranged.block}
          layer={{
            ...layer,
            stage: arranged.stage,
            isDark: dark || arranged.stage.shore !== null,
            motion: !reduceMotion && !isPowerSaving && isActive && isFocused,
            isAway: !isFocused,
            // While the user writes, the page may scroll under the lights.
            covered: isEditing || (quiet.isOn && quiet.showsControls),
            shown: isEditing ? 0 : clear,
          }}
        />
      ) : null}
    </View>
  );
}

/**
 * Brings registered views into the layer's coordinates. A view that has no rectangle, or an empty
 * one, is left out and holds no light back.
 */
function measure(
  obstacles: ReturnType<typeof lakeObstacles.get>,
  origin: { x: number; y: number },
  fontScale: number,
): Obstacle[] {
  return obstacles.flatMap(({ view, text, ...marks }) => {
    const rect = lakeLocalRect(getWindowRect(view), origin);
    if (!rect?.width || !rect.height) return [];
    // A text row is as wide as the screen, but only its words are in the way. A row of 390 at x 0
    // with words of about 150 becomes a box of 150 at x 120, which leaves the water on both sides
    // free. The row's width caps an estimate that comes out too long.
    const width = text
      ? Math.min(rect.width, estimateTextWidth(text, capsuleTextMetrics.fontSize * fontScale))
      : rect.width;
    return [{ ...marks, ...rect, x: rect.x + (rect.width - width) / 2, width }];
  });
}

/**
 * With box-none the layer itself takes no touches, so the controls under its empty areas still
 * work, while its children can be touched.
 */
const styles = StyleSheet.create({ layer: { inset: 0, pointerEvents: "box-none", position: "absolute" } });
