/*
 * Chooses between the two ways to draw the companion: a moving figure if the artwork has one,
 * otherwise a still picture. App state, reduced motion and power saving are read here once and
 * passed down, so both ways work from the same settled props.
 */
import { StyleSheet, View } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { useAppActive } from "@/core/state/useAppActive";
import { placeArtwork } from "./artwork";
import { LivePortrait } from "./LivePortrait";
import type { PortraitProps } from "./portraitProps";
import { standingArtwork } from "./stillArtworks";
import { StillPortrait } from "./StillPortrait";

/** Wyla as a living figure. It takes no touches and tells a screen reader nothing: its caller gives it meaning. */
export function CompanionPortrait({ artwork = standingArtwork, size = 88, ...rest }: PortraitProps) {
  // The caller's props come first, so the values read here override them.
  const settled = {
    ...rest,
    artwork,
    size,
    isInFront: useAppActive(),
    reduceMotion: useReduceMotion(true),
    powerSaving: usePowerSaving(),
  };
  // The key remounts the still portrait for each new body picture; without it the eyes would count
  // the previous lids as loaded.
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.box, { width: size, height: placeArtwork(artwork, size).height }]}
      testID="companion-portrait"
    >
      {artwork.figure ? (
        <LivePortrait {...settled} figure={artwork.figure} />
      ) : (
        <StillPortrait {...settled} key={artwork.body} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ box: { pointerEvents: "none" } });
