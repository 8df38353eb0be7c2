import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { appStrings } from "@/core/texts/appStrings";
import { asPlainFile, fullBackup, testPicture } from "../account/fullBackup";
import { lockFile, unlockFile } from "../account/lockedFile";
import accounts from "../servers/services/accounts";
import cloudBackups from "../servers/services/cloudBackups";
import focusRooms from "../servers/services/focusRooms";
import { button, pickBackup, press, saveBackup, see, signIn } from "./accountSteps";
import { journey } from "./journey";
import { joinEverybody } from "./roomSteps";
import { setVisibility } from "./setVisibility";

const texts = appStrings.account;
const fileTexts = appStrings.preferences.backup;
const now = "2026-03-02T09:00:00+02:00";
const PASSWORD = "كلمة سر آمنة";
const PRIVACY = "/settings-section?section=privacy-data";

/**
 * Without a g flag, only the first createdAt goes, the one that differs between two exports. Those
 * of the records after it are still compared.
 */
const withoutTime = (text: string) => text.replace(/"createdAt":\d+/, "");
/**
 * The exact match matters where one label is contained in a longer one, as a password's label may
 * be in that of its confirmation.
 */
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true }).last();

async function leaveApp(page: Page) {
  await setVisibility(page, "hidden");
  await setVisibility(page, "visible");
}

journey(
  "A backup file goes to another device without any server",
  async ({ page, step, addPerson }) => {
    await page.goto("/account");
    await step("no-server", () => see(page, texts.notOffered));
    await press(page, "رجوع");
    // The second journey reaches the account through this entry; without servers it must not be
    // offered.
    assert.equal(await page.getByText(texts.benefit).count(), 0);
    await press(page, "الخصوصية والبيانات");

    const whole = asPlainFile(fullBackup());
    // Each file fails in its own way: JSON cut off 40 characters early, a picture, a snapshot one
    // version above 15, and one byte more than 25 MiB (25 × 1024 × 1024 = 26,214,400).
    const refused: [string | Buffer, string][] = [
      [whole.slice(0, -40), fileTexts.errorInvalidFile],
      [readFileSync("assets/icon/notification.png"), fileTexts.errorInvalidFile],
      [asPlainFile({ ...fullBackup(), version: 16 }), fileTexts.errorNewerVersion],
      [Buffer.alloc(26_214_401), fileTexts.errorFileTooLarge],
    ];
    for (const [content, text] of refused) {
      await pickBackup(page, content);
      await step("refused", () => see(page, text));
      await press(page, appStrings.common.done);
    }

    // The bare snapshot is encrypted, without the wrapper of asPlainFile. The comparison after the
    // export expects the same shape from the app.
    await pickBackup(
      page,
      lockFile(JSON.stringify(fullBackup()), PASSWORD),
      "ostrel-backup-2026-03-02-0800-1772431200000-1.ostrel",
    );
    // The dialog has to survive the failed attempt, as the next step fills the same field again
    // without picking the file anew.
    await step("wrong-password", async () => {
      await field(page, fileTexts.passwordLabel).fill("كلمة أخرى");
      await press(page, fileTexts.unlock);
      await see(page, fileTexts.errorWrongPassword);
    });
    await step("summary", async () => {
      await field(page, fileTexts.passwordLabel).fill(PASSWORD);
      await press(page, fileTexts.unlock);
      // The snapshot has three planned entries, but one is archived, which leaves 2.
      await page.getByRole("group", { name: "النوايا المخططة: 2" }).waitFor();
      await button(page, fileTexts.importConfirm).hover();
    });
    await step("imported", async () => {
      await press(page, fileTexts.importConfirm);
      await see(page, fileTexts.importSuccessDescription(1, 1, 1, 2));
      await button(page, appStrings.common.done).hover();
    });

    await press(page, appStrings.common.done, fileTexts.exportTitle);
    const plain = await saveBackup(page);
    await step("saved", () => see(page, fileTexts.exportDownloaded));
    await step("export", async () => {
      await press(page, fileTexts.exportTitle);
      await page.getByRole("checkbox", { name: fileTexts.encryptLabel }).click();
      await field(page, fileTexts.passwordLabel).fill(PASSWORD);
      await field(page, fileTexts.passwordConfirmationLabel).fill(PASSWORD);
    });
    const locked = await saveBackup(page);
    // The encrypted export must hold exactly the payload of the plain one. Parsing and writing the
    // plain file again evens out its spacing and keeps the order of its keys.
    assert.equal(
      withoutTime(unlockFile(locked, PASSWORD)),
      withoutTime(JSON.stringify(JSON.parse(plain).payload)),
    );

    await step("home-follows", async () => {
      await press(page, "رجوع", "رجوع");
      // The focusMinutes of 40 in the imported timer settings, shown without a reload.
      await see(page, "40:00");
    });
    for (const [tab, text] of [
      ["التخطيط", "مسائل التفاضل"],
      ["العادات", "قراءة"],
      ["البطاقات", "أحياء"],
    ] as const) {
      await step("tab-follows", async () => {
        await page.getByRole("tab", { name: tab }).click();
        await see(page, text);
      });
    }
    // From here on, only the text in plain links the two devices.
    await page.close();

    const { page: other } = await addPerson();
    await other.goto(PRIVACY);
    // The same file goes in twice. The first import reports the same counts as on the first
    // device, the second nothing new in those four places.
    for (const added of [
      fileTexts.importSuccessDescription(1, 1, 1, 2),
      fileTexts.importSuccessDescription(0, 0, 0, 0, 1),
    ]) {
      await pickBackup(other, plain);
      await press(other, fileTexts.importConfirm);
      await see(other, added);
      await press(other, appStrings.common.done);
    }
    await press(other, fileTexts.exportTitle);
    // Equal exports show that the journey through the file lost nothing and that the second import
    // doubled nothing.
    assert.equal(withoutTime(await saveBackup(other)), withoutTime(plain));
  },
  { now, withoutServers: true },
);

