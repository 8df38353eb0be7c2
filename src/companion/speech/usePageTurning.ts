import { useEffect, useEffectEvent, useRef, useState } from "react";

/** Turns pages that end at these times, for as long as it `runs`; `next` is a tap. */
export function usePageTurning(ends: readonly number[], runs: boolean, onEnd: () => void) {
  const [page, setPage] = useState(0);
  const spent = useRef({ page: 0, ms: 0 });
  const length = (ends[page] ?? 0) - (ends[page - 1] ?? 0);

  function next() {
    if (page < ends.length - 1) setPage(page + 1);
    else onEnd();
  }

  const turn = useEffectEvent(next);
  useEffect(() => {
    if (!runs) return;
    const before = spent.current.page === page ? spent.current.ms : 0;
    const since = Date.now();
    const timer = setTimeout(turn, Math.max(0, length - before));
    return () => {
      clearTimeout(timer);
      spent.current = { page, ms: before + Date.now() - since };
    };
  }, [length, page, runs]);

  return { page, next };
}
