/*
 * Plays a short demo in three phases: a page with marked lines, a beam that runs down it, and a
 * small deck to turn. CardsDemo holds the phase: the button moves it from page to scanning, and a
 * timer from there to cards. With reduced motion the press leads straight to the cards. Nothing
 * sets the phase back, so a replay needs a new mount.
 */
import { useEffect, useState } from "react";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Reanimated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { clamp } from "@/core/clamp";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors, premiumColors, wylaSpeechColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { unskipped } from "@/onboarding/scenes/sceneMotion";
import { useAfter } from "@/onboarding/scenes/useAfter";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";
import { useWindowSize } from "@/platform/view/window";
import { SmallDeck } from "./SmallDeck";

const texts = appStrings.onboarding.cards;
/**
 * Times both the beam's run and the wait before the cards, so that the two end together.
 */
const SCAN_MS = 550;
/**
 * The widths also serve as React keys, so they must stay distinct.
 */
const LINE_WIDTHS = ["92%", "78%", "88%", "64%", "90%", "82%", "70%"] as const;
/**
 * Counted from 0, so the lines of 78% and 90% are the marked ones.
 */
const HIGHLIGHTED = [1, 4];
/** Up at once, and gently back. */
const beat = (share: number) => (share < 0.5 ? 1 - (1 - 2 * share) ** 5 : thereAndBack(share));
/**
 * The curve climbs steeply: a quarter into the round beat is already 1 - 0.5 ** 5 = 0.97, and from
 * the half on thereAndBack takes over.
 */
const usePulse = createEndlessMotion({ roundMs: 1400, curve: beat, scale: [1, 1.04] });

interface Props {
  /** Chooses a card to learn by heart over a general one. */
  memorize: boolean;
  onFlip(): void;
}

/** The cards in small, in the app's own theme: a page is scanned and becomes a card to turn. */
export function CardsDemo({ memorize, onFlip }: Props) {
  const { inset, insetBorder } = canvasSurfaceColors[useTheme().dark ? "dark" : "light"];
  // The panel grows with the font scale, within limits: 1.3 gives 182, 2 is held at 1.5 and gives
  // 210, and a scale below 1 still gives 140.
  const height = Math.round(140 * clamp(useWindowSize().fontScale, 1, 1.5));
  const reduced = useReduceMotion();
  const [phase, setPhase] = useState<"page" | "scanning" | "cards">("page");
  // The timer belongs to the scanning phase, so it has no part when reduced motion skips that
  // phase.
  useAfter(phase === "scanning", SCAN_MS, () => setPhase("cards"));

  function convert() {
    selectionFeedback();
    // The button is shown only in the page phase, so this change removes it and a second press
    // cannot start the scan again.
    setPhase(reduced ? "cards" : "scanning");
  }

  // Page is rendered in the same place during page and scanning, so it stays mounted under the
  // beam. The 6 taken off the travel is the beam's top offset of 3 plus its thickness of 3.
  return (
    <View style={[styles.panel, { backgroundColor: inset, borderColor: insetBorder, height }]}>
      {phase === "cards" ? (
        <SmallDeck {...texts[memorize ? "memorize" : "general"]} onFlip={onFlip} reduced={reduced} />
      ) : (
        <Page />
      )}
      {phase === "page" ? <ConvertButton onPress={convert} pulses={!reduced} /> : null}
      {phase === "scanning" ? <Beam travel={height - 6} /> : null}
    </View>
  );
}

function Page() {
  const { colors, dark } = useTheme();
  const { softSurface, border } = premiumColors[dark ? "dark" : "light"];
  // The soft gold alone could not be told from the page.
  const marked = { backgroundColor: border, boxShadow: `0 0 0 3px ${softSurface}` };
  // Presented as one image with one label, since the bare lines hold no text to read out.
  return (
    <View
      accessible
      aria-label={texts.pageLabel}
      role="img"
      style={[styles.page, { backgroundColor: colors.surface, borderColor: colors.outline }]}
    >
      {LINE_WIDTHS.map((width, index) => (
        <View
          key={width}
          style={[
            styles.line,
            { backgroundColor: colors.outlineVariant, width },
            HIGHLIGHTED.includes(index) && marked,
          ]}
        />
      ))}
    </View>
  );
}

function ConvertButton({ pulses, onPress }: { pulses: boolean; onPress(): void }) {
  const { colors, dark } = useTheme();
  const pulse = usePulse(pulses);
  // The pulse scales the outer view and the press scales the inner one, so neither transform
  // replaces the other. This view is React Native's own Animated, while Beam uses Reanimated;
  // their animated styles are not interchangeable.
  return (
    <Animated.View style={[styles.overPage, pulse]}>
      <Pressable
        aria-label={texts.convert}
        onPress={onPress}
        role="button"
        style={({ pressed }) => [
          styles.convert,
          { backgroundColor: colors.primary },
          pressed && styles.pressed,
        ]}
      >
        <View style={[styles.dot, { backgroundColor: wylaSpeechColors(dark).voiceDot }]} />
        <AppText style={{ color: colors.onPrimary }} variant="labelLarge">
          {texts.convert}
        </AppText>
      </Pressable>
    </Animated.View>
  );
}

function Beam({ travel }: { travel: number }) {
  const gold = wylaSpeechColors(useTheme().dark).voiceDot;
  const beam = useSharedValue(0);
  // The run starts on mount and is not repeated, because the shared value stays the same object
  // across renders.
  useEffect(() => beam.set(withTiming(1, unskipped(SCAN_MS))), [beam]);
  // Visible strictly between 0 and 1, so the beam is hidden before it starts and once it has
  // arrived, even if the cards come a moment later.
  const look = useAnimatedStyle(() => ({
    opacity: beam.get() > 0 && beam.get() < 1 ? 1 : 0,
    transform: [{ translateY: beam.get() * travel }],
  }));
  return (
    <Reanimated.View style={[styles.beam, { backgroundColor: gold, boxShadow: `0 0 16px ${gold}` }, look]} />
  );
}

const styles = StyleSheet.create({
  panel: {
    alignItems: "center",
    borderRadius: radius.card,
    borderWidth: 1,
    justifyContent: "center",
    overflow: "hidden",
    padding: space.sm,
  },
  page: {
    alignItems: "flex-end",
    alignSelf: "stretch",
    borderRadius: radius.control,
    borderWidth: StyleSheet.hairlineWidth,
    flex: 1,
    gap: 7,
    justifyContent: "center",
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  line: { borderRadius: 3, height: 6 },
  overPage: { position: "absolute" },
  convert: {
    alignItems: "center",
    borderRadius: radius.pill,
    flexDirection: "row-reverse",
    gap: space.xs,
    minHeight: 44,
    paddingHorizontal: space.lg,
  },
  pressed: { transform: [{ scale: 0.97 }] },
  dot: { borderRadius: 4, height: 8, width: 8 },
  beam: {
    borderRadius: 2,
    height: 3,
    left: 12,
    pointerEvents: "none",
    position: "absolute",
    right: 12,
    top: 3,
  },
});
