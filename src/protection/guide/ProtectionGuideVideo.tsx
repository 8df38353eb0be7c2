/*
 * Downloads a guide film, hands the file to a muted player and covers the picture with a loading,
 * failure or replay view as needed. A status of "loading", "ready", "ended" or "error" drives both
 * the playback and the covers. Each try lives in its own keyed component, so a retry starts over
 * with a new player and a new download.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { useVideoPlayer } from "@/platform/useVideoPlayer";
import { VideoView } from "@/platform/video";
import { ActionButton } from "@/protection/page/ActionButton";
import { downloadProtectionGuide } from "./downloadProtectionGuide";
import type { ProtectionVideoGuide } from "./protectionVideoGuides";

/**
 * Limits only the hand-over of the file to the player; the download before it is not covered by
 * this time.
 */
const HAND_OVER_LIMIT_MS = 10_000;
const texts = appStrings.focusProtection.videoGuide;

interface Props {
  guide: ProtectionVideoGuide;
  /** While false it is paused and undrawn, but keeps its place in the film. */
  active?: boolean;
}

/** Fills its parent. */
export function ProtectionGuideVideo({ guide, active = true }: Props) {
  const { colors } = useTheme();
  // Part of the child's key: after one failure it goes from 0 to 1, which unmounts the failed try,
  // runs its cleanup and mounts one that is "loading" again.
  const [attempt, setAttempt] = useState(0);
  return (
    <View
      style={[styles.frame, { backgroundColor: colors.surfaceVariant, borderColor: colors.outlineVariant }]}
    >
      <VideoAttempt
        active={active}
        guide={guide}
        key={`${guide.name} ${attempt}`}
        onRetry={() => setAttempt(attempt + 1)}
      />
    </View>
  );
}

function VideoAttempt({ guide, active, onRetry }: Required<Props> & { onRetry: () => void }) {
  const { colors } = useTheme();
  const player = useVideoPlayer({ muted: true, mixing: "mix" });
  const [status, setStatus] = useState<"loading" | "ready" | "ended" | "error">("loading");
  // Leaving the app or going back to the steps pauses the film and removes the view. The player
  // belongs to this component and not to the view, so the position is kept.
  const isSeen = useAppActive() && active;

  useEffect(() => {
    const attempt = new AbortController();
    // Cleanup aborts the download, and the rejection that may follow is no failure to show.
    const fail = () => !attempt.signal.aborted && setStatus("error");
    // An end counts only from "ready", so a late one can't lay the replay button over an error.
    const stops = [
      player.on("status", (told) => told === "error" && fail()),
      player.on("end", () => setStatus((current) => (current === "ready" ? "ended" : current))),
    ];
    // `fail` takes a rejection from either the download or the hand-over, including its timeout.
    // Success moves on only from "loading", so an error the player told of in the meantime stays
    // visible.
    downloadProtectionGuide(guide, attempt.signal)
      .then((file) => waitForNativeOperation(player.setSource(file), { timeoutMs: HAND_OVER_LIMIT_MS }))
      .then(() => setStatus((current) => (current === "loading" ? "ready" : current)), fail);
    return () => {
      attempt.abort();
      stops.forEach((stop) => stop());
    };
  }, [guide, player]);

  // The one place that plays or pauses. Every status but "ready" pauses, and coming back to the
  // app resumes a film that was ready.
  useEffect(() => {
    if (isSeen && status === "ready") player.play();
    else player.pause();
  }, [isSeen, player, status]);

  // Does not call play itself: "ended" turning to "ready" runs the effect above, which starts the
  // player from the position set here.
  function replay() {
    player.seek(0);
    setStatus("ready");
  }

  return (
    <>
      {isSeen ? (
        <VideoView
          allowsFullScreen={false}
          controls={status === "ready"}
          player={player}
          style={styles.fill}
        />
      ) : null}
      {status === "loading" || status === "error" ? (
        <View style={[StyleSheet.absoluteFill, styles.cover, { backgroundColor: colors.surface }]}>
          {status === "loading" ? <ActivityIndicator /> : null}
          <AppText aria-live="polite" variant="bodyMedium">
            {status === "loading" ? texts.loading : texts.failed}
          </AppText>
          {status === "error" ? <ActionButton onPress={onRetry}>{texts.retry}</ActionButton> : null}
        </View>
      ) : null}
      {status === "ended" ? (
        <View style={[StyleSheet.absoluteFill, styles.cover, { backgroundColor: colors.backdrop }]}>
          <ActionButton icon="replay" mode="contained-tonal" onPress={replay}>
            {texts.replay}
          </ActionButton>
        </View>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  frame: { borderRadius: radius.row, borderWidth: 1, flex: 1, overflow: "hidden" },
  fill: { flex: 1 },
  cover: { alignItems: "center", gap: space.sm, justifyContent: "center" },
});
