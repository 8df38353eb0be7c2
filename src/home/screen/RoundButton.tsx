import type { Ref } from "react";
import type { View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useHome } from "@/home/session/useHome";

interface Props {
  ref?: Ref<View>;
  size: number;
  colors?: { primary: string; onPrimary: string };
}

/** Starts, pauses and goes on: the one button that matters. */
export function RoundButton({ ref, size, colors }: Props) {
  const { timer, starting, finale, summaries, completion, isAwaitingRound } = useHome();
  const isFinale = useSignal(finale.timer, Boolean);
  const isBusy = useSignal(starting.state, (state) => state.isBusy);
  // The summary has been left, and its answer still holds up the next cycle for a moment.
  const isHeld = useSignal(summaries.state, ({ summary }) => summary === null) && completion.isSaving;
  const theme = useTheme();
  const { primary, onPrimary } = colors ?? theme.colors;
  const { controls, focusMode } = appStrings.vererazu.home;
  const isRunning = timer.status === "running";

  function getLabel() {
    if (isRunning) return controls.pause;
    if (timer.status === "paused") return controls.resume;
    return isAwaitingRound ? focusMode.startNextRound(timer.currentRound) : controls.start;
  }
  return (
    <IconButton
      accessibilityLabel={getLabel()}
      containerColor={primary}
      disabled={!timer.isReady || isBusy || isHeld}
      icon={isRunning ? "pause" : "play"}
      iconColor={onPrimary}
      mode="contained"
      // The keyboard still reaches it, and would begin the next cycle.
      onPress={isFinale ? finale.end : starting.press}
      ref={ref}
      size={Math.round(size * 0.5)}
      style={{ borderRadius: size / 2, height: size, margin: 0, width: size }}
    />
  );
}
