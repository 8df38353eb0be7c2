import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { bloomSpeech } from "@/garden/model/bloomSpeech";
import { glintsOnBloom, type GrowthPlant } from "@/garden/model/growthPlant";
import { type GrowthState, markFlowersSeen } from "@/garden/model/growthState";
import { updateGrowth } from "@/garden/model/growthStore";

/** A flower older than this bloomed while the user was away, and waits a moment to be noticed. */
const RETURNED_AFTER_MS = 5000;
const RETURN_DELAY_MS = 600;

interface Inputs {
  /** The round's flower has not been shown yet. */
  waiting: boolean;
  watching: boolean;
  roundId: string | null;
  flower: GrowthPlant | undefined;
  garden: Pick<GrowthState, "plants" | "unseen">;
}

interface Reveal {
  id: string;
  key: string;
  /** All that were unseen when it began. */
  ids: string[];
  speech: string[] | null;
  rare: boolean;
  isOpening: boolean;
}

/** Opens the round's flower before the user's eyes; `finish` ends that, and brings the `news`. */
export function usePotBloomReveal({ waiting, watching, roundId, flower, garden }: Inputs) {
  const [reveal, setReveal] = useState<Reveal | null>(null);
  const [news, setNews] = useState<{ key: string; speech: string[]; isFirstEver: boolean } | null>(null);
  if (reveal && (!watching || reveal.id !== roundId)) setReveal(null);
  const count = useRef(0);

  const begin = useEffectEvent((isReturn: boolean) => {
    if (!flower || roundId === null) return;
    const ids = [...garden.unseen];
    count.current += 1;
    if (isReturn) lightImpactFeedback();
    const speech = bloomSpeech(garden.plants, ids);
    setReveal({
      id: roundId,
      key: `${roundId}:${count.current}`,
      ids,
      speech,
      rare: glintsOnBloom(flower),
      isOpening: true,
    });
  });
  const dueSince = waiting && watching && reveal === null ? flower?.completedAt : undefined;
  useEffect(() => {
    if (dueSince === undefined) return;
    if (Date.now() - dueSince <= RETURNED_AFTER_MS) return begin(false);
    const timer = setTimeout(begin, RETURN_DELAY_MS, true);
    return () => clearTimeout(timer);
  }, [dueSince, roundId]);

  /** So that a late `finish` meets the newest state. */
  const unfinished = useRef<Reveal | null>(null);
  useLayoutEffect(() => {
    unfinished.current = reveal?.isOpening ? reveal : null;
    return () => void (unfinished.current = null);
  }, [reveal]);

  function finish() {
    const opened = unfinished.current;
    if (!opened || opened.key !== reveal?.key) return;
    unfinished.current = null;
    setReveal({ ...opened, isOpening: false });
    updateGrowth((state) => markFlowersSeen(state, opened.ids));
    const isFirstEver = garden.plants.length === 1;
    if (opened.speech) setNews({ key: `bloom:${opened.key}`, speech: opened.speech, isFirstEver });
  }

  return {
    reveal,
    opening: reveal?.isOpening ?? false,
    news,
    clearNews: () => setNews(null),
    finish,
  };
}
