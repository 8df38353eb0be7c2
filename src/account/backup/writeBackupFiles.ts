import { BACKUP_MAX_FILE_BYTES } from "@/core/account/backupLimit";
import { BackupFileError } from "./backupErrors";
import type { PortableSnapshot } from "./backupFormat";

const SLICE_UNITS = 262_144;
/** The most that one unit of a text takes as UTF-8. */
const UNIT_BYTES = 3;

/**
 * Years of use can outgrow what one file may hold. They then make several whole backups, to be
 * imported in their order: each adds what the earlier ones lack.
 */
export async function writeBackupFiles(
  snapshot: PortableSnapshot,
  write: (snapshot: PortableSnapshot) => string | Promise<string>,
): Promise<string[]> {
  const text = await write(snapshot);
  if (fitsIntoFile(text)) return [text];
  const [first, second] = halve(snapshot);
  return [...(await writeBackupFiles(first, write)), ...(await writeBackupFiles(second, write))];
}

function fitsIntoFile(text: string): boolean {
  if (text.length > BACKUP_MAX_FILE_BYTES) return false;
  if (text.length * UNIT_BYTES <= BACKUP_MAX_FILE_BYTES) return true;
  const encoder = new TextEncoder();
  let bytes = 0;
  for (let start = 0; start < text.length; start += SLICE_UNITS) {
    bytes += encoder.encode(text.slice(start, start + SLICE_UNITS)).length;
  }
  return bytes <= BACKUP_MAX_FILE_BYTES;
}

/** Only the long lists are parted. What they refer to, such as tags and decks, goes into both halves. */
function halve(snapshot: PortableSnapshot): [PortableSnapshot, PortableSnapshot] {
  const { intentions, garden, cards, planning, habits } = snapshot;
  const longest = Math.max(intentions.sessions.length, garden?.plants.length ?? 0, cards?.cards.length ?? 0);
  if (longest < 2) throw new BackupFileError("file-too-large");

  const half = <T>(list: readonly T[], isFirst: boolean) => {
    const middle = Math.ceil(list.length / 2);
    return isFirst ? list.slice(0, middle) : list.slice(middle);
  };
  function take(isFirst: boolean): PortableSnapshot {
    const someCards = cards && half(cards.cards, isFirst);
    const cardIds = new Set(someCards?.map(({ id }) => id));
    return {
      ...snapshot,
      intentions: { ...intentions, sessions: half(intentions.sessions, isFirst) },
      ...(garden && { garden: { plants: half(garden.plants, isFirst) } }),
      ...(cards &&
        someCards && {
          cards: {
            ...cards,
            cards: someCards,
            schedules: cards.schedules.filter(({ cardId }) => cardIds.has(cardId)),
          },
        }),
      // The plan comes first: a session that finds its card there makes no second one.
      ...(!isFirst && {
        planning: { ...planning, intentions: [], occurrenceStates: [] },
        habits: { ...habits, habits: [] },
      }),
    };
  }
  return [take(true), take(false)];
}
