import { useRef, useState } from "react";

/** One share at a time, and whether the last one failed. */
export function useShare() {
  const [status, setStatus] = useState<"idle" | "sharing" | "failed">("idle");
  // Two presses can come before the button is drawn as disabled.
  const isRunning = useRef(false);

  async function run(share: () => Promise<void>) {
    if (isRunning.current) return;
    isRunning.current = true;
    setStatus("sharing");
    const outcome = await share().then(
      () => "idle" as const,
      () => "failed" as const,
    );
    isRunning.current = false;
    setStatus(outcome);
  }

  return { isSharing: status === "sharing", hasFailed: status === "failed", run };
}
