import { isMediaId } from "@/cards/content/cardMedia";
import { createQueue } from "@/core/async/queue";
import { createListeners } from "@/core/state/listeners";
import { files } from "@/platform/files";
import { sha256 } from "@/platform/sha256";

/** 2 MiB */
export const MAX_CARD_IMAGE_BYTES = 2_097_152;
const JPEG_START = [0xff, 0xd8, 0xff];
const IMAGE_FILE = /^([0-9a-f]{64})\.(jpg|tmp)$/;

/**
 * Everything that touches the picture files, and every database write that names one, runs in
 * this order: so no cleanup comes between storing a picture and saving its card.
 */
export const withCardImageFiles = createQueue();

/** Pictures on their way into a card, by the number of their holders. */
const held = new Map<string, number>();

/** Where each stored picture can be shown from; views ask at every redraw and can't wait. */
const addresses = new Map<string, string>();
const listeners = createListeners();
let opening: Promise<void> | null = null;

function fileOf(id: string, ending = "jpg"): string {
  return files.uri("documents", "card-images", `${id}.${ending}`);
}

/** Finds the pictures stored earlier; until it is done they all seem to be missing. */
export function openCardImages(): Promise<void> {
  opening ??= withCardImageFiles(async () => {
    const names = await files.list(files.uri("documents", "card-images"));
    const ids = names.flatMap((name) => (name.endsWith(".jpg") ? (IMAGE_FILE.exec(name)?.[1] ?? []) : []));
    await Promise.all(ids.map(noteAddress));
    if (ids.length > 0) listeners.notify();
  }).catch(() => {
    opening = null;
  });
  return opening;
}

async function noteAddress(id: string): Promise<void> {
  const address = addresses.has(id) ? null : await files.playable(fileOf(id));
  if (address) addresses.set(id, address);
}

/** Keeps a picture's file until the matching release, though no card names it yet. */
export function retainCardImage(id: string): void {
  held.set(id, (held.get(id) ?? 0) + 1);
}

export function releaseCardImage(id: string): void {
  const holders = (held.get(id) ?? 0) - 1;
  if (holders > 0) held.set(id, holders);
  else held.delete(id);
}

export const cardImageHash = sha256;

export function isCardJpeg(bytes: Uint8Array): boolean {
  return (
    bytes.length > JPEG_START.length &&
    bytes.length <= MAX_CARD_IMAGE_BYTES &&
    JPEG_START.every((byte, index) => bytes[index] === byte)
  );
}

/** Fails with "invalid_image" when the bytes are no JPEG or not those that the id names. */
export async function storeCardImage(id: string, bytes: Uint8Array): Promise<void> {
  if (!isCardJpeg(bytes) || (await cardImageHash(bytes)) !== id) throw new Error("invalid_image");
  await withCardImageFiles(async () => {
    if ((await files.size(fileOf(id))) === null) {
      const part = fileOf(id, "tmp");
      try {
        await files.write(part, bytes);
        await files.move(part, fileOf(id));
      } finally {
        await files.remove(part).catch(() => undefined);
      }
    }
    await noteAddress(id);
  });
  listeners.notify();
}

export function cardImageUri(id: string): string | null {
  void openCardImages();
  return addresses.get(id) ?? null;
}

export async function readCardImage(id: string): Promise<Uint8Array | null> {
  if (!isMediaId(id)) throw new Error("invalid_image_id");
  return withCardImageFiles(async () =>
    (await files.size(fileOf(id))) === null ? null : files.readBytes(fileOf(id)),
  );
}

/** Hears of every picture that arrives. */
export const subscribeCardImages = listeners.add;

/** Deletes what no card names and nobody holds; when the names can't be read, nothing. */
export async function collectCardImages(readReferenced: () => Promise<Iterable<string>>): Promise<void> {
  await withCardImageFiles(async () => {
    const referenced = new Set(await readReferenced());
    for (const name of await files.list(files.uri("documents", "card-images"))) {
      const [, id, ending] = IMAGE_FILE.exec(name) ?? [];
      if (!id || !ending || (ending === "jpg" && (referenced.has(id) || held.has(id)))) continue;
      await files.remove(fileOf(id, ending)).then(
        () => ending === "jpg" && forgetAddress(id),
        () => undefined,
      );
    }
  }).catch(() => undefined);
}

function forgetAddress(id: string): void {
  const address = addresses.get(id);
  if (address) files.release(address);
  addresses.delete(id);
}
