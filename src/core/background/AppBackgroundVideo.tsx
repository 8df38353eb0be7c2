import { Image, type ImageSource } from "expo-image";
import { useEffect, useRef, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { getAppActivity } from "@/platform/appState";
import { useVideoPlayer } from "@/platform/useVideoPlayer";
import { type VideoSource, VideoView } from "@/platform/video";
import { useNativeDriver } from "@/platform/view/animation";
import lakeFilm from "@assets/images/mobile-background-loop-v2.mp4";
import { useBackgroundVideoAllowed } from "./BackgroundVideoGate";
import { monitorBackgroundVideoProgress } from "./monitorBackgroundVideoProgress";
import { useBackgroundPlayback } from "./useBackgroundPlayback";

const RETRY_DELAY_MS = 500;
const FIRST_FRAME_LIMIT_MS = 8000;
const POSTER_FADE_MS = 320;

interface Props {
  active?: boolean;
  /** Matches the film's first frame. */
  poster: ImageSource | number;
  source?: VideoSource;
}

/**
 * A silent film in a backdrop, under its poster until the first frame is drawn. A film that
 * fails is dropped, so that the picture beneath shows, and tried once more.
 */
export function AppBackgroundVideo(props: Props) {
  return useBackgroundVideoAllowed() ? <ActiveBackgroundVideo {...props} /> : null;
}

function ActiveBackgroundVideo({ active = true, poster, source = lakeFilm }: Props) {
  const { reduceMotion, isActive } = useBackgroundPlayback();
  const [failed, setFailed] = useState(false);
  const retried = useRef(false);
  const mayPlay = active && isActive;
  // It rests under a dialog, and goes on from there.
  const isUncovered = useIsTopOverlayScope();

  // One retry for each stretch in which the film may play.
  useEffect(() => {
    if (!mayPlay || reduceMotion) {
      retried.current = false;
      return;
    }
    if (!failed || retried.current) return;
    const timer = setTimeout(() => {
      retried.current = true;
      setFailed(false);
    }, RETRY_DELAY_MS);
    return () => clearTimeout(timer);
  }, [failed, mayPlay, reduceMotion]);

  if (reduceMotion || failed) return null;
  return (
    <VideoLayer
      mayPlay={mayPlay && isUncovered}
      poster={poster}
      source={source}
      onFailed={() => setFailed(true)}
    />
  );
}

interface LayerProps {
  mayPlay: boolean;
  poster: ImageSource | number;
  source: VideoSource;
  onFailed: () => void;
}

function VideoLayer({ mayPlay, poster, source, onFailed }: LayerProps) {
  const player = useVideoPlayer({ loop: true, muted: true, mixing: "mix", keepsAwake: false, casts: false });
  const [isLoaded, setLoaded] = useState(false);
  const [hasFrame, setFrame] = useState(false);
  const [posterOpacity] = useState(() => new Animated.Value(1));

  useEffect(() => {
    let removed = false;
    const fail = () => {
      if (!removed) onFailed();
    };
    const subscriptions = [
      player.on("status", (status) => status === "error" && fail()),
      player.on("firstFrame", showFilm),
    ];
    player.setSource(source).then(() => {
      if (!removed) setLoaded(true);
    }, fail);
    return () => {
      removed = true;
      subscriptions.forEach((unsubscribe) => unsubscribe());
      posterOpacity.stopAnimation();
    };
    // `onFailed` only sets state; a new function must not load the film again.
  }, [player, source, posterOpacity]);

  useEffect(() => {
    if (!isLoaded) return;
    if (!mayPlay) return player.pause();
    player.play();
    return monitorBackgroundVideoProgress({
      readCurrentTime: player.position,
      canContinue: () => getAppActivity() === "active",
      onStalled: onFailed,
    });
  }, [isLoaded, mayPlay, player]);

  useEffect(() => {
    if (!mayPlay || hasFrame) return;
    const timer = setTimeout(onFailed, FIRST_FRAME_LIMIT_MS);
    return () => clearTimeout(timer);
  }, [mayPlay, hasFrame]);

  function showFilm() {
    setFrame(true);
    Animated.timing(posterOpacity, { toValue: 0, duration: POSTER_FADE_MS, useNativeDriver }).start();
  }

  return (
    <View style={styles.layer}>
      <VideoView fit="cover" player={player} style={StyleSheet.absoluteFill} />
      <Animated.View style={[StyleSheet.absoluteFill, { opacity: posterOpacity }]}>
        <Image contentFit="cover" source={poster} style={StyleSheet.absoluteFill} transition={0} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { inset: 0, pointerEvents: "none", position: "absolute" },
});
