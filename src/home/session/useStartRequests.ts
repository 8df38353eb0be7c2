import { useEffect, useEffectEvent } from "react";
import { useSignal } from "@/core/state/signal";
import {
  resolveFocusStartRequest,
  subscribeFocusStartRequest,
  takeFocusStartRequest,
} from "@/timer/session/focusStartRequest";
import type { Home } from "./useHome";

/** Exercises and other screens ask for focus to start now; the request may be older than this screen. */
export function useStartRequests({ timer, draft, starting, isFocused }: Home): void {
  // A planned intention's own timer reaches the engine with the next drawing, and the start must follow it.
  const isStartDue = useSignal(draft.state, (state) => state.isStartDue);
  useEffect(() => {
    if (!isStartDue) return;
    draft.change({ isStartDue: false });
    starting.press();
  }, [draft, isStartDue, starting]);

  const answer = useEffectEvent(() => {
    if (!timer.isReady || !isFocused) return;
    const request = takeFocusStartRequest();
    const how = resolveFocusStartRequest(request, timer);
    if (how === "ignore") return;
    const intention = request?.intention;
    if (intention?.kind === "planned") {
      draft.choosePlanned(intention.request);
      draft.change({ isStartDue: true });
      return;
    }
    if (intention) draft.write(intention.text);
    starting.press();
  });
  useEffect(() => {
    answer();
    return subscribeFocusStartRequest(() => answer());
  }, [isFocused, timer.isReady]);
}
