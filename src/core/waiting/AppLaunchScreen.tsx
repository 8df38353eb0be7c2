import { StatusBar } from "expo-status-bar";
import { useEffect, useRef, useState } from "react";
import { Animated, Easing, StyleSheet } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { colors, ostrelMarkColors } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useNativeDriver } from "@/platform/view/animation";
import { CalmLoadingState } from "./CalmLoadingState";

const COPY_DELAY_MS = 1500;

interface Props {
  /** The fonts are there. */
  canShowLoadingCopy: boolean;
  /** The system's splash has given way to this cover. */
  isActive: boolean;
  isReady: boolean;
  onHidden: () => void;
  onPresented: () => void;
}

/** The cover over the starting app. It stands outside every provider, and draws without any. */
export function AppLaunchScreen({ canShowLoadingCopy, isActive, isReady, onHidden, onPresented }: Props) {
  const reduceMotion = useReduceMotion();
  const showsCopy = useDelayedCopy(isActive && canShowLoadingCopy);
  const [opacity] = useState(() => new Animated.Value(1));
  const isHidden = useRef(false);

  useEffect(() => {
    if (!isActive || !isReady || isHidden.current) return;
    const fade = Animated.timing(opacity, {
      toValue: 0,
      duration: reduceMotion ? 100 : showsCopy ? 320 : 180,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    fade.start(({ finished }) => {
      if (!finished || isHidden.current) return;
      isHidden.current = true;
      onHidden();
    });
    return () => fade.stop();
  }, [isActive, isReady, onHidden, opacity, reduceMotion, showsCopy]);

  return (
    <Animated.View
      accessible
      accessibilityViewIsModal
      aria-modal
      style={[StyleSheet.absoluteFill, styles.cover, isActive && isReady && styles.leaving, { opacity }]}
    >
      <StatusBar style="light" />
      <CalmLoadingState
        variant="fullscreen"
        markSize={168}
        active={isActive}
        message={appStrings.appLaunch.preparing}
        // As on the system's splash, which gives way to this one.
        color={ostrelMarkColors.cream}
        textColor={colors.brandForeground}
        showCopy={showsCopy}
        onMarkLoaded={onPresented}
      />
    </Animated.View>
  );
}

/** A start that is soon over shows no words at all. */
function useDelayedCopy(canShow: boolean): boolean {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    if (!canShow) return;
    const timer = setTimeout(() => setShown(true), COPY_DELAY_MS);
    return () => {
      clearTimeout(timer);
      setShown(false);
    };
  }, [canShow]);
  return isShown;
}

const styles = StyleSheet.create({
  cover: { backgroundColor: colors.brandBackground, elevation: 100, zIndex: 100 },
  // What shows through the fading cover answers a touch already.
  leaving: { pointerEvents: "none" },
});
