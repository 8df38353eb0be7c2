/*
 * Layers a scene behind the timer: a poster, a film over it when motion is allowed, and a shade or
 * wash on top. The phase matters for companions alone, which change poster and film in a break,
 * while the lake ignores it. The poster is drawn in either case, so a scene without a film stands
 * still.
 */
import { Image } from "expo-image";
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { AppBackgroundVideo } from "@/core/background/AppBackgroundVideo";
import { type FocusAtmosphereId, isCompanionAtmosphere } from "@/core/background/atmosphereId";
import { LakeSceneWash } from "@/core/background/LakeSceneWash";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import type { TimerPhase } from "@/timer/engine/timerState";
import { getFocusAtmosphere } from "./focusAtmospheres";
import { useAtmosphereVideo } from "./useAtmosphereVideo";

interface Props {
  /** Whether its film may play: while the screen is in front. */
  active: boolean;
  atmosphereId: FocusAtmosphereId;
  phase: TimerPhase;
  reduceMotionEnabled: boolean;
  /** Without it the lake isn't drawn at all; companions don't mind. */
  shore?: boolean;
}

/** The chosen scene behind the timer. Companions rest in another scene during a break. */
export function FocusAtmosphereBackground({
  active,
  atmosphereId,
  phase,
  reduceMotionEnabled,
  shore = true,
}: Props) {
  // The hook comes first in the condition: behind another operand it would be skipped in some
  // renders, which breaks the order of hooks.
  const mayMove = !usePowerSaving() && !reduceMotionEnabled && active;
  const atmosphere = getFocusAtmosphere(atmosphereId);
  const focusVideo = useAtmosphereVideo(atmosphereId);
  const isCompanion = isCompanionAtmosphere(atmosphere.id);
  // Has to stay below the hooks for the same reason.
  if (!isCompanion && !shore) return null;

  const isBreak = isCompanion && phase !== "focus";
  // Falls back to the focus poster when a scene has no break poster. The film has no such
  // fallback, so a break without one shows a still.
  const poster = (isBreak && atmosphere.breakPoster) || atmosphere.poster;
  const video = isBreak ? atmosphere.breakVideo : focusVideo;
  // The key makes a companion's player start anew with each phase, also from a short break to a
  // long one. The lake's key leaves out the phase, so its film runs on.
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.layer, styles.scene, isCompanion && styles.night]}
    >
      <Image contentFit="cover" source={poster} style={StyleSheet.absoluteFill} transition={0} />
      {mayMove && video ? (
        <AppBackgroundVideo
          key={isCompanion ? `${atmosphere.id}-${phase}` : atmosphere.id}
          poster={poster}
          source={video}
        />
      ) : null}
      {isCompanion ? (
        <LinearGradient colors={companionShade} locations={[0, 0.54, 1]} style={styles.layer} />
      ) : (
        <LakeSceneWash clearScene />
      )}
    </View>
  );
}

/**
 * Lightest at the top and darkest at the bottom, with the middle stop at 54% of the height.
 */
const companionShade = ["rgba(5,12,22,0.19)", "rgba(7,14,24,0.22)", "rgba(5,10,18,0.48)"] as const;

const styles = StyleSheet.create({
  layer: { inset: 0, pointerEvents: "none", position: "absolute" },
  scene: { overflow: "hidden" },
  night: { backgroundColor: "#0A1220" },
});
