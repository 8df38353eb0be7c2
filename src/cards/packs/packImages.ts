import {
  cardImageUri,
  MAX_CARD_IMAGE_BYTES,
  openCardImages,
  storeCardImage,
} from "@/cards/images/cardImages";
import { createRerun } from "@/core/async/rerun";
import { downloadPass } from "./downloadPass";
import { packImageUrl } from "./packAddresses";

export const MAX_PACK_IMAGES_PER_PASS = 200;

type ListImages = () => readonly string[] | Promise<readonly string[]>;

/** Fetches the listed pictures that the device lacks. */
export const fetchPackImages = createRerun(async (list: ListImages) => {
  // Until then every picture seems to be missing, and each pass would fetch the same first ones.
  await openCardImages();
  const ids = await (async () => list())().catch(() => []);
  await downloadPass(ids, {
    mostFiles: MAX_PACK_IMAGES_PER_PASS,
    mostBytes: MAX_CARD_IMAGE_BYTES,
    isStored: (id) => cardImageUri(id) !== null,
    address: packImageUrl,
    store: storeCardImage,
  });
});
