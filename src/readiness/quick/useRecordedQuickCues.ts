import { useState } from "react";
import { usePlayable } from "@/core/media/usePlayable";
import { recordedQuickCues } from "./quickCues";
import type { QuickMood } from "./quickMoodPlans";
import type { QuickMoodMedia } from "./useQuickMoodMedia";

interface Input {
  mood: QuickMood | null;
  media: Pick<QuickMoodMedia, "voice" | "ending"> | null;
  hasIntention: boolean;
  begun: boolean;
}

/** An update that the hub fetched may land during the minute, and its voice would begin from the top. */
function useFileOfMinute(uri: string | null, begun: boolean): string | null {
  const [kept, setKept] = useState(uri);
  if (!begun && kept !== uri) setKept(uri);
  return usePlayable(begun ? kept : uri);
}

/** Null until the voice and the ending are on the device. */
export function useRecordedQuickCues({ mood, media, hasIntention, begun }: Input) {
  const voice = useFileOfMinute(media?.voice ?? null, begun);
  const ending = useFileOfMinute(media?.ending[hasIntention ? "intention" : "general"] ?? null, begun);
  return mood && voice && ending ? recordedQuickCues(mood, hasIntention, voice, ending) : null;
}
