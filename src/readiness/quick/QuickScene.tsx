/*
 * Layers the room's background from back to front: film, breathing ring, two gradients, then the
 * intention. Before the minute has begun, a dimming sheet takes the place of everything above the
 * film. All of it is derived from the room's state and the two layout props, and the scene keeps
 * no state itself. It takes no touches, so presses reach the controls in front.
 */
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { ChromeFade } from "./ChromeFade";
import { QuickBreathRing } from "./QuickBreathRing";
import { overPicture, shade } from "./quickLook";
import { quickIntentionRevealMs } from "./quickMoodPlans";
import { QuickReadinessFilm } from "./QuickReadinessFilm";
import type { QuickRoomState } from "./useQuickRoom";

interface Props {
  room: QuickRoomState;
  /**
   * The top gradient follows this alone; the bottom one also stays while a caption is up, which
   * needs the dark behind it.
   */
  showsChrome: boolean;
  /** How much of the picture's foot the room's texts and controls take. */
  covered: number;
}

/** All that lies behind the room's controls: the picture, the ring, and the intention under the light. */
export function QuickScene({ room, showsChrome, covered }: Props) {
  // Before the start the film appears only once the mood's files are ready. After it, begun alone
  // keeps the film mounted, even if ready should turn false.
  const { mood, moods, begun, running, elapsedMs, focused, intention, caption } = room;
  // Sets the spacer that pushes the intention below the light, at 56% of the window's height.
  const { height } = useWindowSize();
  return (
    <View style={styles.scene}>
      {mood && (begun || moods[mood].ready) ? (
        <QuickReadinessFilm
          elapsedMs={elapsedMs}
          film={moods[mood].film}
          focused={focused}
          mood={mood}
          running={running}
        />
      ) : null}
      {mood && begun ? (
        <>
          <QuickBreathRing elapsedMs={elapsedMs} mood={mood} />
          <ChromeFade shown={showsChrome} style={styles.top}>
            <LinearGradient colors={[shade(0.62), shade(0)]} style={styles.fill} />
          </ChromeFade>
          <ChromeFade shown={showsChrome || caption !== null} style={styles.bottom}>
            <LinearGradient
              colors={[shade(0), shade(0.35), shade(0.88)]}
              locations={[0, 0.45, 1]}
              style={styles.fill}
            />
          </ChromeFade>
          {intention ? (
            <ChromeFade
              durationMs={900}
              shown={elapsedMs >= quickIntentionRevealMs(mood)}
              style={[styles.underLight, { bottom: covered }]}
            >
              {/* Gives way where a long intention would run into the texts below it. */}
              <View style={[styles.light, { height: 0.56 * height }]} />
              <AppText aria-live="polite" numberOfLines={3} style={styles.intention}>
                {intention}
              </AppText>
            </ChromeFade>
          ) : null}
        </>
      ) : (
        <View style={styles.dim} />
      )}
    </View>
  );
}

/**
 * The intention's box runs from the top down to the covered part, and only its spacer can shrink.
 * In a scene 800 high with 300 covered, the box is 500; a spacer of 448 and three lines of 30 need
 * 538, so the spacer gives up 38 and the text stays whole.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  scene: { inset: 0, pointerEvents: "none", position: "absolute" },
  dim: { backgroundColor: night.top, inset: 0, opacity: 0.8, position: "absolute" },
  top: { height: "22%", left: 0, position: "absolute", right: 0, top: 0 },
  bottom: { bottom: 0, height: "48%", left: 0, position: "absolute", right: 0 },
  underLight: {
    alignItems: "center",
    left: space.gutter,
    position: "absolute",
    right: space.gutter,
    top: 0,
  },
  light: { flexShrink: 1 },
  intention: {
    ...overPicture,
    color: night.mist,
    // Only the space above it gives way.
    flexShrink: 0,
    fontFamily: fontFamilies.medium,
    fontSize: 19,
    lineHeight: 30,
    maxWidth: 320,
    textAlign: "center",
  },
});
