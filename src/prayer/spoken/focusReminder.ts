import { createLatest } from "@/core/async/latest";
import { setPrayerReminderPresentationSuppressed } from "@/core/notifications/foregroundPresentation";
import { createSignal } from "@/core/state/signal";
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { crossedPrayer } from "../times/crossedPrayer";
import type { PrayerOccurrence } from "../times/prayerOccurrences";
import type { PrayerPreferences } from "../times/prayerPreferences";
import { claimPrayerOccurrence } from "./claimPrayerOccurrence";
import { type PrayerRecording, prayerRecording } from "./prayerRecording";

export interface PrayerVoice {
  /** Asked at each decision. While it holds, prayer notifications are silent, so it must not without a recording. */
  canSpeak(): boolean;
  /** Whether the playback started. */
  play(recording: PrayerRecording): boolean | Promise<boolean>;
  stop(): void;
}

export interface PrayerTranscript {
  key: string;
  text: string;
  /** In seconds. */
  duration: number;
}

const DAY_MS = 86_400_000;
const NO_VOICE: PrayerVoice = { canSpeak: () => false, play: () => false, stop: () => undefined };

const isInFront = () => getAppActivity() === "active";

/** Watches the clock, and speaks a prayer whose time passes in the place of its notification. */
export function createFocusReminder() {
  const transcript = createSignal<PrayerTranscript | null>(null);
  const announced = new Set<string>();
  const beginWatch = createLatest();
  let isSameWatch = beginWatch();
  let voice = NO_VOICE;
  /** Null while there is nothing to remind of. */
  let preferences: PrayerPreferences | null = null;
  let schedule: { dayNumber: number; occurrences: PrayerOccurrence[] } | null = null;
  let previousTick: number | null = null;
  let timer: ReturnType<typeof setInterval> | undefined;

  const maySpeak = () => preferences !== null && isInFront() && voice.canSpeak();

  function tick() {
    const now = Date.now();
    const isAble = maySpeak();
    setPrayerReminderPresentationSuppressed(isAble);
    if (isAble && schedule && previousTick !== null) {
      const occurrence = crossedPrayer(schedule.occurrences, previousTick, now);
      if (occurrence) void announce(occurrence);
    }
    previousTick = now;
    const dayNumber = Math.floor(now / DAY_MS);
    if (preferences && schedule?.dayNumber !== dayNumber) void plan(preferences, dayNumber);
  }

  async function plan(forPreferences: PrayerPreferences, dayNumber: number) {
    // Yesterday's list reaches into today, and serves until the new one is there.
    const planned = { dayNumber, occurrences: schedule?.occurrences ?? [] };
    schedule = planned;
    planned.occurrences = await occurrencesAround(forPreferences, dayNumber);
  }

  async function announce({ id, prayer }: PrayerOccurrence) {
    if (announced.has(id)) return;
    announced.add(id);
    const isStillWanted = isSameWatch;
    const recording = prayerRecording(prayer);
    const hasStarted = await tryToPlay(voice, recording);
    if (!hasStarted || !isStillWanted()) {
      announced.delete(id);
      if (hasStarted) voice.stop();
      return;
    }
    const text = texts.reminder(texts.prayerNames[prayer]);
    transcript.set({ key: `prayer:${id}`, text, duration: recording.duration });
    claimPrayerOccurrence(id).catch(() => undefined);
  }

  /** What passed before now is not announced, and neither is a clip that is only just starting. */
  function watchAnew() {
    isSameWatch = beginWatch();
    previousTick = null;
    clearInterval(timer);
    if (!preferences || !isInFront()) return setPrayerReminderPresentationSuppressed(false);
    tick();
    timer = setInterval(tick, 1000);
  }

  function silence() {
    if (!transcript.get()) return;
    transcript.set(null);
    voice.stop();
  }

  /** A voice made of new functions is still the same voice: only other preferences begin the watch anew. */
  function follow(nextPreferences: PrayerPreferences | null, nextVoice: PrayerVoice) {
    voice = nextVoice;
    if (nextPreferences === preferences) return setPrayerReminderPresentationSuppressed(maySpeak());
    preferences = nextPreferences;
    schedule = null;
    if (!preferences) silence();
    watchAnew();
  }

  function start(): () => void {
    const stopListening = onAppActivityChange(() => {
      silence();
      watchAnew();
    });
    return () => {
      stopListening();
      follow(null, voice);
    };
  }

  return { transcript, follow, start, done: () => transcript.set(null) };
}

async function occurrencesAround(
  preferences: PrayerPreferences,
  dayNumber: number,
): Promise<PrayerOccurrence[]> {
  try {
    const { prayerOccurrences } = await import("../times/prayerOccurrences");
    return prayerOccurrences(preferences, dayNumber * DAY_MS, 4);
  } catch {
    return [];
  }
}

async function tryToPlay(voice: PrayerVoice, recording: PrayerRecording): Promise<boolean> {
  try {
    return await voice.play(recording);
  } catch {
    return false;
  }
}
