/*
 * Draws the figure with its pot and lays the sprout, the halo and the falling seed over it. The
 * artwork's canvas points are turned into fractions once, and these are multiplied by the current
 * box, so the layers stay aligned at any size. The portrait tells when it can be seen; that state
 * holds back gestures and is passed on to the parent. The halo and the seed are started by
 * changing numbers, `halo.lit` and `spark`, not by calls.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import type { WylaMove } from "@/companion/figure/figureInputs";
import { growthArtwork } from "@/companion/figure/growthArtwork";
import { LIVE_CANVAS, liveWyla } from "@/companion/figure/liveWyla";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { wylaSpeechColors } from "@/core/look/colorSets";
import { darkPaperTheme } from "@/core/look/theme";
import { GrowingPlant } from "@/garden/art/GrowingPlant";
import { PotHalo } from "./PotHalo";
import { SeedDrop } from "./SeedDrop";
import { WYLA_ASPECT } from "./wylaMeasures";

export interface Halo {
  /** Each rise lights it anew. */
  lit: number;
  /**
   * "keep" gives the gold colour and sparkles; "protect" gives shields in the primary colour,
   * unless `goldHalo` is set.
   */
  tone: "keep" | "protect";
}

const toFractions = (x: number, y: number) => [x / LIVE_CANVAS.width, y / LIVE_CANVAS.height] as const;
const CHEST = toFractions(...growthArtwork.chest);
const SOIL = toFractions(...growthArtwork.soil);
/**
 * The halo's centre lies 16 canvas units above the soil, since y grows downwards.
 */
const HALO = toFractions(growthArtwork.soil[0], growthArtwork.soil[1] - 16);
const RIM_WIDTH = liveWyla.potRim.width / LIVE_CANVAS.width;

interface Props {
  /** The width. */
  size: number;
  active: boolean;
  speaking: boolean;
  /** The pot and its sprout show. */
  seeded: boolean;
  planting?: boolean;
  /** Each change, but the one to 0, drops a seed into the pot. */
  spark?: number;
  move?: WylaMove | null;
  potGlance?: number;
  halo?: Halo | null;
  /**
   * Changes only the colour; the emblem still follows the tone.
   */
  goldHalo?: boolean;
  sproutScale?: number;
  onShown?: (shown: boolean) => void;
}

/** Wyla beside the pot, on the dark ground of the onboarding. */
export function OnboardingWyla({
  size,
  active,
  speaking,
  seeded,
  planting = false,
  spark = 0,
  move = null,
  potGlance = 0,
  halo = null,
  goldHalo = false,
  sproutScale = 1,
  onShown,
}: Props) {
  const { dark } = useTheme();
  const [isShown, setShown] = useState(false);
  // Reports false on mount too, and reports again whenever `onShown` is a new function, so callers
  // should pass a stable one. `void` keeps the callback's result from being taken for a cleanup.
  useEffect(() => void onShown?.(isShown), [isShown, onShown]);

  const box = { width: size, height: size * WYLA_ASPECT };
  const isKept = halo?.tone === "keep";
  // Scaling around the soil point keeps the sprout rooted in the pot while it grows; around the
  // centre it would drift away from the soil.
  const grown = {
    transformOrigin: [SOIL[0] * box.width, SOIL[1] * box.height, 0],
    transform: [{ scale: sproutScale }],
  };
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[styles.box, box]}>
      <CompanionPortrait
        active={active}
        artwork={growthArtwork}
        dark
        hidePot={!seeded}
        // A gesture waits until he can be seen making it.
        move={isShown ? move : null}
        onPresentationReady={setShown}
        overlay={
          seeded ? (
            <View style={[StyleSheet.absoluteFill, grown]}>
              <GrowingPlant paused={false} planting={planting} stage={1} />
            </View>
          ) : null
        }
        potGlance={potGlance}
        size={size}
        speaking={speaking}
      />
      <PotHalo
        {...box}
        color={isKept || goldHalo ? wylaSpeechColors(dark).voiceDot : darkPaperTheme.colors.primary}
        emblem={isKept ? "sparkle" : "shield"}
        lit={halo?.lit ?? 0}
        rimWidth={RIM_WIDTH}
        soil={HALO}
      />
      <SeedDrop {...box} from={CHEST} play={spark} to={SOIL} />
    </View>
  );
}

/**
 * Touches pass through the whole figure to whatever lies beneath.
 */
const styles = StyleSheet.create({ box: { pointerEvents: "none" } });
