/*
 * Shows a mood's film behind the room and keeps it close to a clock that runs elsewhere. The film
 * loads under a still picture, which fades away once there is a frame to see and the minute has
 * begun. A refused source, a player error, a first frame that takes too long and a thrown
 * exception all end in the same `fail`, after which only the still is drawn. While there is no
 * film to follow, or before the minute starts, the picture slowly drifts.
 */
import { Image } from "expo-image";
import { Component, type PropsWithChildren, useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { useBackgroundPlayback } from "@/core/background/useBackgroundPlayback";
import { useVideoPlayer } from "@/platform/useVideoPlayer";
import { VideoView } from "@/platform/video";
import { ownLayer } from "@/platform/view/viewStyles";
import { nightRoomColors } from "@/readiness/look/exerciseColors";
import { QUICK_MOOD_CARDS, SETTLE } from "./quickLook";
import type { QuickMood } from "./quickMoodPlans";

/**
 * Serves twice: as the distance allowed between film and clock, and as the end of the film that is
 * left alone. In a film of 60 s, nothing is sought or started from 59.55 s on.
 */
const TOLERATED_GAP_SECONDS = 0.45;
const FIRST_FRAME_LIMIT_MS = 8000;
const DRIFT = { duration: 12_000, easing: Easing.inOut(Easing.sin) };

interface Props {
  mood: QuickMood;
  film: string | null;
  elapsedMs: number;
  running: boolean;
  /** Behind another screen the picture stands still. */
  focused: boolean;
}

/** The mood's film in step with the minute's clock. Whatever goes wrong with it leaves the still. */
export function QuickReadinessFilm({ mood, film, elapsedMs, running, focused }: Props) {
  const { reduceMotion, isActive } = useBackgroundPlayback();
  // Holds which film failed and not just that one did, so another film still gets its chance while
  // this one is not tried again.
  const [failedFilm, setFailedFilm] = useState<string | null>(null);
  const isStillOnly = film === null || film === failedFilm;
  // A pause in mid-minute does not drift: `elapsedMs` is above 0 by then, and the film's frame
  // should stand still.
  const drifts = focused && !reduceMotion && (isStillOnly || (!running && elapsedMs === 0));
  const scale = useSharedValue(1);
  // One round takes 24 s, 12 out and 12 back, and -1 repeats it without end. When drifting stops,
  // the scale eases back to 1 from wherever it is, so the picture does not jump.
  useEffect(() => {
    const thereAndBack = withSequence(withTiming(1.06, DRIFT), withTiming(1, DRIFT));
    scale.set(drifts ? withRepeat(thereAndBack, -1) : withTiming(1, { duration: 1500, easing: SETTLE }));
  }, [drifts, scale]);
  const drift = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  const fail = () => setFailedFilm(film);

  // `key={film}` builds guard and player anew for another film, so neither a loaded flag nor a
  // caught error carries over. Both may report the same failure, which merely sets the same value
  // again.
  return (
    <View aria-hidden style={styles.layer}>
      <Animated.View style={[StyleSheet.absoluteFill, ownLayer, drift]}>
        {isStillOnly ? (
          <Still mood={mood} />
        ) : (
          <PlayerGuard key={film} onFail={fail}>
            <Player
              elapsedMs={elapsedMs}
              film={film}
              mood={mood}
              onFail={fail}
              shouldPlay={running && isActive}
            />
          </PlayerGuard>
        )}
      </Animated.View>
    </View>
  );
}

function Still({ mood }: { mood: QuickMood }) {
  return <Image contentFit="cover" source={QUICK_MOOD_CARDS[mood].picture} style={StyleSheet.absoluteFill} />;
}

interface PlayerProps {
  mood: QuickMood;
  film: string;
  elapsedMs: number;
  shouldPlay: boolean;
  onFail(): void;
}

function Player({ mood, film, elapsedMs, shouldPlay, onFail }: PlayerProps) {
  const player = useVideoPlayer({ mixing: "mix", keepsAwake: false, casts: false });
  const [isLoaded, setLoaded] = useState(false);
  const [hasFrame, setHasFrame] = useState(false);
  // The parent makes a new `onFail` at each render. As an effect event it can be left out of the
  // dependencies; otherwise the film would load again with each tick.
  const fail = useEffectEvent(onFail);

  // The listeners are in place before the source is set, so early events are not missed.
  useEffect(() => {
    const subscriptions = [
      player.on("status", (status) => status === "error" && fail()),
      player.on("firstFrame", () => setHasFrame(true)),
      // Better a film without its sound than none.
      player.on("refused", () => player.setMuted(true)),
    ];
    player.setVolume(0.5);
    player.setSource(film).then(
      () => setLoaded(true),
      () => fail(),
    );
    return () => subscriptions.forEach((unsubscribe) => unsubscribe());
  }, [film, player]);

  // Runs with each tick, but waits for the source to load. An unknown duration counts as endless.
  // With the clock at 20 s, a player at 20.3 s is left alone and one at 19.5 s is moved. Pausing
  // is never held back, while starting needs film that is left.
  useEffect(() => {
    if (!isLoaded) return;
    const target = elapsedMs / 1000;
    // A film that has ended would begin again.
    const hasMore = target < (player.duration() ?? Infinity) - TOLERATED_GAP_SECONDS;
    if (hasMore && Math.abs(player.position() - target) > TOLERATED_GAP_SECONDS) player.seek(target);
    if (!shouldPlay) player.pause();
    else if (hasMore && !player.isPlaying()) player.play();
  }, [elapsedMs, isLoaded, player, shouldPlay]);

  // The wait counts only while the film should play. A pause clears the timer, and going on grants
  // the full 8 s again. `elapsedMs` is no dependency, since each tick would then restart the wait.
  useEffect(() => {
    if (hasFrame || !shouldPlay) return;
    const limit = setTimeout(() => fail(), FIRST_FRAME_LIMIT_MS);
    return () => clearTimeout(limit);
  }, [hasFrame, shouldPlay]);

  // Without a frame the cover stays, so the empty player is not seen. A loaded film that has not
  // begun stays covered too.
  const isUncovered = hasFrame && (shouldPlay || elapsedMs > 0);
  // Only the uncovering is timed; the cover returns at once. Reduced motion does not skip this
  // fade.
  const cover = useAnimatedStyle(() => ({
    opacity: isUncovered
      ? withTiming(0, { duration: 700, easing: SETTLE, reduceMotion: ReduceMotion.Never })
      : 1,
  }));
  return (
    <>
      <VideoView fit="cover" player={player} style={StyleSheet.absoluteFill} />
      <Animated.View style={[StyleSheet.absoluteFill, cover]}>
        <Still mood={mood} />
      </Animated.View>
    </>
  );
}

/** Catches what the player throws, while it is drawn and in its effects. */
class PlayerGuard extends Component<PropsWithChildren<{ onFail(): void }>> {
  override state = { hasFailed: false };

  /**
   * React calls this while rendering, where side effects do not belong, so it only empties the
   * guard. `componentDidCatch` follows once that is committed, and tells the parent to show the
   * still.
   */
  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch() {
    this.props.onFail();
  }

  override render() {
    return this.state.hasFailed ? null : this.props.children;
  }
}

const styles = StyleSheet.create({
  layer: {
    backgroundColor: nightRoomColors.top,
    inset: 0,
    overflow: "hidden",
    pointerEvents: "none",
    position: "absolute",
  },
});
