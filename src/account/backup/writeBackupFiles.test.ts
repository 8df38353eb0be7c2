import { fullBackup } from "@tests/account/fullBackup";
import { testCard } from "@/cards/content/testCards";
import { BACKUP_MAX_FILE_BYTES } from "@/core/account/backupLimit";
import { finishedSession } from "@/intentions/records/testSession";
import { parseBackupFile } from "./parseBackupFile";
import { serializePlainBackupPayload } from "./serializeBackup";
import { writeBackupFiles } from "./writeBackupFiles";

test("what outgrows one file goes into several whole ones, and nothing is lost", async () => {
  const backup = fullBackup();
  const cards = Array.from({ length: 5601 }, (_, index) =>
    testCard(`c-${index}`, "cells", {
      front: "ن".repeat(500),
      back: "م".repeat(1000),
      wylaNote: "ت".repeat(1000),
    }),
  );
  const schedules = cards.map(({ id }) => ({ ...backup.cards.schedules[0]!, cardId: id }));
  const sessions = Array.from({ length: 9 }, (_, index) => finishedSession(60, { id: `s-${index}` }));
  const texts = await writeBackupFiles(
    {
      ...backup,
      cards: { ...backup.cards, cards, schedules },
      intentions: { ...backup.intentions, sessions },
    },
    serializePlainBackupPayload,
  );

  const parts = texts.map((text) => {
    expect(Buffer.byteLength(text)).toBeLessThanOrEqual(BACKUP_MAX_FILE_BYTES);
    const file = parseBackupFile(text);
    if (file.status !== "plain") throw new Error(file.status);
    return file.payload;
  });
  expect(parts.length).toBeGreaterThan(1);
  expect(parts.flatMap((part) => part.cards!.cards.map(({ id }) => id))).toEqual(cards.map(({ id }) => id));
  expect(parts.flatMap((part) => part.cards!.schedules)).toHaveLength(cards.length);
  expect(parts.flatMap((part) => part.intentions.sessions.map(({ id }) => id))).toEqual(
    sessions.map(({ id }) => id),
  );
  expect(parts.flatMap((part) => part.garden!.plants)).toEqual(backup.garden.plants);
  expect(parts.flatMap((part) => part.planning.intentions)).toEqual(backup.planning.intentions);
  expect(parts.flatMap((part) => part.habits.habits)).toEqual(backup.habits.habits);
});

test("a backup that cannot be parted is refused", async () => {
  const write = () => "a".repeat(BACKUP_MAX_FILE_BYTES + 1);
  await expect(writeBackupFiles(fullBackup(), write)).rejects.toThrow("file-too-large");
});
