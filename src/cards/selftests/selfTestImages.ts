import { cardImageIds, isMediaId } from "@/cards/content/cardMedia";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card } from "@/cards/content/types";
import {
  cardImageHash,
  cardImageUri,
  isCardJpeg,
  MAX_CARD_IMAGE_BYTES,
  storeCardImage,
} from "@/cards/images/cardImages";
import { loadMistakes } from "@/cards/mistakes/mistakesRecord";
import { downloadPackFile } from "@/cards/packs/downloadPass";
import { packImageUrl } from "@/cards/packs/packAddresses";
import { createShared } from "@/core/async/shared";
import { createSignal } from "@/core/state/signal";
import { files } from "@/platform/files";
import { selfTestFile, withSelfTestFiles } from "./selfTestCache";
import type { SelfTestContent } from "./selfTestFormat";

export const MAX_TEST_PICTURES_PER_PASS = 50;

/** Where each kept picture can be shown from; views ask at every redraw and can't wait. */
export const selfTestImageUris = createSignal<ReadonlyMap<string, string>>(new Map());

function imageFile(id: string): string {
  if (!isMediaId(id)) throw new Error("invalid_image_id");
  return selfTestFile("images", `${id}.jpg`);
}

/** Null for anything but the very picture that the id names. */
const download = createShared(
  async (id: string): Promise<Uint8Array | null> => {
    const address = packImageUrl(id);
    const bytes = address ? await downloadPackFile(address, MAX_CARD_IMAGE_BYTES).catch(() => null) : null;
    return bytes && isCardJpeg(bytes) && (await cardImageHash(bytes)) === id ? bytes : null;
  },
  (id) => id,
);

/** False when the picture is not on the device. */
async function noteAddress(id: string): Promise<boolean> {
  if (selfTestImageUris.get().has(id)) return true;
  const address = await files.playable(imageFile(id));
  if (address) selfTestImageUris.update((known) => new Map(known).set(id, address));
  return address !== null;
}

/** Answers once the kept pictures can be shown; the missing ones then arrive one after another. */
export async function cacheSelfTestImages({ questions }: SelfTestContent): Promise<void> {
  const missing: string[] = [];
  for (const id of new Set(questions?.flatMap((question) => question.image?.id ?? []))) {
    if (!(await noteAddress(id).catch(() => false))) missing.push(id);
  }
  void (async () => {
    for (const id of missing) await cacheImage(id).catch(() => undefined);
  })();
}

async function cacheImage(id: string): Promise<void> {
  const bytes = await download(id);
  if (!bytes) return;
  await withSelfTestFiles(() => files.write(imageFile(id), bytes));
  await noteAddress(id);
}

/** Copies a test's picture among the cards' own; false when it could not be had. */
export async function keepSelfTestImageForCard(id: string): Promise<boolean> {
  try {
    const bytes = await files.readBytes(imageFile(id)).catch(() => download(id));
    if (bytes) await storeCardImage(id, bytes);
    return bytes !== null;
  } catch {
    return false;
  }
}

const tried = new Set<string>();

/** Fetches the figures that cards made from ready tests have lost, each once in a run of the app. */
export const recoverTestPictures = createShared(async (cards: readonly Card[]): Promise<void> => {
  const lostIn = (some: readonly Card[]) =>
    cardImageIds(some, "own").filter((id) => !tried.has(id) && cardImageUri(id) === null);
  if (lostIn(cards).length === 0) return;
  const record = await loadMistakes();
  const fromTests = cards.filter((card) => ownEntry(record.cards, card.id)?.k.startsWith("t-"));
  for (const id of lostIn(fromTests).slice(0, MAX_TEST_PICTURES_PER_PASS)) {
    tried.add(id);
    await keepSelfTestImageForCard(id);
  }
});
