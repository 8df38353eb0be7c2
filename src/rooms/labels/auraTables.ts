// What the four numbers of a person's aura stand for. The server counts each from 0 to 999: take the remainder.

/** Of the alias's second words, as many as a new alias draws from. */
export const AURA_ADJECTIVE_COUNT = 60;

export const AURA_RIMS = ["soft", "bright", "double", "halo"] as const;

/** Icons, in the order of the alias's first words. */
// oxfmt-ignore
export const AURA_SYMBOLS = [
  "feather", "image-filter-hdr", "compass-outline", "lighthouse", "waves",
  "anchor", "candle", "timer-sand", "leaf", "moon-waning-crescent",
  "key-variant", "airballoon-outline", "umbrella-outline", "bridge", "star-four-points-outline",
  "tree-outline", "flower-outline", "cloud-outline", "white-balance-sunny", "water-outline",
  "fire", "book-open-page-variant-outline", "pencil-outline", "lightbulb-outline", "sail-boat",
  "tent", "sprout-outline", "pine-tree", "snowflake", "shield-outline",
  "map-outline", "telescope", "bell-outline", "music-note-outline", "diamond-stone",
  "hexagon-outline", "orbit", "atom", "rocket-launch-outline", "earth",
] as const;

/** A light tone and its deep one, once round the colour wheel. */
// oxfmt-ignore
export const AURA_PALETTES = [
  ["#EEB5B5", "#742F2F"], ["#EEC1B5", "#743E2F"], ["#EECDB5", "#744D2F"], ["#EED9B5", "#745B2F"],
  ["#EEE5B5", "#746A2F"], ["#E9EEB5", "#6F742F"], ["#DDEEB5", "#60742F"], ["#D1EEB5", "#52742F"],
  ["#C5EEB5", "#43742F"], ["#B9EEB5", "#34742F"], ["#B5EEBD", "#2F7439"], ["#B5EEC9", "#2F7448"],
  ["#B5EED5", "#2F7456"], ["#B5EEE1", "#2F7465"], ["#B5EEEE", "#2F7474"], ["#B5E1EE", "#2F6574"],
  ["#B5D5EE", "#2F5674"], ["#B5C9EE", "#2F4874"], ["#B5BDEE", "#2F3974"], ["#B9B5EE", "#342F74"],
  ["#C5B5EE", "#432F74"], ["#D1B5EE", "#522F74"], ["#DDB5EE", "#602F74"], ["#E9B5EE", "#6F2F74"],
  ["#EEB5E5", "#742F6A"], ["#EEB5D9", "#742F5B"], ["#EEB5CD", "#742F4D"], ["#EEB5C1", "#742F3E"],
] as const;
