// Written by tools/art/flowers.mjs.
import { onFirstUse } from "@/garden/art/onFirstUse";
import type { MeadowArt } from "./meadowArt";

/**
 * Keyed by species and then by colour, as `meadowSprite` looks pictures up. For a look that yields
 * null there, `MeadowFlower` takes the pot's picture instead, so a gap in this table shows as a
 * different drawing and not as an error.
 */
export const isletSprites: MeadowArt["sprites"] = {
  jasmine: onFirstUse({
    // The arrow function puts the `require` off until it is called; a bare `require` would run for
    // the whole table as the module loads.
    light: () => require("@assets/images/focus-growth/islet/jasmine/light.webp"),
    // The path has to be a literal string, since the bundler collects assets by reading the
    // source. A path put together from species and colour would not be found.
    alt: () => require("@assets/images/focus-growth/islet/jasmine/alt.webp"),
    // The box on screen comes from the art's tile of 31 by 46 and not from the file, so a picture
    // must share those proportions and have its root at the tile's root, centred and about 91% of
    // the way down.
    pearl: () => require("@assets/images/focus-growth/islet/jasmine/pearl.webp"),
  }),
  daisy: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/daisy/light.webp"),
    // Twins share both species and colour. A light daisy may therefore stand right beside this
    // one, while two of this colour are kept apart as long as a clear slot is free.
    alt: () => require("@assets/images/focus-growth/islet/daisy/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/daisy/pearl.webp"),
  }),
  tulip: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/tulip/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/tulip/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/tulip/pearl.webp"),
  }),
  anemone: onFirstUse({
    // When the islet is full, colour no longer counts: `isletGivesWay` goes by species, so a light
    // and an alt anemone are two of a kind.
    light: () => require("@assets/images/focus-growth/islet/anemone/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/anemone/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/anemone/pearl.webp"),
  }),
  narcissus: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/narcissus/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/narcissus/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/narcissus/pearl.webp"),
  }),
  bellflower: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/bellflower/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/bellflower/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/bellflower/pearl.webp"),
  }),
  morning_glory: onFirstUse({
    // The key must equal the species name in a plant's look, underscore included.
    light: () => require("@assets/images/focus-growth/islet/morning_glory/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/morning_glory/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/morning_glory/pearl.webp"),
  }),
  hibiscus: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/hibiscus/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/hibiscus/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/hibiscus/pearl.webp"),
  }),
  iris: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/iris/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/iris/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/iris/pearl.webp"),
  }),
  rose: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/rose/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/rose/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/rose/pearl.webp"),
  }),
  orange_blossom: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/orange_blossom/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/orange_blossom/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/orange_blossom/pearl.webp"),
  }),
  poppy: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/poppy/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/poppy/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/poppy/pearl.webp"),
  }),
  cosmos: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/cosmos/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/cosmos/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/cosmos/pearl.webp"),
  }),
  frangipani: onFirstUse({
    // No mirrored files are needed, because `MeadowFlower` flips the picture with `scaleX` where
    // the slot asks for it.
    light: () => require("@assets/images/focus-growth/islet/frangipani/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/frangipani/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/frangipani/pearl.webp"),
  }),
  lavender: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/lavender/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/lavender/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/lavender/pearl.webp"),
  }),
  pomegranate_blossom: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/pomegranate_blossom/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/pomegranate_blossom/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/pomegranate_blossom/pearl.webp"),
  }),
  sunflower: onFirstUse({
    // One file serves slots of scale 0.34 to 0.87. In the largest, on a screen of 390 by 844, it
    // is drawn at about 18 by 26 points.
    light: () => require("@assets/images/focus-growth/islet/sunflower/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/sunflower/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/sunflower/pearl.webp"),
  }),
  lily: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/lily/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/lily/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/lily/pearl.webp"),
  }),
  orchid: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/orchid/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/orchid/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/orchid/pearl.webp"),
  }),
  lotus: onFirstUse({
    // In React Native a required image is a reference and not yet pixels, so having it does not
    // mean the flower is visible. `MeadowFlower` reports a flower as drawn only once the picture
    // has loaded.
    light: () => require("@assets/images/focus-growth/islet/lotus/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/lotus/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/lotus/pearl.webp"),
  }),
  violet: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/violet/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/violet/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/violet/pearl.webp"),
  }),
  calla: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/calla/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/calla/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/calla/pearl.webp"),
  }),
  magnolia: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/magnolia/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/magnolia/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/magnolia/pearl.webp"),
  }),
  dahlia: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/dahlia/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/dahlia/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/dahlia/pearl.webp"),
  }),
  peony: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/peony/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/peony/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/peony/pearl.webp"),
  }),
  passion_flower: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/passion_flower/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/passion_flower/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/passion_flower/pearl.webp"),
  }),
  spider_mum: onFirstUse({
    light: () => require("@assets/images/focus-growth/islet/spider_mum/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/spider_mum/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/spider_mum/pearl.webp"),
  }),
  protea: onFirstUse({
    // This makes 28 species for 44 slots, so a full islet of these flowers must hold some species
    // more than once.
    light: () => require("@assets/images/focus-growth/islet/protea/light.webp"),
    alt: () => require("@assets/images/focus-growth/islet/protea/alt.webp"),
    pearl: () => require("@assets/images/focus-growth/islet/protea/pearl.webp"),
  }),
};
