// Written by tools/art/flowers.mjs.
import type { FlowerFrameManifest } from "./flowerFrameSet";
import { onFirstUse } from "./onFirstUse";

/**
 * Maps each stage, and each species in its three tints, to bundled pictures. The four stage
 * pictures are required as soon as the module loads, while those of a species sit inside
 * functions, one for each tint, handed to onFirstUse; writing such a function runs none of its
 * requires. Every tint has the same four entries, and its bloom starts from the one shared bud.
 * This constant must stand above flowerStills, which reads it at once. The whole is written by a
 * tool, so a change made by hand lasts only until the tool runs again.
 */
const stages = {
  seed: require("@assets/images/focus-growth/flowers/stages/seed.webp"),
  sprout: require("@assets/images/focus-growth/flowers/stages/sprout.webp"),
  leaves: require("@assets/images/focus-growth/flowers/stages/leaves.webp"),
  bud: require("@assets/images/focus-growth/flowers/stages/bud.webp"),
};

/** Every picture but the frames between the bud and the open flower. */
export const flowerStills: FlowerFrameManifest = {
  stages,
  species: {
    jasmine: onFirstUse({
      // The order inside bloom carries meaning: the closed bud first, the open flower last. The
      // frames between are left out, so the list has two items and a single step from one to the
      // other.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/jasmine/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/jasmine/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/jasmine/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/jasmine/light/portrait-dew.webp"),
      }),
      // The folder in each path repeats the species and the tint of the keys around it. The
      // compiler does not compare the two, so a path pointing at another tint's folder would build
      // and simply show the wrong colour.
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/jasmine/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/jasmine/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/jasmine/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/jasmine/alt/portrait-dew.webp"),
      }),
      // Every species has these same three tints, light, alt and pearl. With four pictures of its
      // own for each, a species owns 3 * 4 = 12 files.
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/jasmine/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/jasmine/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/jasmine/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/jasmine/pearl/portrait-dew.webp"),
      }),
    }),
    daisy: onFirstUse({
      // The paths are written out in full because a bundler finds pictures by reading the literal
      // string inside require. A path put together at run time from a species and a tint could not
      // be resolved, which is why this table is long instead of being a loop.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/daisy/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/daisy/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/daisy/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/daisy/light/portrait-dew.webp"),
      }),
      // The bud is taken from the constant above rather than required again, so all sets hold the
      // very same value for their first frame. Replacing bud.webp changes the start of every bloom
      // at once.
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/daisy/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/daisy/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/daisy/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/daisy/alt/portrait-dew.webp"),
      }),
      // No tint has a bud of its own. Whatever the colour of the open flower, its first frame is
      // the same picture as for the light and alt tints.
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/daisy/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/daisy/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/daisy/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/daisy/pearl/portrait-dew.webp"),
      }),
    }),
    tulip: onFirstUse({
      // The dew picture stands beside the bloom and is not one of its frames. Playing the list to
      // its end therefore stops at 11.webp, and the dewy flower has to be asked for by its own
      // key.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/tulip/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/tulip/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/tulip/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/tulip/light/portrait-dew.webp"),
      }),
      // The four entries form two pairs: the last frame of the bloom goes with dew, and portrait
      // with portraitDew. Whoever switches the dew on or off must pick from the pair already in
      // use, or the picture changes its kind as well.
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/tulip/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/tulip/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/tulip/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/tulip/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/tulip/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/tulip/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/tulip/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/tulip/pearl/portrait-dew.webp"),
      }),
    }),
    anemone: onFirstUse({
      // The round brackets about the braces are needed. Without them the brace after the arrow
      // would open a function body instead of an object, and the entries would not parse.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/anemone/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/anemone/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/anemone/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/anemone/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/anemone/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/anemone/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/anemone/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/anemone/alt/portrait-dew.webp"),
      }),
      // Nothing here falls back from one tint to another: each names all four of its pictures
      // itself, even where two tints might look much alike.
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/anemone/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/anemone/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/anemone/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/anemone/pearl/portrait-dew.webp"),
      }),
    }),
    narcissus: onFirstUse({
      // The number in a file name is not a place in the list. Here 11.webp is at index 1, so the
      // open flower is best reached as the last item of bloom, which also holds for a list with
      // more frames.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/narcissus/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/narcissus/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/narcissus/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/narcissus/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/narcissus/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/narcissus/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/narcissus/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/narcissus/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/narcissus/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/narcissus/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/narcissus/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/narcissus/pearl/portrait-dew.webp"),
      }),
    }),
    bellflower: onFirstUse({
      // stages.bud is read when this function runs, not when the table is built. By then the
      // constant at the top has been filled, so the order of loading cannot leave the first frame
      // empty.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/bellflower/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/bellflower/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/bellflower/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/bellflower/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/bellflower/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/bellflower/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/bellflower/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/bellflower/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/bellflower/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/bellflower/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/bellflower/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/bellflower/pearl/portrait-dew.webp"),
      }),
    }),
    morning_glory: onFirstUse({
      // The key is spelled with an underscore exactly as the folder is. An underscore is allowed
      // in a bare property name, whereas a hyphen would force quotes round the key.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/morning_glory/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/morning_glory/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/morning_glory/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/morning_glory/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/morning_glory/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/morning_glory/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/morning_glory/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/morning_glory/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/morning_glory/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/morning_glory/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/morning_glory/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/morning_glory/pearl/portrait-dew.webp"),
      }),
    }),
    hibiscus: onFirstUse({
      // Each call of this function makes a new object and a new bloom array, though the pictures
      // in them are the same. Code that compares sets by identity thus depends on the result being
      // kept and not built afresh.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/hibiscus/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/hibiscus/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/hibiscus/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/hibiscus/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/hibiscus/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/hibiscus/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/hibiscus/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/hibiscus/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/hibiscus/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/hibiscus/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/hibiscus/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/hibiscus/pearl/portrait-dew.webp"),
      }),
    }),
    iris: onFirstUse({
      // Running a require a second time is cheap: the module system evaluates a module once and
      // hands back the same value afterwards. What a repeated call of this function costs is only
      // the object and the array round the pictures.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/iris/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/iris/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/iris/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/iris/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/iris/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/iris/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/iris/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/iris/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/iris/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/iris/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/iris/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/iris/pearl/portrait-dew.webp"),
      }),
    }),
    rose: onFirstUse({
      // Putting a require inside a function delays its evaluation, not its bundling. The bundler
      // follows all the paths beforehand, so every picture is packed with the app, and a missing
      // file breaks the build even if nobody ever grows a rose.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/rose/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/rose/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/rose/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/rose/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/rose/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/rose/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/rose/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/rose/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/rose/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/rose/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/rose/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/rose/pearl/portrait-dew.webp"),
      }),
    }),
    orange_blossom: onFirstUse({
      // The file is named portrait-dew with a hyphen, while its key is portraitDew. The two
      // spellings go together in every set, and a search for one will not find the other.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/orange_blossom/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/orange_blossom/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/orange_blossom/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/orange_blossom/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/orange_blossom/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/orange_blossom/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/orange_blossom/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/orange_blossom/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/orange_blossom/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/orange_blossom/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/orange_blossom/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/orange_blossom/pearl/portrait-dew.webp"),
      }),
    }),
    poppy: onFirstUse({
      // The function mentions five pictures but only four lie in the folder of this tint; the
      // first frame comes from the stages folder. A check that counts files against entries has to
      // leave the bud out.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/poppy/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/poppy/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/poppy/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/poppy/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/poppy/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/poppy/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/poppy/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/poppy/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/poppy/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/poppy/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/poppy/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/poppy/pearl/portrait-dew.webp"),
      }),
    }),
    cosmos: onFirstUse({
      // With 28 species of 12 pictures each and the 4 stages, the table names 28 * 12 + 4 = 340
      // different files. One more species adds twelve.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/cosmos/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/cosmos/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/cosmos/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/cosmos/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/cosmos/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/cosmos/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/cosmos/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/cosmos/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/cosmos/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/cosmos/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/cosmos/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/cosmos/pearl/portrait-dew.webp"),
      }),
    }),
    frangipani: onFirstUse({
      // A further tint would have to be added in every species, as there is no common list of
      // tints here to extend. That is one more function and four more files for each of the 28, or
      // 112 files.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/frangipani/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/frangipani/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/frangipani/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/frangipani/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/frangipani/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/frangipani/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/frangipani/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/frangipani/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/frangipani/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/frangipani/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/frangipani/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/frangipani/pearl/portrait-dew.webp"),
      }),
    }),
    lavender: onFirstUse({
      // A player that works from the length of the list finds 2 - 1 = 1 step here. It must not
      // count on a fixed number of frames, since this table leaves the middle ones out.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lavender/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lavender/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lavender/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lavender/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lavender/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lavender/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lavender/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lavender/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lavender/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lavender/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lavender/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lavender/pearl/portrait-dew.webp"),
      }),
    }),
    pomegranate_blossom: onFirstUse({
      // Renaming a species touches its key and the folder part of all twelve of its paths,
      // together with the folder on disk. If one path is forgotten the build fails on it, unless
      // the old folder is still there.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/pomegranate_blossom/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/pomegranate_blossom/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/pomegranate_blossom/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/pomegranate_blossom/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/pomegranate_blossom/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/pomegranate_blossom/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/pomegranate_blossom/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/pomegranate_blossom/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/pomegranate_blossom/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/pomegranate_blossom/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/pomegranate_blossom/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/pomegranate_blossom/pearl/portrait-dew.webp"),
      }),
    }),
    sunflower: onFirstUse({
      // A picture is reached through the species, then the tint, then its kind. There is no entry
      // for an unknown species, so a name outside the 28 keys gives undefined at the first of
      // these steps.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/sunflower/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/sunflower/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/sunflower/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/sunflower/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/sunflower/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/sunflower/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/sunflower/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/sunflower/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/sunflower/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/sunflower/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/sunflower/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/sunflower/pearl/portrait-dew.webp"),
      }),
    }),
    lily: onFirstUse({
      // One bud for all species agrees with the drawn plant: flowerParts builds its stage 3 from
      // the same BUD whatever the look, and reads the species only at stage 4. A bud for each
      // species would have to be brought in on both sides.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lily/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lily/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lily/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lily/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lily/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lily/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lily/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lily/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lily/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lily/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lily/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lily/pearl/portrait-dew.webp"),
      }),
    }),
    orchid: onFirstUse({
      // Dew is found only within a species and never among the stages. The drawing keeps the same
      // rule, as flowerParts adds drops at stage 4 alone.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/orchid/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/orchid/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/orchid/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/orchid/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/orchid/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/orchid/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/orchid/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/orchid/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/orchid/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/orchid/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/orchid/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/orchid/pearl/portrait-dew.webp"),
      }),
    }),
    lotus: onFirstUse({
      // Frames are items of a list, so they are known by position, while the other pictures are
      // known by name. Adding a frame before the last one moves the open flower to a higher index
      // but leaves the other three entries alone.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lotus/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lotus/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lotus/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lotus/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lotus/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lotus/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lotus/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lotus/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/lotus/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/lotus/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/lotus/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/lotus/pearl/portrait-dew.webp"),
      }),
    }),
    violet: onFirstUse({
      // The order of the four properties has no effect, as they are read by name. Only the order
      // within the brackets of bloom counts: swapped, the flower would begin open and end as a
      // bud.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/violet/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/violet/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/violet/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/violet/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/violet/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/violet/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/violet/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/violet/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/violet/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/violet/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/violet/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/violet/pearl/portrait-dew.webp"),
      }),
    }),
    calla: onFirstUse({
      // Since each tint has a function of its own, calling this one evaluates none of the requires
      // of alt or pearl. One function returning all three tints would evaluate twelve pictures
      // where four are wanted.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/calla/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/calla/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/calla/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/calla/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/calla/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/calla/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/calla/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/calla/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/calla/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/calla/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/calla/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/calla/pearl/portrait-dew.webp"),
      }),
    }),
    magnolia: onFirstUse({
      // The bloom array belongs to the object returned by this call. Adding to it would not alter
      // the stages or another species, but the change would be seen by everyone who holds the same
      // array, so it is best treated as read-only.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/magnolia/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/magnolia/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/magnolia/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/magnolia/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/magnolia/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/magnolia/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/magnolia/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/magnolia/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/magnolia/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/magnolia/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/magnolia/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/magnolia/pearl/portrait-dew.webp"),
      }),
    }),
    dahlia: onFirstUse({
      // The annotation on flowerStills is an import of a type only and is erased before the code
      // runs. At run time this table needs nothing from flowerFrameSet; onFirstUse is the only
      // code it imports.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/dahlia/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/dahlia/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/dahlia/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/dahlia/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/dahlia/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/dahlia/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/dahlia/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/dahlia/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/dahlia/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/dahlia/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/dahlia/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/dahlia/pearl/portrait-dew.webp"),
      }),
    }),
    peony: onFirstUse({
      // The functions take no arguments and depend on nothing but their literal paths and the
      // shared bud. They can thus be called in any order, and the tints of one species do not wait
      // for each other.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/peony/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/peony/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/peony/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/peony/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/peony/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/peony/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/peony/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/peony/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/peony/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/peony/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/peony/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/peony/pearl/portrait-dew.webp"),
      }),
    }),
    passion_flower: onFirstUse({
      // This key too must match its folder letter for letter, underscore included. On a disk that
      // tells capitals from small letters, a difference of case alone is enough to make the path
      // fail.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/passion_flower/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/passion_flower/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/passion_flower/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/passion_flower/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/passion_flower/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/passion_flower/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/passion_flower/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/passion_flower/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/passion_flower/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/passion_flower/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/passion_flower/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/passion_flower/pearl/portrait-dew.webp"),
      }),
    }),
    spider_mum: onFirstUse({
      // The portrait is a file apart from the bloom, so a newly drawn open flower does not renew
      // it. After a change of shape all four pictures of a tint have to be made again, or the
      // portrait will show the old flower.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/spider_mum/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/spider_mum/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/spider_mum/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/spider_mum/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/spider_mum/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/spider_mum/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/spider_mum/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/spider_mum/alt/portrait-dew.webp"),
      }),
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/spider_mum/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/spider_mum/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/spider_mum/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/spider_mum/pearl/portrait-dew.webp"),
      }),
    }),
    protea: onFirstUse({
      // The last species is laid out like the first: its place in the table gives it no special
      // treatment, and species may be moved about freely because they are looked up by key.
      light: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/protea/light/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/protea/light/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/protea/light/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/protea/light/portrait-dew.webp"),
      }),
      alt: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/protea/alt/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/protea/alt/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/protea/alt/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/protea/alt/portrait-dew.webp"),
      }),
      // Leaving out a set would not make another stand in for it: the key would simply be absent
      // from the object given to onFirstUse.
      pearl: () => ({
        bloom: [stages.bud, require("@assets/images/focus-growth/flowers/protea/pearl/11.webp")],
        dew: require("@assets/images/focus-growth/flowers/protea/pearl/dew.webp"),
        portrait: require("@assets/images/focus-growth/flowers/protea/pearl/portrait.webp"),
        portraitDew: require("@assets/images/focus-growth/flowers/protea/pearl/portrait-dew.webp"),
      }),
    }),
  },
};
