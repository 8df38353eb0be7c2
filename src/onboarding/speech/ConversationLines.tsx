import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { cleanTranscript, wordTimeline } from "@/companion/speech/transcript";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, motion } from "@/core/look/theme";
import { balancedLines } from "@/platform/view/viewStyles";
import { Fade } from "../look/Fade";
import { onboardingSceneColors as colors, sceneTextGlow } from "../look/sceneColors";
import { useSpokenWords } from "./useSpokenWords";

/** A word takes 0.3 s on average; the timeline leaves the last 8 % of its length silent. */
const READING_SECONDS_PER_WORD = 0.3 / 0.92;
const READING_LEAD_MS = 150;
const VOICE_WAIT_MS = 2600;
const SETTLE_MS = 140;

export interface ConversationLine {
  /** Another id starts the line afresh. */
  id: string;
  text: string;
  /** Null when nothing will be heard; `startedAt` is null while the recording loads. */
  voice: { duration: number; startedAt: number | null } | null;
}

interface Props {
  current?: ConversationLine | null;
  /** The longest text of the step, whose room is kept so that the answers stay in place. */
  reserve?: string;
  compact?: boolean;
  /** The share of the current line's words that show, from 0 to 1. */
  onReveal?: (fraction: number) => void;
}

/** What the companion says, word by word: in time with his voice, or at a calm pace of reading. */
export function ConversationLines({ current, reserve, compact = false, onReveal }: Props) {
  const [drawn, setDrawn] = useState({ last: current ?? null, compact, leaving: null as Leaving | null });
  if (drawn.last?.id !== current?.id) {
    setDrawn({
      last: current ?? null,
      compact,
      leaving: drawn.last && { ...drawn.last, compact: drawn.compact },
    });
  }
  const { leaving } = drawn;
  const lines = [leaving?.id === current?.id ? null : leaving, current && { ...current, compact }];

  return (
    <View style={styles.block}>
      {reserve ? (
        <AppText
          aria-hidden
          maxFontSizeMultiplier={1.3}
          style={[lineType(compact), styles.reserve]}
          textBreakStrategy="balanced"
        >
          {cleanTranscript(reserve)}
        </AppText>
      ) : null}
      {lines.map((line) => {
        if (!line) return null;
        const isCurrent = line.id === current?.id;
        return (
          <Fade
            key={line.id}
            inMs={0}
            outMs={motion.quick}
            style={isCurrent ? styles.current : styles.leaving}
            visible={isCurrent}
          >
            <Line compact={line.compact} line={line} onReveal={isCurrent ? onReveal : undefined} />
          </Fade>
        );
      })}
    </View>
  );
}

type Leaving = ConversationLine & { compact: boolean };

function Line({ line, compact, onReveal }: { line: ConversationLine } & Pick<Props, "compact" | "onReveal">) {
  const reduceMotion = useReduceMotion();
  const pace = usePace(line.voice);
  const text = cleanTranscript(line.text);
  const readingSeconds = text.split(" ").length * READING_SECONDS_PER_WORD;
  const timeline = wordTimeline(text, pace?.voiceSeconds ?? readingSeconds);
  const due = useSpokenWords(timeline, reduceMotion ? "all" : (pace?.at ?? null));
  const settled = useSettledCount(due, reduceMotion);

  const fraction = timeline.words.length === 0 ? 1 : due / timeline.words.length;
  const report = useEffectEvent((share: number) => onReveal?.(share));
  useEffect(() => void report(fraction), [fraction]);

  return (
    <AppText
      aria-label={text}
      aria-live="polite"
      maxFontSizeMultiplier={1.3}
      style={lineType(compact)}
      textBreakStrategy="balanced"
    >
      {timeline.words.map((word, index) => (
        <Text
          key={index}
          style={index < settled ? styles.spoken : index < due ? styles.arriving : styles.ahead}
        >
          {index === 0 ? word : ` ${word}`}
        </Text>
      ))}
    </AppText>
  );
}

/** Settled once for a line: by the voice if it is heard soon enough, else by reading. A voice that stops shows the rest. */
function usePace(voice: ConversationLine["voice"]) {
  const [shownAt] = useState(Date.now);
  const [pace, setPace] = useState<{ at: number | "all"; voiceSeconds?: number } | null>(null);
  if (!pace && voice?.startedAt != null) setPace({ at: voice.startedAt, voiceSeconds: voice.duration });
  if (pace?.voiceSeconds !== undefined && !voice) setPace({ at: "all" });
  const hasVoice = voice !== null;
  useEffect(() => {
    if (pace) return;
    const wait = hasVoice ? shownAt + VOICE_WAIT_MS - Date.now() : READING_LEAD_MS;
    const timer = setTimeout(() => setPace({ at: Date.now() }), Math.max(0, wait));
    return () => clearTimeout(timer);
  }, [pace, hasVoice, shownAt]);
  return pace;
}

/** A word arrives dim and brightens a moment later. */
function useSettledCount(due: number, isAtOnce: boolean): number {
  const [settled, setSettled] = useState(due);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(due), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [due]);
  return isAtOnce ? due : Math.min(settled, due);
}

function lineType(compact = false) {
  return [styles.line, balancedLines, compact && styles.compact];
}

const styles = StyleSheet.create({
  // The reserve and the line lie on one another, and the taller of the two gives the height.
  block: { flexDirection: "row" },
  reserve: { marginRight: "-100%", opacity: 0, width: "100%" },
  current: { width: "100%" },
  leaving: { left: 0, position: "absolute", right: 0, top: 0 },
  line: { color: colors.ink, fontFamily: fontFamilies.bold, fontSize: 22, lineHeight: 34 },
  compact: { fontSize: 20, lineHeight: 31 },
  spoken: sceneTextGlow(),
  arriving: { color: colors.inkDim },
  // Words to come hold their place, so that the rows never break anew.
  ahead: { color: "transparent" },
});
