/*
 * Offers a catalog of ambient sounds, uploading a recording for each so that its address, size and
 * hash match the file served.
 */
import { CONTENT_ROOT } from "../route";
import type { StandIn } from "../standIn";
import uploads, { readProjectFile } from "./uploads";

/** The app knows these by their ids. The recordings are its own loops, borrowed. */
const SOUNDS = [
  ["coffeeShop", "places", "forestBreeze"],
  ["oceanWaves", "nature", "gentleStream"],
  ["fireplace", "nature", "windowRain"],
  ["pinkNoise", "masking", "brownNoise"],
  ["ambient-3302", "brainwaves", "brownNoise"],
  ["ambient-3306", "brainwaves", "brownNoise"],
];

export default function ambientSounds(server: StandIn) {
  // "coffeeShop" is served as sounds/coffeeShop.m4a with the bytes of forestBreeze.m4a. Sounds
  // that share a loop have the same hash but different addresses.
  const items = SOUNDS.map(([id, category, loop]) => {
    const recording = readProjectFile(`assets/sounds/ambient/${loop}.m4a`);
    const { url, bytes, sha256 } = server.service(uploads).add(`sounds/${id}.m4a`, recording);
    return { id, category, accessTier: "free", audioUrl: url, audioBytes: bytes, sha256, revision: "r1" };
  });
  // The route and the caller share this object.
  const catalog = { revision: "1", items };
  server.on(`GET ${CONTENT_ROOT}/ambient-sounds`, () => catalog);
  return { catalog };
}
