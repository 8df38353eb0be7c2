/*
 * Holds the state of backup export and import and carries out their steps, while a screen draws
 * the dialogs from that state. An export goes from openExport through submitExport, and the screen
 * must report with exportDialogClosed that the dialog has gone, since presenting the system's
 * sheet waits for it. An import goes from beginImport, through unlockImport if the file is
 * encrypted, to confirmImport. The long steps work inside run, which marks the store as busy and
 * turns a thrown error into text; while it is busy, other actions are ignored.
 */
import { Keyboard } from "react-native";
import { decryptBackupPayload, encryptBackupPayload } from "@/account/backup/backupEncryption";
import { BackupCryptoError } from "@/account/backup/backupErrors";
import {
  BACKUP_PARTS,
  type BackupPart,
  isValidBackupPassword,
  type PortableSnapshot,
} from "@/account/backup/backupFormat";
import type { BackupStores } from "@/account/backup/backupStores";
import { getBackupSummary } from "@/account/backup/getBackupSummary";
import { parseBackupFile } from "@/account/backup/parseBackupFile";
import { createPortableSnapshot, restorePortableSnapshot } from "@/account/backup/portableSnapshot";
import { serializePlainBackupPayload } from "@/account/backup/serializeBackup";
import { writeBackupFiles } from "@/account/backup/writeBackupFiles";
import { COMMAND_DATA_KEY } from "@/companion/memory/commandData";
import { pause } from "@/core/async/pause";
import { selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { damagedDatabases } from "@/core/storage/userDatabase";
import { appStrings } from "@/core/texts/appStrings";
import { getGrowthSnapshot } from "@/garden/model/growthStore";
import { pickBackupFile, saveBackupFile, shareBackupFile } from "./backupFiles";
import { type DataBackupState, INITIAL_DATA_BACKUP_STATE, NOTHING_SENSITIVE } from "./dataBackupState";
import { describeUnreadable, getErrorDescription, RESTORE_FAILURES } from "./getErrorDescription";

const texts = appStrings.preferences.backup;
const FILE_NAME_LENGTH = 100;

/** All that the page names: nothing is to be told anew when the export begins. */
function listUnreadable(stores: readonly BackupPart[]): BackupPart[] {
  // The garden counts as unreadable only if loading failed and left nothing ready to use.
  const garden = getGrowthSnapshot();
  const others = {
    wyla: unreadableRecords.get().has(COMMAND_DATA_KEY),
    garden: garden.failed && !garden.ready,
  };
  // Filtering BACKUP_PARTS fixes the order and keeps a part from being listed twice. The cast only
  // satisfies the type: `part in others` has already checked the key.
  return BACKUP_PARTS.filter((part) => stores.includes(part) || (part in others && others[part as "wyla"]));
}

export type DataBackupStore = ReturnType<typeof createDataBackupStore>;

/** The way of a backup file out of the app and into it. */
export function createDataBackupStore(stores: ReadonlySignal<BackupStores>) {
  const state = createSignal(INITIAL_DATA_BACKUP_STATE);
  const patch = (change: Partial<DataBackupState>) => changeFields(state, change);
  const show = (label: string, fraction: number | null = null) => patch({ progress: { label, fraction } });
  const refuse = (dialogError: string) => patch({ dialogError });
  const isBusy = () => state.get().running !== null;
  /** Settles when the export dialog has left the screen. */
  let exportDialogGone = Promise.resolve();
  // Until an export dialog has been opened there is nothing to wait for, so the promise is settled
  // and this does nothing.
  let exportDialogClosed = () => {};

  /** A failure is told in the open dialog, where the user can try again, or else in one of its own. */
  async function run(
    running: DataBackupState["running"],
    work: () => Promise<void>,
    describe = getErrorDescription,
  ) {
    patch({ running, dialogError: null });
    try {
      await work();
    } catch (error) {
      const description = describe(error);
      // The dialog is looked up when the error arrives, not when the work began: an export may
      // have closed its dialog in the meantime.
      if (state.get().dialog) refuse(description);
      else patch({ dialog: "result", result: { title: texts.errorTitle, description, isError: true } });
    } finally {
      patch({ running: null, progress: null });
    }
  }

  function openExport() {
    if (isBusy()) return;
    selectionFeedback();
    // Every opening gets a promise of its own; one left from an earlier export would already be
    // settled and let the sheet come up over the dialog.
    exportDialogGone = new Promise((resolve) => (exportDialogClosed = resolve));
    // What is known to be unreadable is told on opening and kept in `leftOut`, so the first
    // submission need not stop for it. Until the stores know what they can read, the list is taken
    // as empty, and submitExport does nothing.
    const leftOut = listUnreadable(stores.get().unreadable ?? []);
    const dialogError = leftOut.length > 0 ? describeUnreadable(leftOut) : null;
    patch({ ...NOTHING_SENSITIVE, dialog: "export", dialogError, leftOut, savedNotice: null });
  }

  async function submitExport(target: "device" | "share") {
    // The password is taken from the state once, here, because the state forgets it before the
    // files are written.
    const { encrypt, password, confirmation, dialog } = state.get();
    if (isBusy() || dialog !== "export" || !stores.get().unreadable) return;
    if (stores.get().isFocusing()) return refuse(texts.activeSessionHint);
    if (encrypt && !isValidBackupPassword(password)) return refuse(texts.passwordRule);
    if (encrypt && confirmation !== password) return refuse(texts.passwordMismatch);
    await run("export", async () => {
      const files = await makeFiles(encrypt ? password : null);
      // The dialog stays open with the names of the unreadable parts, and submitting again goes on
      // without them.
      if (!files) return;
      // The files no longer need the password. If writing or sharing fails after this, it has to
      // be typed again.
      patch(NOTHING_SENSITIVE);
      show(texts.exportWritingFile);
      const options = {
        onWriteProgress: (fraction: number) => show(texts.exportWritingFile, fraction),
        // Closes the dialog and holds the system's sheet back until the screen calls
        // exportDialogClosed; without that call the export would stay busy. If several files are
        // shared, the promise has already settled after the first.
        onBeforePresent() {
          Keyboard.dismiss();
          patch({ dialog: null });
          return exportDialogGone;
        },
      };
      let notice = "";
      if (target === "share") {
        const onDownload = () => void (notice = texts.exportDownloaded);
        for (const file of files) await shareBackupFile(file, texts.exportTitle, { ...options, onDownload });
      } else {
        const saved = await saveBackupFile(files, options);
        // Nothing was saved, though nothing failed either: the export ends without a notice.
        if (!saved) return;
        successFeedback();
        notice = saved.place === "downloads" ? texts.exportDownloaded : texts.exportSaved;
      }
      const inParts = files.length > 1 ? texts.exportInParts(files.length) : "";
      // One file sent through the share sheet without a download leaves both texts empty, and the
      // empty string becomes null so that no notice appears. A save in three files joins the place
      // and the number of parts.
      patch({ savedNotice: `${notice} ${inParts}`.trim() || null });
    });
  }

  /** Null when a part could not be read, of which the user has yet to hear. */
  async function makeFiles(password: string | null): Promise<string[] | null> {
    const faults = new Map<BackupPart, unknown>();
    show(texts.exportPreparingData);
    // A part that fails is reported to the last callback and does not stop the others. With no
    // records at all the progress counts as 1, which avoids dividing zero by zero.
    const snapshot = await createPortableSnapshot(
      stores.get().parts,
      ({ completedRecords, totalRecords }) =>
        show(texts.exportReadingData, totalRecords === 0 ? 1 : completedRecords / totalRecords),
      (part, error) => faults.set(part, error),
    );
    const parts = [...faults.keys()];
    // Goes on only if the user has been told of every part that failed. With only garden in
    // `leftOut` and a fault in habits, it stops and puts habits in the list; the next try passes
    // if nothing but habits fails. Without faults it passes at once.
    if (!parts.every((part) => state.get().leftOut.includes(part))) {
      patch({ leftOut: parts, dialogError: describeUnreadable(parts, [...faults.values()]) });
      return null;
    }
    show(password === null ? texts.exportPreparingData : texts.exportInProgress);
    // The words are drawn before the long step.
    await pause();
    // A snapshot may be split into several files; each is serialized or encrypted by itself with
    // the same password.
    return writeBackupFiles(snapshot, (part) =>
      password === null ? serializePlainBackupPayload(part) : encryptBackupPayload(part, password),
    );
  }

  async function beginImport() {
    if (isBusy() || state.get().dialog) return;
    selectionFeedback();
    patch({ savedNotice: null });
    await run("pick", async () => {
      const picked = await pickBackupFile();
      if (!picked) return;
      const file = parseBackupFile(picked.serialized);
      // Thrown, not returned, so that run describes it. No dialog is open at this point, so it
      // appears in the result dialog.
      if (file.status === "error") throw new BackupCryptoError(file.code);
      if (file.status === "plain") return askToConfirm(file.payload);
      const fileName = picked.name.slice(0, FILE_NAME_LENGTH);
      // The file's text is kept still encrypted until a password opens it or the dialog is
      // dismissed.
      patch({ ...NOTHING_SENSITIVE, lockedText: picked.serialized, fileName, dialog: "import-password" });
    });
  }

  function askToConfirm(payload: PortableSnapshot) {
    patch({ ...NOTHING_SENSITIVE, payload, summary: getBackupSummary(payload), dialog: "import-confirm" });
  }

  async function unlockImport() {
    const { lockedText, password } = state.get();
    if (lockedText === null || isBusy()) return;
    if (!isValidBackupPassword(password)) return refuse(texts.passwordRule);
    await run("unlock", async () => {
      // Fits the progress of decryption between 0.04 and 0.96 of the bar: half done shows as 0.04
      // + 0.46 = 0.5.
      const follow = (fraction: number) => show(texts.unlockInProgress, 0.04 + 0.92 * fraction);
      // A wrong password throws here, before the state changes, so the locked text remains and the
      // user can try again in the same dialog.
      const payload = await decryptBackupPayload(lockedText, password, follow);
      Keyboard.dismiss();
      askToConfirm(payload);
    });
  }

  async function confirmImport() {
    const { payload } = state.get();
    if (!payload || isBusy() || !stores.get().areReady) return;
    if (stores.get().isFocusing()) return refuse(texts.activeSessionHint);
    // Text for the step that would fail next. It is null until a first stage completes, so an
    // earlier failure is described by its own error.
    let failure: string | null = null;
    async function restore(backup: PortableSnapshot) {
      show(texts.importInProgress, 0.03);
      // Restoring is not undone when a step fails: the payload stays, and confirming again runs
      // all stages anew with the parts the stores hold then. Reading takes the bar from 0.03 to
      // 0.87, so 200 of 400 records show as 0.45, and no records leave it at 0.03.
      const added = await restorePortableSnapshot(
        backup,
        stores.get().parts,
        (stage, fraction) => {
          failure = RESTORE_FAILURES[stage];
          show(texts.importInProgress, fraction);
        },
        ({ completedRecords, totalRecords }) =>
          show(texts.importInProgress, 0.03 + 0.84 * (totalRecords && completedRecords / totalRecords)),
      );
      const { importResult, planningImportResult } = added;
      // The habit count comes from the backup's summary, while the other numbers are what the
      // restore reports as imported.
      const details = texts.importSuccessDescription(
        importResult.importedSessions,
        importResult.importedCalmActivities,
        importResult.importedCategories,
        planningImportResult.importedIntentions,
        getBackupSummary(backup).habitCount,
        added.importedCards,
        added.importedFlowers,
      );
      const { importSuccessTitle: title, importSuccessSummary: description } = texts;
      successFeedback();
      patch({
        ...NOTHING_SENSITIVE,
        dialog: "result",
        result: { title, description, details, isError: false },
      });
    }
    await run(
      "import",
      () => restore(payload),
      (error) => {
        // Trying again would never help.
        if (damagedDatabases.get().length > 0) return texts.errorDamagedRestore;
        return failure ?? getErrorDescription(error);
      },
    );
  }

  return {
    state: state as ReadonlySignal<DataBackupState>,
    openExport,
    submitExport,
    // Looks the resolver up at each call, since openExport replaces it; handing out the variable
    // itself would keep the first one, which does nothing.
    exportDialogClosed: () => exportDialogClosed(),
    beginImport,
    unlockImport,
    confirmImport,
    // Typing clears the last error. While work is going on the change is dropped, so the fields
    // keep what was submitted.
    edit(change: Partial<Pick<DataBackupState, "encrypt" | "password" | "confirmation">>) {
      if (!isBusy()) patch({ ...change, dialogError: null });
    },
    // Ignored while busy, so a dialog can't be closed under a running step. Otherwise it also
    // drops the password, the locked text and the payload.
    dismiss() {
      if (!isBusy()) patch({ ...NOTHING_SENSITIVE, dialog: null, dialogError: null });
    },
  };
}
