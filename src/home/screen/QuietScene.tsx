/*
 * Draws the backdrop of a quiet focus and fades it with the shared quiet.scene value: the
 * atmosphere at the back, then the companion's picture or the meadow, then a thin veil. Two
 * effects reach beyond this layer, one to the status bar and one to the focus display, and each
 * takes back its change in its cleanup.
 */
import { useIsFocused } from "expo-router";
import { setStatusBarHidden, setStatusBarStyle } from "expo-status-bar";
import { useEffect } from "react";
import { Animated, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";
import { FocusAtmosphereBackground } from "@/home/atmospheres/FocusAtmosphereBackground";
import { useFocusAtmosphere } from "@/home/atmospheres/FocusAtmosphereProvider";
import { PotPicture } from "@/home/companion/PotPicture";
import { useHome } from "@/home/session/useHome";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { HomeMeadow } from "./HomeMeadow";

const veils = { companion: "rgba(5,10,18,0.16)", dark: "rgba(3,10,7,0.10)", light: "rgba(232,241,237,0.13)" };

/** The chosen scene, which comes up behind the timer when a quiet focus begins. */
export function QuietScene({ hasCompanion }: { hasCompanion: boolean }) {
  const { quiet, timer, reduceMotion } = useHome();
  const { dark } = useTheme();
  const isFocused = useIsFocused();
  const { effectiveAtmosphereId } = useFocusAtmosphere();
  // Screen focus counts as well, so going to another page gives the status bar back even while the
  // quiet focus stays on.
  const isShown = quiet.isOn && isFocused;
  const isLight = hasCompanion || dark;
  useAppBackgroundMotionSuppressed(isShown);

  useEffect(() => {
    if (!isShown) return;
    setStatusBarHidden(true, reduceMotion ? "none" : "fade");
    setStatusBarStyle(isLight ? "light" : "dark");
    // Goes back to the style of the theme alone: with a companion in the light theme the bar turns
    // from light to dark again.
    return () => {
      setStatusBarHidden(false, reduceMotion ? "none" : "fade");
      setStatusBarStyle(dark ? "light" : "dark");
    };
  }, [dark, isLight, isShown, reduceMotion]);

  const { setSceneDark } = useVererazuFocusDisplay();
  // Depends on quiet.isShown, unlike the drawing below, and without a companion it is false even
  // in the dark theme.
  const isSceneDark = hasCompanion && quiet.isShown && isFocused;
  useEffect(() => {
    setSceneDark(isSceneDark);
    return () => setSceneDark(false);
  }, [isSceneDark, setSceneDark]);

  // Has to stay below the hooks, which React needs to run in the same order on each render.
  if (!quiet.isOn) return null;
  // A companion's veil is the same in both themes; the meadow's follows the theme.
  const veil = hasCompanion ? veils.companion : dark ? veils.dark : veils.light;
  return (
    <Animated.View style={[styles.layer, { opacity: quiet.scene }]}>
      <FocusAtmosphereBackground
        active={isFocused}
        atmosphereId={effectiveAtmosphereId}
        phase={timer.phase}
        reduceMotionEnabled={reduceMotion}
      />
      {hasCompanion ? <PotPicture /> : <HomeMeadow />}
      <Animated.View style={[styles.layer, { backgroundColor: veil }]} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ layer: { inset: 0, pointerEvents: "none", position: "absolute" } });
