import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { storePlatform } from "@/platform/installedApp";
import { type WhatsNewRelease, whatsNewReleaseForPlatform } from "./whatsNewRelease";

/** This platform's release, without news of what the app doesn't have. */
export function offeredWhatsNewRelease(): WhatsNewRelease {
  const isThere: Record<string, boolean> = {
    "mistake-corrector": isCompanionAvailable(),
  };
  const release = whatsNewReleaseForPlatform(storePlatform());
  return { ...release, items: release.items.filter(({ id }) => isThere[id] ?? true) };
}
