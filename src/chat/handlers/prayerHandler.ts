/*
 * Changes one prayer setting for each command, chosen by its key. The value is checked against the
 * known ids, methods or schools and then saved through the prayer store. Where a place or the
 * permission is missing, the settings page is shown and the command answers that it is
 * unavailable. Revision and inverse both read the present value through settingNow, so a new key
 * has to be added there as well as in run.
 */
import type { CommandArgs, CommandHandler, CommandResult } from "@/chat/commands/commandHandler";
import { WYLA_ROUTES } from "@/chat/commands/wylaPlaces";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { asOneOf } from "@/core/parse";
import { ensurePrayerCities, findPrayerCity } from "@/prayer/cities/prayerCities";
import { isPrayerNotificationPermissionGranted } from "@/prayer/notifications/prayerPermission";
import { prayerMethods } from "@/prayer/times/prayerMethods";
import { prayerIds, prayerMadhabs, type PrayerPreferences } from "@/prayer/times/prayerPreferences";
import { check, DONE, done, FAILED, failed, revisionOf, unavailable } from "./handlerRules";
import { showPage } from "./showPage";

export function createPrayerHandler({ prayer }: BridgeStores): CommandHandler {
  // The store's answer decides the result, so a patch that wasn't kept is reported as failed.
  const save = async (patch: Partial<PrayerPreferences>) =>
    (await prayer.get().update(patch)) ? DONE : FAILED;

  /** A place and the permission are given on their page, never by a command. */
  function leadToSettings(detail: string): CommandResult {
    // Nothing is saved on this way; the detail tells what is still missing.
    showPage(WYLA_ROUTES.prayerReminders);
    return unavailable(detail);
  }

  // The permission is only looked up here, not asked for. Prayer times must be on and have a place
  // first, so the user is led to the earlier step before the later one.
  async function turnNotificationsOn({ enabled, location }: PrayerPreferences): Promise<CommandResult> {
    if (!enabled || !location) return leadToSettings("prayer_setup");
    if (!(await isPrayerNotificationPermissionGranted())) return leadToSettings("prayer_permission");
    return (await prayer.get().enableNotifications())
      ? done("reminder_scheduled")
      : failed("reminder_failed");
  }

  return {
    // Only the one setting: a plan often changes several in a row.
    revision(args) {
      const { ready, preferences } = prayer.get();
      // settingNow answers null for the place, so it is taken from the preferences here; otherwise
      // a changed city would go unnoticed.
      return revisionOf(ready, args.key === "city" ? preferences.location : settingNow(args, preferences));
    },
    targetTitle: (id) => findPrayerCity(id)?.label,
    inverse(args) {
      const before = settingNow(args, prayer.get().preferences);
      const { key, id } = args;
      // Without a present value there is no undo, as for the city. The id goes along for the
      // prayer and the adjustment, which can't be found by key alone.
      return before && { kind: "prayer.configure", args: { key, ...(id && { id }), ...before } };
    },
    async run({ key, id, enabled, value }) {
      const { ready, preferences } = prayer.get();
      // The id may also name a city, so a null is no error yet; only the keys that need a prayer
      // check it.
      const prayerId = asOneOf(id, prayerIds);
      check(ready);
      switch (key) {
        case "enabled":
          // Turning off works without a place, only turning on needs one.
          return enabled && !preferences.location
            ? leadToSettings("prayer_location")
            : save({ enabled: !!enabled });
        case "notifications":
          return enabled ? turnNotificationsOn(preferences) : save({ notificationsEnabled: false });
        case "city": {
          // The list of cities is awaited before the lookup, which answers at once and can't wait
          // for it.
          await ensurePrayerCities();
          const location = findPrayerCity(id ?? "");
          check(location);
          // The store gives a first place the method of its country.
          return save({ location, ...(enabled != null && { enabled }) });
        }
        case "prayer": {
          // Built anew from prayerIds, so the order stays fixed and no prayer appears twice. Of
          // two chosen prayers, turning one off leaves the other; turning that off too would leave
          // none and is refused.
          const prayers = prayerIds.filter((one) =>
            one === prayerId ? enabled : preferences.prayers.includes(one),
          );
          check(prayerId && prayers.length > 0);
          return save({ prayers });
        }
        case "method": {
          const method = asOneOf(value, prayerMethods);
          check(method);
          return save({ method });
        }
        case "madhab": {
          const madhab = asOneOf(value, prayerMadhabs);
          check(madhab);
          return save({ madhab });
        }
        // An adjustment shares this branch with unknown keys, so one check refuses both those and
        // an adjustment without a valid prayer.
        default:
          check(key === "adjustment" && prayerId);
          // The other prayers keep their minutes. The value comes as text: "3" becomes 3, while a
          // missing or unreadable one becomes 0.
          return save({ adjustments: { ...preferences.adjustments, [prayerId]: Number(value) || 0 } });
      }
    },
  };
}

/** The arguments that would set it as it is; null for the place, which may not be one of the cities. */
function settingNow({ key, id }: CommandArgs, preferences: PrayerPreferences): CommandArgs | null {
  const prayerId = asOneOf(id, prayerIds);
  switch (key) {
    case "enabled":
      return { enabled: preferences.enabled };
    case "notifications":
      return { enabled: preferences.notificationsEnabled };
    case "prayer":
      // Null for an unknown prayer, which also means that no undo is offered for it.
      return prayerId && { enabled: preferences.prayers.includes(prayerId) };
    case "method":
    case "madhab":
      return { value: preferences[key] };
    case "adjustment":
      // Given as text, as run reads it back with Number.
      return prayerId && { value: String(preferences.adjustments[prayerId]) };
    default:
      return null;
  }
}
