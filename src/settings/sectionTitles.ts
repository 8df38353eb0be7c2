/*
 * Gives each settings section its displayed title from the shared text tables. The Record type
 * over the id union makes the compiler reject a section without a title. The titles are read once,
 * when the module loads.
 */
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { watchStrings } from "@/core/texts/watchStrings";
import type { SettingsSectionId } from "./settingsRoute";

const texts = appStrings.preferences.settingsNavigation;

/** A section's page and the row that leads to it have one name. */
export const sectionTitles: Record<SettingsSectionId, string> = {
  rhythm: texts.rhythm.title,
  environment: texts.environment.title,
  "wyla-companion": texts.wylaCompanion.title,
  notifications: texts.notifications.title,
  "automatic-tagging": texts.automaticTagging.title,
  appearance: texts.appearance.title,
  cards: cardsStrings.settings.rowTitle,
  "privacy-data": texts.privacyData.title,
  watch: watchStrings.title,
  support: texts.support.title,
  about: appStrings.preferences.appUpdates.aboutTitle,
};
