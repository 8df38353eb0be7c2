// What tells a species from others of a like outline.
//   vivid, lift   of its colours          veins    lines along a petal
//   throat, reach the colour at the foot of a petal, and how far up it goes
//   rib           a stripe along the middle       blush    the tips are deeper than the foot
//   plump         of its petals           double   a second ring behind the first, so much longer
//   stamens       a ring of them round the heart  whorl    each petal lies over the next, like a pinwheel
export const characters = {
  jasmine: { lift: 0.075, plump: 1.55, double: 0.92, veins: 3, throat: "#F3D98B", reach: 0.36 },
  daisy: { lift: 0.07, plump: 1.15, double: 1.08, veins: 1, throat: "#EBCB72", reach: 0.26 },
  tulip: { plump: 1.4, vivid: 1.5, lift: -0.02, veins: 5, rib: "#FFF6E8" },
  anemone: {
    vivid: 1.5,
    lift: -0.04,
    veins: 5,
    throat: "#FFFFFF",
    reach: 0.5,
    stamens: { count: 22, reach: 9.4, colour: "#3B2F55" },
  },
  narcissus: { plump: 1.45, lift: 0.06, vivid: 1.2, veins: 3, crown: "#F0923A" },
  bellflower: { vivid: 1.35, lift: -0.02 },
  morning_glory: { vivid: 1.5, lift: -0.02, throat: "#FFFFFF", reach: 0.6, rib: "#FFFFFF", blush: true },
  hibiscus: { vivid: 1.55, veins: 3, throat: "#C93A58", reach: 0.8 },
  iris: { plump: 1.15, vivid: 1.5, lift: -0.04, veins: 5, rib: "#FBD04F" },
  rose: { vivid: 1.35, lift: -0.02, veins: 0, whorl: true },
  orange_blossom: {
    plump: 1.12,
    lift: 0.035,
    veins: 3,
    stamens: { count: 14, reach: 11.5, colour: "#F2A03A" },
    foliage: true,
  },
  poppy: { vivid: 1.85, lift: -0.075, veins: 9, throat: "#3F2836", reach: 0.47 },
  cosmos: { plump: 1.1, vivid: 1.4, veins: 3, throat: "#B2457F", reach: 0.36 },
  frangipani: { plump: 1.2, lift: 0.05, veins: 0, throat: "#FBC535", reach: 0.72, whorl: true },
  lavender: { vivid: 1.55, lift: -0.06 },
  pomegranate_blossom: {
    vivid: 1.8,
    lift: -0.04,
    veins: 5,
    stamens: { count: 18, reach: 10.5, colour: "#FFE08A" },
  },
  sunflower: { vivid: 1.4, lift: 0.02, veins: 1, disc: "#6B4226" },
  lily: { plump: 1.6, vivid: 1.4, lift: 0.02, veins: 3, rib: "#D9567E" },
  orchid: { vivid: 1.5, lift: 0.03, veins: 7, throat: "#C04E9A", reach: 0.45, lip: "#C8559F" },
  lotus: { vivid: 1.8, lift: 0.01, veins: 5, blush: true },
  violet: { vivid: 1.75, lift: -0.09, veins: 5, throat: "#FFF3C4", reach: 0.48 },
  calla: { lift: 0.04, throat: "#CFE09A", reach: 0.55 },
  magnolia: { plump: 1.4, vivid: 1.3, lift: 0.04, veins: 1, throat: "#B9558B", reach: 0.66 },
  dahlia: { plump: 1.25, double: 0.9, vivid: 1.55, lift: -0.04, veins: 1 },
  peony: { vivid: 1.4, lift: 0.015, veins: 7, whorl: true },
  passion_flower: { plump: 1.45, vivid: 0.9, lift: 0.07, veins: 1 },
  spider_mum: { vivid: 1.5, lift: 0.01, veins: 0, double: 0.85, curls: true },
  protea: { double: 1.12, vivid: 1.7, lift: -0.03, veins: 1, throat: "#E9EFC0", reach: 0.55, blush: true },
};
