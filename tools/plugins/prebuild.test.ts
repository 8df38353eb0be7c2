/*
 * Runs Expo's prebuild once in a temporary folder and checks the native files that it writes for
 * iOS and Android. The setup fills the folder, runs the command and finds the Xcode project's
 * name, which the iPhone tests need for their paths. After that the tests only read, so they can
 * share the folder and run in any order.
 */
import plist from "@expo/plist";
import { execFileSync } from "node:child_process";
import { copyFileSync, mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";

/** Both phones' projects as a build gets them, made in a folder of their own. */
const folder = mkdtempSync(join(tmpdir(), "ostrel-prebuild-"));
const read = (...path: string[]) => readFileSync(join(folder, ...path), "utf8");

let apple: string;
beforeAll(() => {
  for (const name of ["app.json", "app.config.js", "package.json"]) copyFileSync(name, join(folder, name));
  // Links spare a copy of these large folders. The target is made absolute because a relative one
  // would be looked up from the link's own folder; "junction" matters on Windows only, where it
  // needs no special rights.
  for (const name of ["assets", "node_modules", "tools"])
    symlinkSync(resolve(name), join(folder, name), "junction");
  execFileSync(process.execPath, [require.resolve("expo/bin/cli"), "prebuild", "--no-install"], {
    cwd: folder,
    // It leaves its unpacked template among the temporary files.
    env: {
      ...process.env,
      APPLE_PAID_ACCOUNT: "1",
      CI: "1",
      EXPO_OFFLINE: "1",
      // Settings of the shell's would show in both projects.
      EXPO_PUBLIC_PUSH_PROJECT_ID: "",
      EXPO_PUBLIC_WEB_HOST: "",
      TMPDIR: folder,
      TEMP: folder,
    },
  });
  // The folder with Info.plist and the entitlements is named like the project: "Name.xcodeproj"
  // gives "Name".
  apple = readdirSync(join(folder, "ios"))
    .find((name) => name.endsWith(".xcodeproj"))!
    .split(".")[0]!;
}, 120_000);
// Removes the links themselves, not the folders they lead to.
afterAll(() => rmSync(folder, { recursive: true }));

test("an iPhone is asked in Arabic, and told nothing that would mirror the app", () => {
  const info = plist.parse(read("ios", apple, "Info.plist"));
  const questions = Object.entries(info).filter(([key]) => key.endsWith("UsageDescription"));
  expect(questions.length).toBeGreaterThan(4);
  // Keeps the offenders, so a failure shows their keys and texts. An empty text is one too, as the
  // pattern wants at least one character.
  expect(questions.filter(([, text]) => !/^[\u0600-\u06ff\s.]+$/.test(String(text)))).toEqual([]);
  // Its mere presence turns mirroring on, whatever its value.
  expect(info).not.toHaveProperty("ExpoLocalization_forcesRTL");
});

test("an iPhone starts the app in a scene, and lets a round's end through a Focus", () => {
  const { UIApplicationSceneManifest: manifest } = plist.parse(read("ios", apple, "Info.plist"));
  expect(JSON.stringify(manifest)).toContain("EXExpoAppSceneDelegate");
  // A window of the app's own would lie over the scene's.
  expect(read("ios", apple, "AppDelegate.swift")).not.toContain("UIWindow(");
  // Compares the whole set, so an entitlement that a library adds, such as `aps-environment`,
  // fails here.
  expect(plist.parse(read("ios", apple, `${apple}.entitlements`))).toEqual({
    "com.apple.developer.usernotifications.time-sensitive": true,
  });
});

const FOLDERS: Record<string, string> = {
  database: "databases/",
  file: "files/",
  sharedpref: "shared_prefs/",
};

test("Android's own backup takes what the user has entered, and nothing that another phone can't use", () => {
  const main = ["android", "app", "src", "main"];
  const manifest = read(...main, "AndroidManifest.xml");
  const rulesOf = (attribute: string) =>
    read(...main, "res", `${new RegExp(`android:${attribute}="@([^"]+)"`).exec(manifest)![1]}.xml`);
  // Relies on the cloud's section standing before the one for device transfer.
  const [cloud, transfer] = rulesOf("dataExtractionRules").split("</cloud-backup>");
  const taken = [cloud!, transfer!, rulesOf("fullBackupContent")].map((rules) => {
    const included = [...rules.matchAll(/<include domain="(\w+)" path="(.+?)"/g)];
    // A path of "." means the whole domain and becomes "databases/"; "SQLite" becomes
    // "files/SQLite", with which "files/SQLite/ostrel-cards-v1.db" starts.
    const places = included.map(([, domain, path]) => FOLDERS[domain!] + path!.replace(/^\.$/, ""));
    return (file: string) => places.some((place) => file.startsWith(place));
  });
  // In the order cloud, transfer, older Android.
  const answers = (file: string) => taken.map((takes) => takes(file));

  expect(answers("databases/RKStorage-wal")).toEqual([true, true, true]);
  expect(answers("files/SQLite/ostrel-cards-v1.db")).toEqual([true, true, true]);
  // The cloud takes 25 MB or nothing.
  expect(answers("files/card-images/1.jpg")).toEqual([false, true, false]);
  for (const file of [
    "shared_prefs/SecureStore.xml",
    "shared_prefs/expo.modules.notifications.SharedPreferencesNotificationsStore.xml",
    "files/guided-content/1.mp4",
  ])
    expect(answers(file)).toEqual([false, false, false]);
});
