/*
 * Checks that a backup too long for one file is split into files that together restore the same
 * content on a second device, and that one which cannot be split is refused. The size limit is
 * mocked to a small number, so a few dozen records are enough to pass it. The first test sends the
 * long backup through one device, writes its snapshot as files and restores these on another.
 */
import { testCard } from "@/cards/content/testCards";
import { backupContent } from "@/core/account/backupRules";
import { testPlant } from "@/garden/model/testGarden";
import { finishedSession } from "@/intentions/records/testSession";
import { asPlainFile, fullBackup } from "@tests/account/fullBackup";
import { newDevice } from "@tests/account/testDevice";
import { serializePlainBackupPayload } from "./serializeBackup";
import { writeBackupFiles } from "./writeBackupFiles";

// In place of years of use.
const MAX_BYTES = 16_000;
// Jest lifts this call above the constants, so its factory cannot use `MAX_BYTES`; the two numbers
// must be kept equal by hand.
jest.mock("@/core/account/backupLimit", () => ({ BACKUP_MAX_FILE_BYTES: 16_000 }));

/** Lists too long for one file, whose records refer to each other across any place of parting. */
function longBackup() {
  const backup = fullBackup();
  const { cards, intentions, garden } = backup;
  const numbers = Array.from({ length: 40 }, (_, index) => index);
  // Each front is 200 letters of two bytes in UTF-8, so 40 cards bring 16,000 bytes in their
  // fronts alone, which is already the whole limit.
  const more = numbers.map((n) => testCard(`more-${n}`, "cells", { front: "ن".repeat(200) }));
  const [schedule] = cards.schedules;
  const [mistake] = Object.values(cards.mistakes!.cards);
  const [session] = intentions.sessions;
  return {
    ...backup,
    cards: {
      ...cards,
      cards: [...cards.cards, ...more],
      schedules: [...cards.schedules, ...more.map(({ id }) => ({ ...schedule!, cardId: id }))],
      mistakes: {
        version: 1 as const,
        cards: Object.fromEntries(more.map(({ id }) => [id, { ...mistake!, k: `t-1:${id}` }])),
      },
    },
    garden: { plants: [...garden.plants, ...numbers.map((n) => testPlant(`${n}:1`, n + 1))] },
    intentions: {
      ...intentions,
      sessions: [
        ...intentions.sessions,
        ...numbers.map((n) => ({ ...session!, id: `again-${n}` })),
        ...numbers.map((n) => finishedSession(60, { id: `unnamed-${n}`, originalText: "" })),
      ],
      sessionTitles: numbers.map((n) => ({ id: `unnamed-${n}`, title: `مراجعة ${n}` })),
    },
  };
}

test("what outgrows one file goes into several, and all of it comes back on another device", async () => {
  const app = await newDevice().start();
  // Restored first and read back afterwards, so that both sides of the comparison are snapshots
  // made by the app.
  await app.pipeline.restore(asPlainFile(longBackup()));
  const { text: whole } = await app.pipeline.snapshot();
  const texts = await writeBackupFiles(JSON.parse(whole).payload, serializePlainBackupPayload);
  // One halving gives two files; more than three shows that the halves were halved again.
  expect(texts.length).toBeGreaterThan(3);
  for (const text of texts) expect(Buffer.byteLength(text)).toBeLessThanOrEqual(MAX_BYTES);

  const other = await newDevice().start();
  // The order matters: the first file alone carries the planned intentions and the habits, which
  // are emptied in each second half.
  for (const text of texts) await other.pipeline.restore(text);
  expect(JSON.parse(backupContent((await other.pipeline.snapshot()).text))).toEqual(
    JSON.parse(backupContent(whole)),
  );
});

test("a backup that cannot be parted is refused", async () => {
  // The text is one byte over the limit whatever the snapshot holds, so halving goes on until no
  // list has two entries left and the error is thrown.
  const write = () => "a".repeat(MAX_BYTES + 1);
  await expect(writeBackupFiles(fullBackup(), write)).rejects.toThrow("file-too-large");
});
