/*
 * Shows an intention ticket that a sliding lock covers with a dome while app tiles react around
 * it. The slide hook turns the caller's lock props and the length of the track into one shared
 * progress value, which the dome, ticket and tiles read for their motion, and into `isLocked`,
 * which swaps the track for the status line and the action. The sound takes a separate path: it
 * follows the caller's `locked` prop through an effect.
 */
import { useEffect, useEffectEvent } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { Fade } from "@/onboarding/look/Fade";
import { SceneAction, type SceneActionProps } from "@/onboarding/look/SceneAction";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { IntentionTicket } from "@/onboarding/scenes/IntentionTicket";
import { balancedLines } from "@/platform/view/viewStyles";
import { playOnce } from "@/readiness/guidance/playOnce";
import lockSound from "@assets/sounds/onboarding-shield.m4a";
import { AppTiles } from "./AppTiles";
import { INSET, LockTrack, TRACK_HEIGHT } from "./LockTrack";
import { Shield } from "./Shield";
import { HANDLE } from "./slideRules";
import { type LockProps, useSlideToLock } from "./useSlideToLock";

interface Props extends LockProps {
  intention: string;
  /** Read at the moment of the lock only. */
  soundOn: boolean;
  /** Says that this is only a demo. */
  honest: string;
  /** It takes the track's place once locked. */
  action: SceneActionProps;
}

/** Sliding the lock raises a dome over the intention and pushes the apps away. It blocks nothing. */
export function SceneShieldDemo({ intention, soundOn, honest, action, ...lock }: Props) {
  const layout = useResponsiveLayout();
  // The column stops growing at `contentMaxWidth`; a gutter on both sides then comes off for the
  // scene.
  const column = Math.min(layout.width, layout.contentMaxWidth);
  const width = column - 2 * space.gutter;
  // The travel is the track less the handle and the inset at both ends. The floor of 0 keeps a
  // very narrow window from giving a negative distance.
  const slide = useSlideToLock(lock, Math.max(0, width - HANDLE - 2 * INSET));
  const { progress, isLocked, reduced } = slide;
  // At its full size the ticket's corners would stick out of the dome.
  const sheltered = useAnimatedStyle(() => ({ transform: [{ scale: 1 - 0.2 * progress.get() }] }));

  // An effect event reads the `soundOn` of the latest render without making it a dependency of the
  // effect.
  const sound = useEffectEvent(() =>
    soundOn ? playOnce(lockSound, { volume: 0.8, limitMs: 2600 }) : undefined,
  );
  // What playOnce returns becomes the effect's cleanup, so unmounting or unlocking ends the sound.
  // Switching `soundOn` later neither starts a sound for an old lock nor stops one that is
  // running.
  useEffect(() => (lock.locked ? sound() : undefined), [lock.locked]);

  // The dome may be wider than the content: a column of 360 gives 328, and from 376 on it stays at
  // 344. In the slot the track lies over the action's place, and its fade of 200 is over before
  // the action's delay of 260.
  return (
    <View style={[styles.scene, { width }]}>
      <View style={styles.stage}>
        <Shield
          locked={isLocked}
          progress={progress}
          reduced={reduced}
          shieldWidth={Math.min(344, column - 32)}
          width={width}
        />
        <Animated.View style={[styles.ticket, sheltered]}>
          <IntentionTicket intention={intention} large progress={progress} tone="scene" />
        </Animated.View>
        <AppTiles locked={isLocked} progress={progress} reduced={reduced} width={width} />
      </View>
      <AppText
        maxFontSizeMultiplier={1.3}
        numberOfLines={2}
        style={styles.honest}
        textBreakStrategy="balanced"
      >
        {honest}
      </AppText>
      <View aria-live="polite" style={styles.status}>
        {isLocked ? (
          <Entrance delay={160} duration={280} style={styles.statusRow}>
            <Icon color={colors.gold} size={18} source="shield-check" />
            <AppText style={styles.statusText}>{appStrings.onboarding.protection.locked}</AppText>
          </Entrance>
        ) : null}
      </View>
      <View style={styles.slot}>
        {isLocked ? (
          <Entrance delay={260} duration={320}>
            <SceneAction {...action} />
          </Entrance>
        ) : null}
        <Fade inMs={0} outMs={200} style={StyleSheet.absoluteFill} visible={!isLocked}>
          <LockTrack slide={slide} />
        </Fade>
      </View>
    </View>
  );
}

/**
 * Status and slot hold their height while empty, so locking moves nothing below them. The ticket
 * shrinks towards its bottom edge, which therefore stays put as the dome closes.
 */
const styles = StyleSheet.create({
  scene: { alignSelf: "center" },
  stage: { height: 150, paddingTop: 20 },
  ticket: { transformOrigin: "bottom" },
  honest: {
    ...sceneTextGlow(),
    ...balancedLines,
    color: colors.inkSoft,
    fontSize: 14,
    lineHeight: 21,
    marginTop: 6,
    textAlign: "center",
  },
  status: { marginTop: 2, minHeight: 22 },
  statusRow: { alignItems: "center", flexDirection: "row-reverse", gap: 6, justifyContent: "center" },
  statusText: { color: colors.gold, fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 22 },
  slot: { height: TRACK_HEIGHT, justifyContent: "center", marginTop: 4 },
});
