import type { CardAudio } from "@/cards/content/types";
import { createQueue } from "@/core/async/queue";
import { createRerun } from "@/core/async/rerun";
import { createListeners } from "@/core/state/listeners";
import { files } from "@/platform/files";
import { sha256 } from "@/platform/sha256";
import { downloadPass } from "./downloadPass";
import { packAudioUrl } from "./packAddresses";

export const MAX_PACK_AUDIO_PER_PASS = 400;
export const MAX_PACK_AUDIO_BYTES = 1_048_576;
const CLIP_FILE = /^[0-9a-f]{64}\.(mp3|m4a)$/;

/** Everything that touches the folder, so that no clip is stored in the middle of a cleanup. */
const withAudioFiles = createQueue();

/** Where each stored clip can be played from, by its file's name; views ask at every redraw. */
const addresses = new Map<string, string>();
const listeners = createListeners();
let opening: Promise<void> | null = null;

const nameOf = ({ id, format }: CardAudio) => `${id}.${format}`;
const inFolder = (...names: string[]) => files.uri("documents", "card-audio", ...names);

/** Finds the clips stored earlier; until it is done they all seem to be missing. */
function openPackAudio(): Promise<void> {
  opening ??= withAudioFiles(async () => {
    const names = (await files.list(inFolder())).filter((name) => CLIP_FILE.test(name));
    await Promise.all(names.map(noteAddress));
    if (names.length > 0) listeners.notify();
  }).catch(() => {
    opening = null;
  });
  return opening;
}

async function noteAddress(name: string): Promise<void> {
  const address = addresses.has(name) ? null : await files.playable(inFolder(name));
  if (address) addresses.set(name, address);
}

export function packAudioUri(clip: CardAudio): string | null {
  void openPackAudio();
  return addresses.get(nameOf(clip)) ?? null;
}

/** Hears of every clip that arrives. */
export const subscribePackAudio = listeners.add;

export function isPackAudio(bytes: Uint8Array, format: CardAudio["format"]): boolean {
  if (bytes.length < 12 || bytes.length > MAX_PACK_AUDIO_BYTES) return false;
  const text = (from: number, to: number) => String.fromCharCode(...bytes.subarray(from, to));
  if (format === "m4a") return text(4, 8) === "ftyp";
  const startsWithFrame = bytes[0] === 0xff && (bytes[1]! & 0xe0) === 0xe0;
  return text(0, 3) === "ID3" || startsWithFrame;
}

/** Fails with "invalid_audio" when the bytes are no clip or not those that the id names. */
export async function storePackAudio(clip: CardAudio, bytes: Uint8Array): Promise<void> {
  if (!isPackAudio(bytes, clip.format) || (await sha256(bytes)) !== clip.id) throw new Error("invalid_audio");
  await withAudioFiles(async () => {
    const file = inFolder(nameOf(clip));
    if ((await files.size(file)) === null) {
      const part = inFolder(`${clip.id}.tmp`);
      try {
        await files.write(part, bytes);
        await files.move(part, file);
      } finally {
        await files.remove(part).catch(() => undefined);
      }
    }
    await noteAddress(nameOf(clip));
  });
  listeners.notify();
}

type Clips = readonly CardAudio[] | null;

/** Fetches the listed clips that the device lacks, and deletes all others. */
export const syncPackAudio = createRerun(async (list: () => Clips | Promise<Clips>) => {
  const clips = await (async () => list())().catch(() => null);
  // Not the same as an empty list, which deletes every clip.
  if (!clips) return;
  await openPackAudio();
  await downloadPass(clips, {
    mostFiles: MAX_PACK_AUDIO_PER_PASS,
    mostBytes: MAX_PACK_AUDIO_BYTES,
    isStored: (clip) => addresses.has(nameOf(clip)),
    address: ({ id, format }) => packAudioUrl(id, format),
    store: storePackAudio,
  });
  await withAudioFiles(() => deleteAllBut(new Set(clips.map(nameOf)))).catch(() => undefined);
});

async function deleteAllBut(kept: ReadonlySet<string>): Promise<void> {
  for (const name of await files.list(inFolder())) {
    // A folder has no size, and is none of ours.
    if (kept.has(name) || (await files.size(inFolder(name)).catch(() => null)) === null) continue;
    await files.remove(inFolder(name)).then(
      () => forgetAddress(name),
      () => undefined,
    );
  }
}

function forgetAddress(name: string): void {
  const address = addresses.get(name);
  if (address) files.release(address);
  addresses.delete(name);
}
