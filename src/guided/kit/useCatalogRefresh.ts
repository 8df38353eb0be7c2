import { useState } from "react";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";

export type CatalogRefresh = ReturnType<typeof useCatalogRefresh>;

/** A refresh that the user asks for: its news shows at once. */
export function useCatalogRefresh() {
  const refreshCatalog = useGuidedContentCatalog((view) => view.refreshCatalog);
  const [state, setState] = useState<"idle" | "running" | "failed">("idle");
  return {
    isRunning: state === "running",
    hasFailed: state === "failed",
    start() {
      setState("running");
      refreshCatalog().then(
        () => setState("idle"),
        () => setState("failed"),
      );
    },
    dismissFailure: () => setState((current) => (current === "failed" ? "idle" : current)),
  };
}
