/** The pages that the companion may open or name. */
export const WYLA_ROUTES = {
  account: "/account",
  timer: "/",
  planning: "/planning",
  habits: "/habits",
  library: "/library",
  meditations: "/meditations",
  settings: "/settings",
  stats: "/achievements",
  readiness: "/readiness",
  breathing: "/readiness/breathing",
  recall: "/readiness/recall",
  vault: "/readiness/mind-dump",
  visual: "/readiness/visual-focus",
  disconnect: "/readiness/disconnect",
  quick: "/readiness/quick-start",
  protection: "/focus-protection",
  atmosphere: "/focus-atmospheres",
  cardPacks: "/cards-library",
  prayerReminders: "/settings-section?section=wyla-companion&target=prayer",
} as const;

/** Where a link under an answer may lead. */
export const WYLA_PLACE_ROUTES = { ...WYLA_ROUTES, cards: "/cards", cardDrafts: "/cards-drafts" } as const;

/**
 * Taken from the keys of the table, so a route added there extends this type and the check below
 * together.
 */
export type WylaPlace = keyof typeof WYLA_PLACE_ROUTES;

export function isWylaPlace(value: unknown): value is WylaPlace {
  // Tests keys, not paths: "cards" passes and "/cards" does not. `Object.hasOwn` also turns away
  // inherited names such as "toString", which the `in` operator would accept.
  return typeof value === "string" && Object.hasOwn(WYLA_PLACE_ROUTES, value);
}
