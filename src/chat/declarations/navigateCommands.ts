/*
 * Declares the one command that opens a page, together with the table of pages it accepts. The
 * table feeds three things at once: the option list sent to the service, the WylaDestination type,
 * and the runtime check for a key that arrives as unknown data. A page added to the table
 * therefore reaches all three without further edits.
 */
import { inGroup } from "./commandDeclaration";

/** The pages that the companion may open. */
export const WYLA_DESTINATIONS = {
  timer: "Home and the timer.",
  planning: "The plan.",
  habits: "Habits.",
  library: "The library.",
  meditations: "Meditations.",
  settings: "Settings.",
  stats: "Focus statistics and achievements.",
  readiness: "The Readiness hub of exercises.",
  breathing: "Breathing exercises.",
  recall: "Recall pauses.",
  vault: "The mind-dump vault.",
  visual: "The visual focus minute.",
  disconnect: "Disconnect from distractions.",
  quick: "The quick readiness exercise.",
  protection: "Focus protection.",
  atmosphere: "Focus atmospheres.",
  cardPacks: "The library of ready-made card packs; packs vary by country.",
  account:
    "Optional sign-in and cloud backup. Sign-in, restore, sign-out and deletion require the user to act on this screen; never request identity tokens or account credentials.",
  prayerReminders:
    "Prayer reminder settings in Wyla; device location and notification permission are chosen here.",
} as const;

export type WylaDestination = keyof typeof WYLA_DESTINATIONS;

export function isWylaDestination(key: unknown): key is WylaDestination {
  // The string test comes first because key may be anything. Object.hasOwn looks at the table's
  // own keys only, so an inherited name such as "toString" is refused, which the in operator would
  // let through.
  return typeof key === "string" && Object.hasOwn(WYLA_DESTINATIONS, key);
}

export const NAVIGATE_COMMANDS = inGroup("navigate", {
  navigate: {
    policy: "direct",
    summary:
      "Open a page only on request; opening grants no control. To suggest a page, return navigate alone with intent suggestion; user may tap its link.",
    args: {
      key: { meaning: "The page.", required: true, options: WYLA_DESTINATIONS },
      date: { meaning: "planning: the day shown." },
    },
  },
});
