import type { ShownNotification } from "@/platform/notifications";

export const WYLA_JOB_SCOPE = "wyla-job-v1";

export function isWylaCardsReadyNotification({ content }: ShownNotification): boolean {
  return content.data.scope === WYLA_JOB_SCOPE && content.data.kind === "cards-ready";
}
