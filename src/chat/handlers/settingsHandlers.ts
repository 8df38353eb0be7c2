/*
 * Carries out the commands for the focus atmosphere, the goal, recall, the app's settings and the
 * weekly focus reminder. They check that their arguments are complete, and where a store has to be
 * read first, that it is ready; then they write and turn the store's outcome into a command
 * result. The revisions read the same state that the runs change. The reminder's description
 * serves as its revision and, when it is on, as the arguments that restore it.
 */
import { UNAVAILABLE } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import { isWylaSettingKey } from "@/chat/declarations/wylaSettings";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { parseFocusAtmosphereId } from "@/core/background/atmosphereId";
import { appStrings } from "@/core/texts/appStrings";
import { toLocalDayKey } from "@/core/time/days";
import { notifications } from "@/platform/notifications";
import type { AppSettings } from "./appSettings";
import { check, DONE, done, FAILED, failed, revisionOf, unavailable } from "./handlerRules";

/** The weekly focus reminder as the companion is shown it. */
export function describeFocusReminder({ preferences }: BridgeStores) {
  const { enabled, weekdays, timeMinutes } = preferences.get().focusReminderPreferences;
  // The days are copied, so the caller's list is not the one in the preferences. The names are
  // those of the command's arguments, which lets inverse pass the object on as it is.
  return { enabled, days: [...weekdays], time: timeMinutes };
}

export function createSettingsHandlers(
  stores: BridgeStores,
  settings: AppSettings,
): HandlersOf<"settings" | "reminder" | "goal" | "recall" | "atmosphere"> {
  const { atmosphere, goal, recall, preferences } = stores;
  return {
    "atmosphere.select": {
      revision: () => revisionOf(atmosphere.get().isReady, atmosphere.get().preferredAtmosphereId),
      targetTitle(id) {
        const known = parseFocusAtmosphereId(id);
        // An unknown id gives no title here; run refuses it.
        return known && appStrings.focusAtmospheres.options[known].title;
      },
      async run(args) {
        const id = parseFocusAtmosphereId(args.id);
        check(id && atmosphere.get().isReady);
        await atmosphere.get().selectAtmosphere(id);
        // The outcome is read from the store after the wait, as the result of selectAtmosphere
        // itself isn't used.
        return atmosphere.get().persistenceStatus === "error" ? FAILED : DONE;
      },
    },
    "goal.set": {
      revision: () => revisionOf(goal.get().isReady, goal.get().latestRevision),
      async run({ enabled, target, days }) {
        // Turning the goal off needs a target and days too, since a whole revision is saved. A
        // target of 0 or an empty list of days is refused.
        check(goal.get().isReady && enabled != null && target && days?.length);
        // The revision takes effect from today by the device's own calendar.
        const effectiveFromDayKey = toLocalDayKey(Date.now());
        const revision = { enabled, goalHours: target, activeWeekdays: [...days], effectiveFromDayKey };
        return (await goal.get().saveRevision(revision)) ? DONE : UNAVAILABLE;
      },
    },
    "recall.set": {
      revision: () => revisionOf(recall.get().isReady, recall.get().isActive),
      async run({ enabled }) {
        // Compared with null because false is a valid wish: it turns recall off.
        check(recall.get().isReady && enabled != null);
        return (await recall.get().setEnabled(enabled)) === "failed" ? FAILED : done("applied");
      },
    },
    "settings.set": {
      // An unknown key gets an empty revision instead of an error; the refusal is left to run.
      revision: ({ key }) => revisionOf(isWylaSettingKey(key) ? settings[key].read() : null),
      run(args) {
        check(isWylaSettingKey(args.key));
        return settings[args.key].change(args);
      },
    },
    "reminder.set": {
      revision: () => revisionOf(describeFocusReminder(stores)),
      inverse() {
        const reminder = describeFocusReminder(stores);
        // For a reminder that was off, turning it off is enough, and its stored days and time are
        // not sent along.
        return { kind: "reminder.set", args: reminder.enabled ? reminder : { enabled: false } };
      },
      async run({ enabled, days, time }) {
        const { disableFocusReminder, configureFocusReminder, flushPreferences } = preferences.get();
        // Turning off comes before the checks below, so it needs no days, no time and no support
        // for notifications.
        if (!enabled) {
          await disableFocusReminder();
          return (await flushPreferences()) ? DONE : FAILED;
        }
        // A time of 0 is valid, so it is compared with null, while an empty list of days is
        // refused.
        check(time != null && days?.length);
        check(notifications.supported, "unsupported");
        const outcome = await configureFocusReminder({ timeMinutes: time, weekdays: [...days] });
        // An error in scheduling is a failure, and any other outcome but "granted" counts as
        // blocked. Only after that are the preferences flushed, so a scheduled reminder is
        // reported only once they are kept too.
        if (outcome === "schedule-error") return failed("reminder_failed");
        if (outcome !== "granted") return unavailable("reminder_blocked");
        return (await flushPreferences()) ? done("reminder_scheduled") : FAILED;
      },
    },
  };
}