journey(
  "An account keeps the backup of two devices",
  async ({ page, step, reload, servers }) => {
    const cloud = servers.service(accounts).account();
    const { bytes, image } = testPicture(
      readFileSync(
        "tests/servers/packs/files/01dbf642b61a597696b09bf76fdb3f4fd7fd50b40361b35ab3d3f3f4587739ed.jpg",
      ),
    );
    const backup = fullBackup();
    // Both cards name the same picture, so the cloud needs just one image for them.
    const cards = backup.cards.cards.map((card) => ({ ...card, frontImage: image }));
    // Plays the other device by writing straight into the service, past the page. The result
    // carries the updatedAt that the recovery request below names.
    const writeElsewhere = () =>
      servers
        .service(cloudBackups)
        .store(cloud, asPlainFile({ ...backup, cards: { ...backup.cards, cards } }));
    writeElsewhere();
    // The snapshot holds only the picture's id, so its bytes must be in the cloud before the
    // restore.
    cloud.images.set(image.id, Buffer.from(bytes));

    await page.goto("/");
    await press(page, "فتح الإعدادات");
    await step("signed-out", () => press(page, texts.benefit));
    await press(page, texts.google);
    await see(page, texts.unavailable);
    // The first sign-in takes the cancel link in the window; the next must still work after it.
    await signIn(page, texts.cancel);
    await signIn(page);
    await step("restore-first", () => button(page, texts.restore).hover());
    await leaveApp(page);
    await step("restore", () => press(page, texts.restore));
    await press(page, texts.restoreConfirm);
    await step("restored", () => see(page, texts.restoreCompleted));
    // Covers the leaving of the app above too: while the restore was still undecided, the device
    // must not have overwritten the cloud's backup.
    assert.equal(servers.received("PUT /api/account/backup").length, 0);

    // The picture is on this device now: it goes up again from here.
    cloud.images.clear();
    await leaveApp(page);
    await servers.waitFor("PUT /api/account/backup");
    assert.deepEqual(cloud.images.get(image.id), Buffer.from(bytes));

    // Waits until the button is enabled again. The write below must come after the device's own
    // upload, or there would be no conflict to show.
    await button(page, texts.backupNow).and(page.locator(":not([aria-disabled=true])")).waitFor();
    const { updatedAt: theirs } = writeElsewhere();
    await press(page, texts.backupNow);
    await step("conflict", () => see(page, texts.backupChanged));
    await step("options", () => press(page, texts.otherBackupOptions));
    await step("replace", () => press(page, texts.useDeviceData));
    await press(page, texts.replaceBackupConfirm);
    await step("copies", () => press(page, texts.restoreSaved, texts.recoveryBackups));
    await step("recover", () => press(page, "/2026"));
    await press(page, texts.restoreConfirm);
    await see(page, texts.restoreCompleted);
    // The replaced backup is kept as a recovery copy under its updatedAt, so restoring it names
    // the very backup written elsewhere.
    await servers.waitFor(`POST /api/account/backup/recovery/${theirs}/restore`);

    // With the servers gone, the reloaded page has to show the account from what the device keeps.
    servers.stop();
    await reload();
    await step("offline", () => button(page, texts.retryBackupStatus).hover());
    await see(page, "salma@example.org");
    servers.resume();
    await press(page, texts.retryBackupStatus, texts.signOut, texts.signOut);
    await servers.waitFor("POST /api/account/sign-out");

    await signIn(page);
    await step("delete", () => press(page, texts.deleteAccount));
    // The second click comes too soon to be meant. The account still being there below shows that
    // it did not confirm the deletion.
    await button(page, texts.continue).dblclick();
    await step("delete-final", () => button(page, texts.deleteConfirm).hover());
    assert.deepEqual(servers.service(accounts).ids(), ["apple:salma"]);
    await press(page, texts.deleteConfirm);
    await see(page, texts.intro);
    assert.deepEqual(servers.service(accounts).ids(), []);
  },
  { now, dark: true },
);

journey(
  "The identity in the rooms goes with the account, or both stay",
  async ({ page, step, servers }) => {
    // People in the rooms first, accounts second: [1, 1] means that both stayed, [0, 0] that both
    // went.
    const remaining = () => [
      servers.service(focusRooms).people().length,
      servers.service(accounts).ids().length,
    ];
    async function deleteAccount() {
      await press(page, texts.deleteAccount);
      await step("with-rooms", () => see(page, texts.deleteDescriptionWithRooms));
      await press(page, texts.continue, texts.deleteConfirm);
    }
    await page.goto("/");
    await joinEverybody(page, "سلمى");
    await press(page, "فتح الإعدادات", texts.benefit);
    await signIn(page);

    // Only the rooms' deletion is made to fail. The account must then stay as well, or the
    // identity in the rooms would be left without its owner.
    servers.failNext("DELETE /api/focus-rooms/me", { status: 503 });
    await deleteAccount();
    await step("refused", () => see(page, texts.failed));
    assert.deepEqual(remaining(), [1, 1]);

    // The same steps again, now without a failure, so a refused deletion can be repeated.
    await deleteAccount();
    await see(page, texts.intro);
    await press(page, "رجوع", "رجوع");
    await step("alone", () => button(page, "مع من تركّز: وحدي").waitFor());
    assert.deepEqual(remaining(), [0, 0]);
  },
  { now, window: "small" },
);
