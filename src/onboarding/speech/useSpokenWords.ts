import { useEffect, useState } from "react";
import { spokenWordCount, type WordTimeline } from "@/companion/speech/transcript";

const SHORTEST_WAIT_MS = 16;

/** How many words are due: all of them, none yet, or those whose time has come since the instant `at`. */
export function useSpokenWords(timeline: WordTimeline, at: "all" | number | null): number {
  const [due, setDue] = useState({ at, count: 0 });
  useEffect(() => {
    if (typeof at !== "number") return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    (function check() {
      const elapsed = Date.now() - at;
      const count = spokenWordCount(timeline, elapsed);
      setDue((last) => (last.at === at && last.count === count ? last : { at, count }));
      const next = timeline.startsMs[count];
      if (next !== undefined) timer = setTimeout(check, Math.max(SHORTEST_WAIT_MS, next - elapsed));
    })();
    return () => clearTimeout(timer);
  }, [timeline, at]);
  if (at === "all") return timeline.words.length;
  return at !== null && due.at === at ? due.count : 0;
}
