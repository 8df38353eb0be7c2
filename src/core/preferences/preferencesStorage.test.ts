/*
 * Seeds a fake key-value store with raw records and checks what a load makes of them: the defaults
 * of a first start, an alert mode derived for older records, fields that fall back singly, and a
 * user's own timer taken from the active settings. The store is emptied before each test, so no
 * record reaches the next one.
 */
import { keyValueStore as fakeStore } from "@/platform/keyValue.fake";
import {
  createDefaultExperiencePreferences,
  parseStoredExperiencePreferences,
} from "./experiencePreferences";
import { loadAppPreferences } from "./preferencesStorage";
import { createVererazuSettings } from "./timerSettings";

const defaults = createDefaultExperiencePreferences();
/**
 * A string is stored untouched and anything else as JSON, which lets a test plant text that
 * carries its own quotes.
 */
const store = (key: string, value: unknown) =>
  fakeStore.entries.set(`@vererazu/${key}`, typeof value === "string" ? value : JSON.stringify(value));

beforeEach(() => fakeStore.reset());

test("a first start finds the defaults", async () => {
  expect(await loadAppPreferences()).toEqual({
    vererazuSettings: null,
    customVererazuSettings: null,
    experiencePreferences: defaults,
    focusReminderPreferences: expect.objectContaining({ enabled: false }),
    themeMode: null,
    needsExperienceMigration: false,
  });
});

test.each([
  [{ notificationsEnabled: true, timerFocusAlertsEnabled: true }, "assured"],
  [{ notificationsEnabled: true }, "standard"],
  [{ notificationPermissionPrompted: true }, "off"],
  [{ timerAlertMode: "loud" }, "assured"],
])("a record without an alert mode, %j, means %s", (stored, mode) => {
  expect(parseStoredExperiencePreferences(JSON.stringify(stored), defaults).timerAlertMode).toBe(mode);
});

test("unusable fields fall back one by one", () => {
  const stored = {
    keepScreenAwake: false,
    powerSavingEnabled: "yes",
    weekStartDay: 3,
    cloudIntentionHistoryScope: "some",
    cloudIntentionAnalysisEnabled: true,
  };
  // The third argument, 77, becomes the enabling time because the record says enabled but holds no
  // time of its own.
  expect(parseStoredExperiencePreferences(JSON.stringify(stored), defaults, 77)).toEqual({
    ...defaults,
    keepScreenAwake: false,
    cloudIntentionAnalysisEnabled: true,
    cloudIntentionAnalysisEnabledAt: 77,
  });
});

test.each([
  [5, "assured", true],
  [4, "standard", false],
])("alarms of version %d", async (version, timerAlertMode, timerFocusAlertsEnabled) => {
  store(`experience-preferences-v${version}`, {
    notificationsEnabled: true,
    timerAlertMode: "assured",
    timerFocusAlertsEnabled: true,
  });
  // An older record beside the newer one: its "off" must not show up in either row.
  store("experience-preferences-v3", { timerAlertMode: "off" });
  expect(await loadAppPreferences()).toMatchObject({
    experiencePreferences: { timerAlertMode, timerFocusAlertsEnabled },
    needsExperienceMigration: true,
  });
});

test("the active settings stand in for a missing or open own timer", async () => {
  const own = { ...createVererazuSettings("flow"), modeId: "custom" };
  store("settings-v1", own);
  // The calm preset is of the open kind, so this record is passed over as the own timer.
  store("custom-settings-v1", createVererazuSettings("calm"));
  // The quotes belong to the stored text, so it matches none of the bare mode words.
  store("theme-mode", '"dark"');
  expect(await loadAppPreferences()).toMatchObject({ customVererazuSettings: own, themeMode: null });
});
