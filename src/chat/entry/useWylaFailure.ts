import { useEffect, useState } from "react";
import { readWylaFailure, subscribeWylaFailure } from "@/chat/failures/lastFailure";
import { parseWylaFailure, type WylaFailure } from "@/chat/failures/wylaFailure";
import { appStrings } from "@/core/texts/appStrings";
import { copyText } from "@/platform/clipboard";

const texts = appStrings.smartWyla.diagnostics;

/** His last failure in words, and its record for whoever helps with it. */
export function useWylaFailure() {
  const [failure, setFailure] = useState<WylaFailure | null>(null);
  useEffect(() => {
    const stop = subscribeWylaFailure(setFailure);
    // One that was heard meanwhile is newer.
    readWylaFailure().then(
      (stored) => setFailure((heard) => heard ?? stored),
      () => undefined,
    );
    return stop;
  }, []);
  return {
    description: failure && describe(failure),
    copy: async () => void (failure && (await copyWylaFailure(failure))),
  };
}

function describe({ issue, stage, at }: WylaFailure): string {
  const date = new Intl.DateTimeFormat("en-GB", {
    day: "2-digit",
    month: "2-digit",
    hour: "2-digit",
    minute: "2-digit",
    hourCycle: "h23",
  }).format(at);
  // Broken over two lines, its halves would change places.
  return texts.description(texts.reasons[issue], date.replaceAll(" ", "\u00a0"), texts.stages[stage]);
}

/** Only the checked fields leave the app. */
export async function copyWylaFailure(failure: WylaFailure): Promise<void> {
  const checked = parseWylaFailure(failure);
  if (!checked) throw new Error("invalid_failure");
  const { issue, stage, code, status, kind, at } = checked;
  const isCopied = await copyText(JSON.stringify({ issue, stage, code, status, kind, at }, null, 2));
  if (!isCopied) throw new Error("clipboard_failed");
}
