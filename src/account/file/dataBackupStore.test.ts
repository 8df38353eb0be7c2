/*
 * Drives the backup store on a started test device, with fakes for the share sheet, the user's
 * folder and the document picker. openSection builds an app and a store for the test that calls
 * it, and the test then acts as the screen would: it opens, edits, submits, dismisses and reports
 * that the export dialog has closed. What came of it is read from the store's state, the files in
 * the fake folder and the contents of the cache.
 */
import { appStrings } from "@/core/texts/appStrings";
import { asPlainFile, fullBackup } from "@tests/account/fullBackup";
import { lockFile } from "@tests/account/lockedFile";
import { newDevice, until } from "@tests/account/testDevice";

const texts = appStrings.preferences.backup;

/**
 * The modules are required after the device has started, not imported at the top, so that the
 * store and the fakes are the instances current at that moment.
 */
async function openSection() {
  const app = await newDevice().start();
  const { files } = require("@/platform/files") as typeof import("@/platform/files");
  const { pickers } = require("@/platform/pickers") as typeof import("@/platform/pickers.fake");
  const store = (require("./dataBackupStore") as typeof import("./dataBackupStore")).createDataBackupStore(
    app.stores,
  );
  return {
    ...(require("@/platform/share") as typeof import("@/platform/share.fake")),
    ...(require("@/platform/userFolder") as typeof import("@/platform/userFolder.fake")),
    ...(require("./backupFiles") as typeof import("./backupFiles")),
    app,
    store,
    state: store.state.get,
    cached: () => files.list(files.uri("cache")),
    // Puts the text into the cache as the picked document and begins an import with it. The size
    // is what the picker claims, not what the text measures, so a huge file can be played with a
    // small one.
    async pick(text: string, size: number | null = null) {
      pickers.document = { uri: files.uri("cache", "picked"), name: "a.ostrel", size, mimeType: null };
      await files.write(pickers.document.uri, text);
      await store.beginImport();
    },
  };
}

// Three exports in a row: no folder chosen, a failing write, and a success. In save(),
// submitExport has already set `running` when dismiss is called, so the dismissal is ignored and
// the dialog stays until the store closes it. The folder must still be empty then, because writing
// waits for exportDialogClosed.
test("the folder is asked for only when the dialog has gone; a failure after that has a dialog of its own", async () => {
  const { store, state, userFolder } = await openSection();
  async function save() {
    store.openExport();
    const saving = store.submitExport("device");
    store.dismiss();
    expect(state().dialog).toBe("export");
    await until(() => state().dialog === null);
    expect(userFolder.files.size).toBe(0);
    store.exportDialogClosed();
    await saving;
  }
  userFolder.isPicked = false;
  await save();
  expect(state()).toMatchObject({ dialog: null, savedNotice: null, running: null });
  // The export dialog is gone by the time the write fails, so the error can't be shown there and
  // the store opens the result dialog instead.
  Object.assign(userFolder, { isPicked: true, failWrites: new Error("full") });
  await save();
  expect(state()).toMatchObject({ dialog: "result", result: { description: texts.errorWriteFailed } });
  userFolder.failWrites = null;
  await save();
  expect(state().savedNotice).toBe(texts.exportSaved);
  // Of the three tries only the last leaves a file.
  expect([...userFolder.files.keys()]).toEqual([
    expect.stringMatching(/^ostrel-backup-\d{4}-\d\d-\d\d-\d{4}-\d{13}-2\.ostrel$/),
  ]);
});

// Each refusal must leave the export dialog open. The cases follow the order of the checks: seven
// characters break the password rule before the two entries are compared, eight pass it, and a
// running session is refused before the password is looked at.
test("what the user can put right is told in the export dialog", async () => {
  const { app, store, state, shareSheet } = await openSection();
  async function errorOf(password: string, confirmation: string) {
    store.edit({ encrypt: true, password, confirmation });
    await store.submitExport("share");
    return state().dialogError;
  }
  store.openExport();
  shareSheet.missing = true;
  expect(await errorOf("1234567", "1234567")).toBe(texts.passwordRule);
  expect(await errorOf("12345678", "12345679")).toBe(texts.passwordMismatch);
  expect(await errorOf("12345678", "12345678")).toBe(texts.errorSharingUnavailable);
  // Both password fields are empty although the export failed, since the store forgets them as
  // soon as the files are made. That is why errorOf types them anew each time.
  expect(state()).toMatchObject({ dialog: "export", password: "", confirmation: "" });
  app.intentions().beginSession({ intentionText: "", plannedDurationSeconds: 60 });
  expect(await errorOf("12345678", "12345678")).toBe(texts.activeSessionHint);
});

