import { appStrings } from "@/core/texts/appStrings";
import { finishedSession } from "@/intentions/records/testSession";
import { asPlainFile, fullBackup } from "@tests/account/fullBackup";
import { lockFile, unlockFile } from "@tests/account/lockedFile";
import accounts from "@tests/servers/services/accounts";
import { type StandIn, startStandIn } from "@tests/servers/standIn";
import { storedValues } from "./device/asyncStorage";
import { documents } from "./device/documentPicker";
import { tray } from "./device/notifications";
import { shared } from "./device/sharing";
import { type App, openApp } from "./openApp";

const texts = appStrings.account;
const fileTexts = appStrings.preferences.backup;
const PASSWORD = "كلمة سر آمنة";
const PRIVACY = "/settings-section?section=privacy-data";

/**
 * Takes over once the chosen file has been read, and unlocked if it had a password. Waiting for
 * the success title keeps "done" from being pressed while the import still runs.
 */
async function finishImport(app: App) {
  await app.press(fileTexts.importConfirm);
  await app.see(fileTexts.importSuccessTitle);
  await app.press(appStrings.common.done);
}

test("a file under a password comes in and goes out, and home and the reminders follow it", async () => {
  const goal = { activeWeekdays: [1], effectiveFromDayKey: "2026-03-01", enabled: true, goalHours: 1 };
  storedValues.set("@vererazu/daily-focus-goal-v1", JSON.stringify({ version: 1, revisions: [goal] }));
  // Granted before the import, because the reminders are expected in the tray without any further
  // question to the user.
  tray.permission = "granted";
  const backup = fullBackup();
  // Every habit, and below every intention, gets a reminder, since the tray is searched for the
  // ids of both after the import. The spread leaves the rest of the backup as it was, so it can
  // still be compared with what is exported.
  backup.habits = {
    ...backup.habits,
    habits: backup.habits.habits.map((habit) => ({ ...habit, reminderEnabled: true })),
  };
  backup.planning = {
    ...backup.planning,
    intentions: backup.planning.intentions.map((intention) => ({ ...intention, reminderMinutes: 1200 })),
  };
  documents.push({ name: "a.ostrel", content: lockFile(JSON.stringify(backup), PASSWORD) });
  const app = await openApp();
  await app.go(PRIVACY);
  await app.press(fileTexts.importTitle);
  await app.type(fileTexts.passwordLabel, PASSWORD);
  await app.press(fileTexts.unlock);
  await finishImport(app);
  // Joined into one string, the ids can be searched for each owner with one pattern, wherever it
  // stands in the list.
  const planned = [...tray.planned.keys()].join();
  for (const owner of [/focus-routine/, /habit/, /planning/]) expect(planned).toMatch(owner);

  await app.press(fileTexts.exportTitle);
  await app.press(fileTexts.encryptLabel);
  await app.type(fileTexts.passwordLabel, PASSWORD);
  await app.type(fileTexts.passwordConfirmationLabel, PASSWORD);
  await app.press(fileTexts.share);
  // The file is locked and shared after the press has returned, so the test waits for it before it
  // reads the first entry.
  await app.until(() => shared.length > 0);
  expect(JSON.parse(unlockFile(shared[0]!.content.toString(), PASSWORD)).wyla).toEqual(backup.wyla);

  const { Directory } = require("expo-file-system");
  const folder = new Directory("file:///mock/picked/directory");
  // The folder has to exist before the app saves into it. Its first entry is then taken as the
  // saved file.
  folder.create({ intermediates: true });
  await app.press(fileTexts.exportTitle);
  // The choice to encrypt has outlived the first export, so this press takes it back: no password
  // is typed, and the saved file is parsed as it is.
  await app.press(fileTexts.encryptLabel);
  await app.press(fileTexts.saveToDevice);
  await app.see(fileTexts.exportSaved);
  const [saved] = folder.list();
  expect(JSON.parse(await saved.text()).payload.garden).toEqual(backup.garden);
  // Under any other type Android would lengthen the name.
  expect([saved.extension, saved.type]).toEqual([".ostrel", "application/octet-stream"]);

  await app.back();
  await app.press("جلستك");
  await app.see(appStrings.focusGoal.rowValue(1500, 1));
});

describe("with an account", () => {
  let servers: StandIn;
  beforeEach(async () => void (servers = await startStandIn()));
  afterEach(() => servers.close());

  test("years of sessions reach the cloud behind the locked screen, where timers stand still", async () => {
    // doMock works only on modules that are required later, so it comes before openApp. In place
    // of a browser it fetches the sign-in page, takes the first link with the app's scheme up to
    // the closing quote, and returns it as a success.
    jest.doMock("expo-web-browser", () => ({
      async openAuthSessionAsync(address: string) {
        const url = /vererazu:[^"]+/.exec(await (await fetch(address)).text())![0];
        // On Android the session ends by a link like any other, which the router hears too.
        for (const [, hear] of require("react-native").Linking.addEventListener.mock.calls) hear({ url });
        return { type: "success", url };
      },
    }));
    const backup = fullBackup();
    const free = { originalText: "", analysisStatus: "complete" } as const;
    // Each session has its own id and begins 100 seconds after the one before, from September 2001
    // on, so none replaces another when the backup is merged or stored.
    backup.intentions.sessions.push(
      ...Array.from({ length: 1200 }, (_, index) =>
        finishedSession(60, { ...free, id: `old-${index}`, startedAt: 1e12 + index * 1e5 }),
      ),
    );
    documents.push({ name: "a.ostrel", content: asPlainFile(backup) });
    const { origin } = servers;
    const app = await openApp({
      settings: {
        EXPO_PUBLIC_BACKEND_ORIGIN: origin,
        EXPO_PUBLIC_APPLE_SIGN_IN_ORIGIN: origin,
        EXPO_PUBLIC_GOOGLE_WEB_CLIENT_ID: "web",
      },
    });
    await app.go(PRIVACY);
    await app.press(fileTexts.importTitle);
    await finishImport(app);

    await app.go("/account");
    // This build lacks Google's module.
    await app.press(texts.google);
    // The failed attempt must leave the page usable, as the other sign-in is pressed on it right
    // after.
    await app.see(texts.unavailable);
    await app.press(texts.apple);
    await app.see(texts.backupPrivacyShort);
    await app.back();
    expect(app.path()).toBe("/settings-section");
    // The app leaves before the copy is waited for, so the upload has to come to its end in the
    // background.
    await app.leave();
    const cloud = servers.service(accounts).account();
    await app.until(() => cloud.current);
    // The 1200 sessions added above and the one that the backup already held.
    expect(JSON.parse(cloud.current!.text).payload.intentions.sessions).toHaveLength(1201);

    // The account's name must come back after a restart without a second sign-in.
    await app.restart();
    await app.go("/settings");
    await app.see("سلمى الحسن");
  });
});
