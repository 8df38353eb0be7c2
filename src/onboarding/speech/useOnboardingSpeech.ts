import { useEffect, useState } from "react";
import type { Clip } from "@/companion/voice/clip";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";

export interface Spoken {
  phase: "idle" | "loading" | "audible" | "ended" | "refused";
  /** When the first word was heard. */
  startedAt: number | null;
}

/** What the companion's bubble shows. */
export interface BubbleSpeech {
  text: string;
  duration: number;
  /** The words light up with the voice; otherwise all are lit. */
  follow: boolean;
  startedAt: number | null;
  speaking: boolean;
}

interface Moment {
  /** A recording is spoken at most once for each id. */
  id: string;
  recording: Clip | null;
  voice: Pick<CompanionVoice, "automaticReady" | "muted" | "active" | "play">;
  /** The figure is on screen. */
  shown: boolean;
  enabled?: boolean;
  delayMs?: number;
}

/** Has the companion speak the moment's recording, and tells how far that has come. */
export function useOnboardingSpeech({
  id,
  recording,
  voice,
  shown,
  enabled = true,
  delayMs = 0,
}: Moment): Spoken {
  const [speech, setSpeech] = useState<Spoken & { id: string }>({ id, phase: "idle", startedAt: null });
  const [played, setPlayed] = useState<readonly string[]>([]);
  const wasPlayed = played.includes(id);
  const isDue = enabled && shown && voice.automaticReady && !voice.muted && !wasPlayed;
  const { play } = voice;

  useEffect(() => {
    if (!isDue || !recording) return;
    const timer = setTimeout(() => {
      // Before the request: a player may be heard at once.
      setSpeech({ id, phase: "loading", startedAt: null });
      const isTaken = play(recording, true, false, () => {
        const startedAt = Date.now();
        setSpeech((last) =>
          last.id === id && last.phase === "loading" ? { id, phase: "audible", startedAt } : last,
        );
      });
      if (isTaken) setPlayed((ids) => [...ids, id]);
      else setSpeech({ id, phase: "refused", startedAt: null });
    }, delayMs);
    return () => clearTimeout(timer);
  }, [isDue, id, recording, play, delayMs]);

  if (speech.id !== id) return { phase: wasPlayed ? "ended" : "idle", startedAt: null };
  return isUnderWay(speech) && !voice.active ? { phase: "ended", startedAt: null } : speech;
}

export function wylaSpeechFor(moment: {
  recording: Clip | null;
  spoken: Spoken;
  voice: Pick<CompanionVoice, "ready" | "muted" | "lowVolume" | "speaking">;
  shown: boolean;
}): BubbleSpeech | null {
  const { recording, spoken, voice, shown } = moment;
  if (!shown || !recording || (spoken.phase === "idle" && !(voice.ready && voice.muted))) return null;
  return {
    text: recording.transcript,
    duration: recording.duration,
    follow: isUnderWay(spoken) && !voice.muted && !voice.lowVolume,
    startedAt: spoken.startedAt,
    speaking: voice.speaking,
  };
}

function isUnderWay({ phase }: Spoken): boolean {
  return phase === "loading" || phase === "audible";
}