// Two parts fail in different ways: the atmosphere reads as null, and the habits backup rejects.
// The first submission only names them and writes nothing; the second finds both in `leftOut` and
// goes on.
test("a part that can't be read is named, the next export goes on without it, and an import leaves it alone", async () => {
  const { app, store, state, pick, userFolder } = await openSection();
  const whole = app.stores.get();
  await whole.parts.selectAtmosphere("adam");
  const { parts } = app.stores.get();
  const refuse = () => Promise.reject(new Error("damaged"));
  const broken = { preferredAtmosphereId: null, createHabitsBackup: refuse };
  app.stores.set({ ...whole, parts: { ...parts, ...broken } });

  store.openExport();
  await store.submitExport("device");
  // The message names the parts in the order in which their faults were reported, while the list
  // in the file has habits first.
  const names = [texts.parts.atmosphere, texts.parts.habits];
  expect(state()).toMatchObject({ dialog: "export", dialogError: texts.partsUnreadable(names) });
  expect(userFolder.files.size).toBe(0);

  const saving = store.submitExport("device");
  await until(() => state().dialog === null);
  store.exportDialogClosed();
  await saving;
  const [file] = [...userFolder.files.values()].map((chunks) => Buffer.concat(chunks).toString());
  expect(JSON.parse(file!).payload.missing).toEqual(["habits", "atmosphere"]);

  // Restoring habits would now reject, so an import without an error shows that the missing part
  // was never restored. The atmosphere chosen at the start must survive as well.
  app.stores.set({ ...whole, parts: { ...parts, restoreHabitsBackup: refuse } });
  await pick(file!);
  expect(state().summary).toMatchObject({ missing: ["habits", "atmosphere"] });
  await store.confirmImport();
  expect(state().result).toMatchObject({ isError: false });
  expect(app.stores.get().parts.preferredAtmosphereId).toBe("adam");
});

test("a text is cut between characters, and one of too many bytes leaves no file", async () => {
  const { saveBackupFile, shareBackupFile, userFolder, cached } = await openSection();
  // The plant is a surrogate pair that begins at unit 262,143, so a chunk of 262,144 units would
  // end between its halves. Encoded apart, each half would turn into a replacement character.
  const text = `${"a".repeat(262_143)}🌱`;
  await saveBackupFile(text);
  expect(Buffer.concat([...userFolder.files.values()][0]!).toString() === text).toBe(true);
  // The Arabic letter takes two bytes in UTF-8, so this makes 26,214,401 bytes from about half as
  // many characters. A check of the text's length alone would let it through.
  const tooLarge = `${"ع".repeat(13_107_200)}a`;
  await expect(saveBackupFile(tooLarge)).rejects.toThrow("file-too-large");
  await expect(shareBackupFile(tooLarge, "")).rejects.toThrow("file-too-large");
  // The one file is that of the first save; neither refused text leaves anything in the folder or
  // the cache.
  expect([userFolder.files.size, await cached()]).toEqual([1, []]);
});

// The planning step fails after the intentions stage has completed, so the message is the one for
// planning. The payload stays in the state, which lets the same dialog be confirmed again.
test("a failed step is named, and confirming again finishes the import", async () => {
  const { app, store, state, pick, cached } = await openSection();
  const whole = app.stores.get();
  await pick(asPlainFile(fullBackup()));
  expect(await cached()).toEqual([]);
  app.stores.set({
    ...whole,
    parts: { ...whole.parts, restorePlanningBackup: () => Promise.reject(new Error("full")) },
  });
  await store.confirmImport();
  expect(state()).toMatchObject({ dialog: "import-confirm", dialogError: texts.errorPlanningRestore });
  app.stores.set(whole);
  await store.confirmImport();
  // The second try adds no sessions, calm activities or categories, and brings the two intentions
  // on which the first one failed.
  expect(state()).toMatchObject({
    payload: null,
    result: { details: texts.importSuccessDescription(0, 0, 0, 2) },
  });
});

test("a dismissed dialog forgets its file and password; a file too large is not read", async () => {
  const { store, state, pick, cached } = await openSection();
  await pick(lockFile(JSON.stringify(fullBackup()), "12345678"));
  store.edit({ password: "12345678" });
  store.dismiss();
  expect(state()).toMatchObject({ password: "", lockedText: null });
  // The content is small and valid; only the claimed size of 26,214,401 bytes gets it refused, and
  // the picked copy is removed all the same.
  await pick(asPlainFile(fullBackup()), 26_214_401);
  expect([state().result?.description, await cached()]).toEqual([texts.errorFileTooLarge, []]);
});

// Everything that the success text counts is emptied except cards and flowers. Importing the same
// file twice then shows first the text for those two alone, and next the one for a backup that
// adds nothing.
test("a file that brings only cards and flowers says so, and the second time that all was there", async () => {
  const { store, state, pick } = await openSection();
  const { intentions, planning, habits, ...rest } = fullBackup();
  const file = asPlainFile({
    ...rest,
    intentions: { ...intentions, calmActivities: [], categories: [], paths: [], sessions: [] },
    planning: { ...planning, intentions: [], occurrenceStates: [] },
    habits: { ...habits, habits: [] },
  });
  async function details() {
    await pick(file);
    await store.confirmImport();
    const told = state().result?.details;
    // beginImport does nothing while a dialog is open, so the second round needs this one
    // dismissed.
    store.dismiss();
    return told;
  }
  expect(await details()).toMatch(/^أُضيفت إلى ما لديك بطاقتان وزهرة/);
  expect(await details()).toMatch(/^كانت سجلات هذه النسخة موجودة بالفعل/);
});
