import { useEffect, useEffectEvent } from "react";
import {
  resolveFocusStartRequest,
  subscribeFocusStartRequest,
  takeFocusStartRequest,
} from "@/timer/session/focusStartRequest";
import type { Home } from "./useHome";

/** Exercises and other screens ask for focus to start now; the request may be older than this screen. */
export function useStartRequests({ timer, draft, starting, isFocused }: Home): void {
  const answer = useEffectEvent(() => {
    if (!timer.isReady || !isFocused) return;
    const request = takeFocusStartRequest();
    const how = resolveFocusStartRequest(request, timer);
    if (how === "ignore") return;
    if (request?.intention?.kind === "text") draft.write(request.intention.text);
    else if (request?.intention) draft.choosePlanned(request.intention.request);
    starting.press();
  });
  useEffect(() => {
    answer();
    return subscribeFocusStartRequest(() => answer());
  }, [isFocused, timer.isReady]);
}
