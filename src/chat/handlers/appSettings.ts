/*
 * Builds a table that gives each setting the companion may name a way to read it and a way to
 * change it. Switches, week start, theme and timer alerts live in the app's preferences, four
 * entries in the companion's own record, and the session time in the cards' settings. A change to
 * a preference checks its arguments, sets the value and then waits for the write, so "applied" is
 * answered only once it is stored.
 */
import type { CommandArgs, CommandResult } from "@/chat/commands/commandHandler";
import type { WylaSettingKey } from "@/chat/declarations/wylaSettings";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { asOneOf } from "@/core/parse";
import type { AppPreferences } from "@/core/preferences/appPreferences";
import { WEEK_START_DAYS } from "@/core/time/weeks";
import { notifications } from "@/platform/notifications";
import { areCompletionAlarmsSupported } from "@/timer/alerts/exactAlarms";
import { check, done, FAILED, unavailable } from "./handlerRules";
import type { HeldValues } from "./heldValues";
import { changeWylaSetting, type WylaSettingsRecord } from "./wylaOwnSettings";

/**
 * The keys are the numbers kept in the preferences; the names are what the companion reads and
 * sends.
 */
const WEEK_START_NAMES = { 6: "saturday", 0: "sunday", 1: "monday" } as const;
const APPLIED = done("applied");

interface Setting {
  /** Null while it has not been read. */
  read(): boolean | string | null;
  change(args: CommandArgs): Promise<CommandResult>;
}

/**
 * A record over the whole key type: a new setting key does not compile until it has an entry in
 * the table below.
 */
export type AppSettings = Record<WylaSettingKey, Setting>;

type Setter = Extract<keyof AppPreferences, `set${string}`>;
/**
 * Keeps the names of setters that take a boolean. The others become never and drop out of the
 * union, so setThemeMode cannot be handed to preferenceSwitch.
 */
type SwitchSetter = {
  [Name in Setter]: AppPreferences[Name] extends (isOn: boolean) => void ? Name : never;
}[Setter];

/** How each setting that the companion knows is read and changed. */
export function createAppSettings(
  { preferences, cardsSettings }: BridgeStores,
  held: HeldValues,
): AppSettings {
  /** A preference holds at once and is written behind; "done" waits for the write. */
  const flushed = async () => ((await preferences.get().flushPreferences()) ? APPLIED : FAILED);

  // The types do not tie the two names together: any boolean setter is accepted with any name, so
  // each pair has to be matched by hand.
  const preferenceSwitch = (name: WylaSettingKey & keyof AppPreferences, setter: SwitchSetter): Setting => ({
    read: () => preferences.get()[name],
    change({ enabled }) {
      // False is a proper value here; only a missing one is refused.
      check(enabled != null);
      preferences.get()[setter](enabled);
      return flushed();
    },
  });

  const ownSetting = (key: keyof WylaSettingsRecord): Setting => ({
    // Null while the record is not there yet. A stored false stays false, since ?? replaces only
    // null and undefined.
    read: () => held.settings()?.[key] ?? null,
    async change({ enabled, value }) {
      // A switch comes as enabled, a choice as value. With ?? a false still counts as given and
      // does not fall through to value.
      await changeWylaSetting(key, enabled ?? value);
      return APPLIED;
    },
  });

  // Kept apart so that the entry in the table can put a check before its change and share the
  // rest.
  const liveStatus = preferenceSwitch("timerLiveStatusEnabled", "setTimerLiveStatusEnabled");

  async function changeTimerAlerts({ value }: CommandArgs): Promise<CommandResult> {
    const mode = asOneOf(value, ["assured", "standard", "off"] as const);
    check(mode);
    // "off" needs nothing of the device and passes both checks; "assured" needs notifications and
    // exact alarms. Both stand before the change, so an unsupported mode leaves the preferences as
    // they were.
    check(mode === "off" || notifications.supported, "unsupported");
    check(mode !== "assured" || areCompletionAlarmsSupported(), "unsupported");
    const { notificationPermission, focusAlertPermission } = await preferences
      .get()
      .configureTimerAlerts(mode);
    // Written before the permissions are looked at, so a missing permission does not keep the
    // change from being flushed. The answer then names the permission, even if the write failed
    // too.
    const result = await flushed();
    if (mode !== "off" && notificationPermission !== "granted") return unavailable("notifications_blocked");
    // The alarm permission matters to "assured" alone: "standard" gets the result of the write
    // without it.
    return mode === "assured" && focusAlertPermission !== "granted"
      ? unavailable("alarm_permission")
      : result;
  }

  return {
    keepScreenAwake: preferenceSwitch("keepScreenAwake", "setKeepScreenAwake"),
    ambientAudioFocusOnlyEnabled: preferenceSwitch(
      "ambientAudioFocusOnlyEnabled",
      "setAmbientAudioFocusOnlyEnabled",
    ),
    simplifyFocusScreen: preferenceSwitch("simplifyFocusScreen", "setSimplifyFocusScreen"),
    gentleBreakReminderEnabled: preferenceSwitch(
      "gentleBreakReminderEnabled",
      "setGentleBreakReminderEnabled",
    ),
    showIntentionOnLockScreen: preferenceSwitch("showIntentionOnLockScreen", "setShowIntentionOnLockScreen"),
    timerLiveStatusEnabled: {
      ...liveStatus,
      change(args) {
        check(notifications.keepsStatus, "unsupported");
        return liveStatus.change(args);
      },
    },
    powerSavingEnabled: preferenceSwitch("powerSavingEnabled", "setPowerSavingEnabled"),
    weekStart: {
      read: () => WEEK_START_NAMES[preferences.get().weekStartDay],
      change({ value }) {
        const day = WEEK_START_DAYS.find((one) => WEEK_START_NAMES[one] === value);
        // Compared with undefined because Sunday is 0: a plain check of the day would refuse it.
        check(day !== undefined);
        preferences.get().setWeekStartDay(day);
        return flushed();
      },
    },
    themeMode: {
      read: () => preferences.get().themeMode,
      change({ value }) {
        const mode = asOneOf(value, ["light", "dark", "system"] as const);
        check(mode);
        preferences.get().setThemeMode(mode);
        return flushed();
      },
    },
    timerAlerts: { read: () => preferences.get().timerAlertMode, change: changeTimerAlerts },
    wylaFocusTone: ownSetting("wylaFocusTone"),
    wylaVoice: ownSetting("wylaVoice"),
    wylaShowInPages: ownSetting("wylaShowInPages"),
    wylaShowInFocus: ownSetting("wylaShowInFocus"),
    cardsSessionTime: {
      read() {
        const { settingsReady, settings } = cardsSettings.state.get();
        // The settings hold some value before they are ready, so null is told until then.
        return settingsReady ? settings.sessionTime : null;
      },
      async change({ enabled }) {
        check(enabled != null);
        // The update itself reports whether it was stored, so no flush of the preferences is
        // needed here.
        return (await cardsSettings.updateSettings({ sessionTime: enabled })) ? APPLIED : FAILED;
      },
    },
  };
}
