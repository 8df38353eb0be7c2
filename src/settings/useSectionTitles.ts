/*
 * Gathers the titles of the settings sections from several text files into one record. The Record
 * type ties it to SettingsSectionId: a new section id doesn't compile until it has a title here.
 */
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { watchStrings } from "@/core/texts/watchStrings";
import { useHasCompanion } from "./companion/useHasCompanion";
import type { SettingsSectionId } from "./settingsRoute";

const texts = appStrings.preferences.settingsNavigation;

/** A section's page and the row that leads to it have one name. */
export function useSectionTitles(): Record<SettingsSectionId, string> {
  // Without a companion that section carries the title of the prayer reminders; its id stays the
  // same.
  const hasCompanion = useHasCompanion();
  return {
    rhythm: texts.rhythm.title,
    environment: texts.environment.title,
    "wyla-companion": hasCompanion ? texts.wylaCompanion.title : appStrings.prayerReminders.title,
    notifications: texts.notifications.title,
    "automatic-tagging": texts.automaticTagging.title,
    appearance: texts.appearance.title,
    cards: cardsStrings.settings.rowTitle,
    "privacy-data": texts.privacyData.title,
    watch: watchStrings.title,
    support: texts.support.title,
    about: appStrings.preferences.appUpdates.aboutTitle,
  };
}
