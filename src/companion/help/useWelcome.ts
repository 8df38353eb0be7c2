import { useEffect, useState } from "react";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { hasHeardWylaWelcome, markWylaWelcomeHeard } from "./welcomeFlag";

const CHECK_LIMIT_MS = 2500;

/** Answers the function that uses up the welcome, and tells whether there was one. In doubt there is none. */
export function useWelcome(isOffered: boolean): () => boolean {
  const [isNew, setNew] = useState(false);
  useEffect(() => {
    if (!isOffered) return;
    let isCurrent = true;
    void waitForNativeOperation(hasHeardWylaWelcome(), { timeoutMs: CHECK_LIMIT_MS })
      .catch(() => true)
      .then((isHeard) => isCurrent && setNew(!isHeard));
    return () => void (isCurrent = false);
  }, [isOffered]);

  return () => {
    if (!isOffered || !isNew) return false;
    setNew(false);
    markWylaWelcomeHeard().catch(() => undefined);
    return true;
  };
}
