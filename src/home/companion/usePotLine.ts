import { useEffect, useEffectEvent, useRef, useState } from "react";
import { focusCompanionRecording, potCompanionRecording } from "@/companion/focus/focusClips";
import type { WylaFocusTone } from "@/companion/focus/focusCompanionSettings";
import {
  plantLineIndex,
  plantStatus,
  plantStatusText,
  POT_LINGER_MS,
  potAnswerMs,
} from "@/companion/focus/plantStatus";
import type { Transcript } from "@/companion/speech/transcript";
import { isReadinessAudioBusy } from "@/companion/voice/readinessAudioLock";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import { useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";
import { usePrayerReminders } from "@/prayer/PrayerRemindersProvider";
import { canAnnouncePrayers } from "@/prayer/spoken/prayerRecording";
import { usePrayerFocusReminder } from "@/prayer/spoken/usePrayerFocusReminder";
import { isAudioCaptureActive } from "@/sound/session/audioSession";
import type { PotPlant } from "./PotGrowth";
import type { usePotBloomReveal } from "./usePotBloomReveal";

/** Nothing calls the eyes from the book to a line that is only written. */
const UNHEARD_PRAYER_SECONDS = 30;
/** The meadow's line comes once in a garden's life, and a new flower may take its turn the moment it begins. */
const NOTICED_MS = 1000;

interface Inputs {
  voice: CompanionVoice;
  tone: WylaFocusTone;
  plant: PotPlant;
  bloom: ReturnType<typeof usePotBloomReveal>;
  isSeen: boolean;
  /** A flower has still to open, and the meadow's line can wait for that. */
  isBloomComing: boolean;
  /** The cycle's summary would cover the news of its last flower, which come after it. */
  isSummaryNear: boolean;
}

/** What he says by the pot, one line at a time: an answer first, then a prayer's time, a bloom, the meadow. */
export function usePotLine({ voice, tone, plant, bloom, isSeen, isBloomComing, isSummaryNear }: Inputs) {
  const { timer, potScene, isFocused, draft } = useHome();
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);
  const meadow = useSignal(potScene.meadow);
  const [answer, setAnswer] = useState<Transcript | null>(null);
  if (answer && !isSeen) setAnswer(null);
  const answers = useRef(0);
  const { stop } = voice;
  useEffect(() => (isSeen ? stop : undefined), [isSeen, stop]);

  const willBeNotified = usePrayerReminders(({ scheduledUntil }) => scheduledUntil !== null);
  const canSayPrayer = () =>
    canAnnouncePrayers &&
    !(voice.muted || voice.screenReader || voice.guidedPlaying || isAudioCaptureActive()) &&
    (voice.active || !isReadinessAudioBusy());
  const prayer = usePrayerFocusReminder({
    active: isSeen && timer.phase === "focus" && timer.status === "running",
    // While this holds the prayer's notification is silent, so whatever would refuse the line counts.
    canSpeak: () => canSayPrayer() || !willBeNotified,
    // Where no notification comes, the line is at least to be read.
    play: (clip) => (canSayPrayer() ? voice.play(clip, true) : !willBeNotified),
    stop,
  });

  const written = (key: string, text: string) => ({ key, text, duration: 0 });
  const news = isSummaryNear ? null : bloom.news;
  const bloomWords = news?.isFirstEver
    ? [focusCompanionRecording(tone, "focus_growth_first_bloom").transcript, ...news.speech]
    : news?.speech;
  const meadowLine = isBloomComing ? null : meadow?.line;
  const lines = [
    answer && { ...answer, done: () => setAnswer(null) },
    prayer.transcript && {
      ...prayer.transcript,
      duration: canSayPrayer() ? prayer.transcript.duration : UNHEARD_PRAYER_SECONDS,
      done: prayer.done,
    },
    news && bloomWords && { ...written(news.key, bloomWords.join(" ")), done: bloom.clearNews },
    meadow && meadowLine && { ...written(meadowLine.key, meadowLine.text), done: meadow.lineDone },
  ];
  const first = lines.find(Boolean) ?? null;
  // A line that has begun waits through the background, and ends when home is left: it never begins twice.
  const [begun, setBegun] = useState<string | null>(null);
  if (isSeen && first && first.key !== begun) setBegun(first.key);
  const current = first?.key === begun ? first : null;
  const endLine = useEffectEvent(() => current?.done());
  useEffect(() => (isFocused ? undefined : endLine()), [isFocused]);
  // His bubble would lie over the open field.
  const line = isFocused && !isEditing ? current : null;

  const isMeadowShown = line !== null && line.key === meadowLine?.key;
  const noteMeadowLine = useEffectEvent(() => meadow?.lineShown());
  useEffect(() => {
    if (!isMeadowShown) return;
    const timer = setTimeout(noteMeadowLine, NOTICED_MS);
    return () => clearTimeout(timer);
  }, [isMeadowShown]);

  function answerAboutPlant() {
    const { stage, minutesLeft } = plant.get();
    if (stage === null) return;
    const count = answers.current;
    answers.current += 1;
    const clip = potCompanionRecording(tone, plantStatus(stage, timer.phase), plantLineIndex(count));
    const text = plantStatusText(tone, stage, minutesLeft, count, timer.phase);
    // What he was saying is not said a second time.
    line?.done();
    setAnswer({
      key: `pot:${count}`,
      text,
      duration: potAnswerMs(text, clip.duration + POT_LINGER_MS / 1000) / 1000,
    });
    voice.play(clip);
  }

  function silence() {
    setAnswer(null);
    stop();
  }

  return { line, answerAboutPlant, silence };
}
