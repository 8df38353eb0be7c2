/*
 * Keeps the pictures of the latest messages as files, with a record that ties each to its line,
 * and a signal for what is shown now. New pictures are shown at once from the address they came
 * with, then copied, recorded and pruned in the background. Loading, storing and clearing run
 * through one queue. A failure there is swallowed: the picture stays visible for now but may be
 * missing after a restart.
 */
import { decodeBase64 } from "@/account/backup/decodeInSlices";
import { CHAT_PICTURES_MAX } from "@/companion/cards/studyImages";
import { commandDeadline } from "@/core/async/commandDeadline";
import { createQueue } from "@/core/async/queue";
import { asArray, asFields, asString } from "@/core/parse";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { inPresentFolder } from "@/core/storage/inPresentFolder";
import { createRecord } from "@/core/storage/record";
import { files } from "@/platform/files";

export const SENT_IMAGES_KEPT = 10;
const FOLDER = "wyla-chat-images";
/**
 * The lookahead demands at least one character of data without consuming it, so the same pattern
 * can later strip the prefix.
 */
const DATA_URL = /^data:image\/(?:jpeg|png);base64,(?=.)/;

export interface SentImage {
  id: string;
  uri: string;
}

const record = createRecord<readonly SentImage[]>({
  key: "@ostrel/smart-wyla/sent-images/v1",
  empty: () => [],
  parse: (stored) => validEntries(asArray(stored) ?? []),
});

const ignore = () => undefined;

/** The pictures of the user's last messages, which the conversation's history does not keep. */
export function createSentImages() {
  const shown = createSignal<readonly SentImage[]>([]);
  // One queue, or the pruning after one message would take the fresh files of the next.
  const queue = createQueue();

  async function store(pictures: readonly SentImage[]) {
    // One picture that fails does not cost the message its others. If all fail, the record stays
    // as it is.
    const copies = (await Promise.all(pictures.map(keepCopy))).filter((copy) => copy !== null);
    if (copies.length === 0) return;
    // The record is written before files are deleted, and only files it no longer names are
    // removed.
    await keepOnly(await commandDeadline(record.update((stored) => validEntries(joined(stored, copies)))));
  }

  async function keepOnly(kept: readonly SentImage[]) {
    for (const name of await files.list(files.uri("documents", FOLDER))) {
      const uri = files.uri("documents", FOLDER, name);
      if (!kept.some((entry) => entry.uri === uri)) await files.remove(uri);
    }
  }

  async function load() {
    const stored = await commandDeadline(record.read());
    // A file whose size cannot be read counts as gone. Its entry is hidden, but not taken out of
    // the record here.
    const sizes = await Promise.all(stored.map(({ uri }) => files.size(uri).catch(() => null)));
    const present = stored.filter((_, index) => sizes[index] !== null);
    // Pictures placed while the record was being read win over stored ones with the same id, and
    // as the newer ones they are the last to be cut.
    shown.update((placed) => joined(present, placed));
  }

  return {
    shown: shown as ReadonlySignal<readonly SentImage[]>,
    load: () => queue(load).catch(ignore),

    /** Shows them at once; settles when they are stored, or could not be. */
    place(lineId: string, images: readonly string[]): Promise<void> {
      const pictures = images.map((uri, index) => ({ id: sentPictureId(lineId, index), uri }));
      shown.update((placed) => joined(placed, pictures));
      return queue(() => store(pictures)).catch(ignore);
    },

    clear(): Promise<void> {
      shown.set([]);
      // Queued behind stores that have already begun, so the files they write are removed too.
      return queue(() => record.write([]).then(() => keepOnly([]))).catch(ignore);
    },
  };
}

export function imagesOf(images: readonly SentImage[], lineId: string): string[] {
  // Tries each possible id in the order of sending. A missing one is skipped, so the second of
  // three can be absent without hiding the third.
  return Array.from({ length: CHAT_PICTURES_MAX }, (_, index) => sentPictureId(lineId, index)).flatMap(
    (id) => images.find((image) => image.id === id)?.uri ?? [],
  );
}

function sentPictureId(lineId: string, index: number): string {
  // The first picture has the line's own id, the second of "user:a" is "user:a~2".
  return index === 0 ? lineId : `${lineId}~${index + 1}`;
}

function joined(older: readonly SentImage[], newer: readonly SentImage[]): SentImage[] {
  const others = older.filter(({ id }) => !newer.some((image) => image.id === id));
  // Replaced ids move to the end with the new ones. Nine older pictures and three new ones make
  // twelve, and the first two drop out.
  return [...others, ...newer].slice(-SENT_IMAGES_KEPT);
}

function validEntries(entries: readonly unknown[]): SentImage[] {
  return entries
    .flatMap((entry) => {
      const [id, uri] = [asString(asFields(entry)?.id), asString(asFields(entry)?.uri)];
      // Drops entries with a missing, overlong or non-file value, so one bad entry does not spoil
      // the rest. The folder is brought up to date because the app's own path can change.
      return id !== null && id.length <= 200 && uri?.startsWith("file://") && uri.length <= 1000
        ? { id, uri: inPresentFolder(uri, FOLDER) }
        : [];
    })
    .slice(-SENT_IMAGES_KEPT);
}

async function keepCopy({ id, uri }: SentImage): Promise<SentImage | null> {
  if (uri.startsWith("file://")) return { id, uri };
  if (!DATA_URL.test(uri)) return null;
  // The end of a long id, where a message's pictures differ.
  const file = files.uri("documents", FOLDER, `${id.replace(/[^\w-]/g, "_").slice(-80)}.jpg`);
  // A failed decode or write becomes null, which the caller filters out.
  try {
    await files.write(file, await decodeBase64(uri.replace(DATA_URL, "")));
    return { id, uri: file };
  } catch {
    return null;
  }
}
