/*
 * Chooses the written steps, the hints and the film for a device. Two questions decide: whether
 * the locale is Arabic or English, and whether the phone is a Samsung on a known Android level.
 * The exact first step and the Android film need both, the named hints need the language alone,
 * and whatever is missing falls back to general text or to no film. The iPhone film depends on the
 * locale only.
 */
import { asInteger } from "@/core/parse";
import { appStrings } from "@/core/texts/appStrings";
import type { AndroidPermissionEnvironment } from "@/protection/store/protectionModule";
import { type ProtectionVideoGuide, protectionVideoGuides } from "./protectionVideoGuides";

const texts = appStrings.focusProtection.androidDisclosure;

/** From here on Android restricts the settings of apps that did not come from its store. */
const RESTRICTING_API_LEVEL = 33;

export type GuideParagraph = readonly { text: string; emphasis: boolean }[];

export interface AndroidPermissionGuideContent {
  steps: readonly GuideParagraph[];
  missingHelp: string;
  restrictedHelp: string;
  /**
   * True from level 33 on, and also when the environment is not known, so that the help is not
   * withheld by mistake.
   */
  showRestrictedHelp: boolean;
}

/** Every second piece is emphasised. */
export function paragraph(...pieces: string[]): GuideParagraph {
  // With three pieces, the one at index 1 is emphasised and those at 0 and 2 are plain. The order
  // of the arguments therefore decides the look.
  return pieces.map((text, index) => ({ text, emphasis: index % 2 === 1 }));
}

export function getAndroidPermissionGuide(
  environment: AndroidPermissionEnvironment | null,
): AndroidPermissionGuideContent {
  const language = languageOf(environment?.systemLocale);
  // Null for a language without labels, which turns the steps and both hints below to their
  // general texts. For another maker on level 34 in English the labels are there: the hints name
  // the entries, yet the first step stays general.
  const labels = language && texts.settingsLabels[language];
  return {
    steps: [
      labels && hasKnownSettings(environment)
        ? paragraph(texts.open, labels.installedApps)
        : paragraph(texts.generalFirstStep),
      paragraph(texts.choose, texts.serviceName),
      paragraph(texts.enable, texts.service, texts.reviewAndReturn),
    ],
    missingHelp: labels
      ? texts.missingOptionHint(labels.installedApps, labels.downloadedApps)
      : texts.missingOptionGeneralHint,
    restrictedHelp: labels
      ? texts.restrictedSettingsHint(labels.allowRestrictedSettings)
      : texts.restrictedSettingsGeneralHint,
    showRestrictedHelp: !environment || environment.sdkVersion >= RESTRICTING_API_LEVEL,
  };
}

export function getAndroidProtectionVideoGuide(
  environment: AndroidPermissionEnvironment | null,
): ProtectionVideoGuide | null {
  // The table has films for more makers, but this lookup asks for the Samsung one, as the known
  // settings are those of that family.
  return hasKnownSettings(environment) ? findVideo("samsung", environment?.systemLocale) : null;
}

export function getIosProtectionVideoGuide(locale: string): ProtectionVideoGuide | null {
  return findVideo("iphone", locale);
}

/** The phones whose settings look as the steps and the film show them. */
function hasKnownSettings(environment: AndroidPermissionEnvironment | null): boolean {
  // The maker is compared without spaces and case, so " SAMSUNG " counts. A null environment fails
  // the first comparison, and the level is then not read.
  return (
    environment?.manufacturer.trim().toLowerCase() === "samsung" &&
    asInteger(environment.sdkVersion, 33, 36) !== null
  );
}

function languageOf(locale = ""): "ar" | "en" | null {
  // Both separators occur: "ar_SA" gives "ar" and "en-US" gives "en". A missing locale ends as
  // null like any other language.
  const [language] = locale.toLowerCase().split(/[-_]/);
  return language === "ar" || language === "en" ? language : null;
}

function findVideo(family: string, locale: string | undefined): ProtectionVideoGuide | null {
  const wanted = languageOf(locale);
  // A null language equals that of no item, so the search then ends in null.
  return protectionVideoGuides.items.find(({ id, language }) => id === family && language === wanted) ?? null;
}
