/*
 * Checks which settings names, film and restricted-settings help a device gets from its maker,
 * Android level and locale.
 */
import {
  getAndroidPermissionGuide,
  getAndroidProtectionVideoGuide,
  getIosProtectionVideoGuide,
} from "./permissionGuides";

// Levels 32 and 37 lie just outside the known range of 33 to 36, while French and the other maker
// fail on language and family.
test.each([
  [" SAMSUNG ", 34, "ar_SA", "التطبيقات المثبتة", "ar", true],
  ["samsung", 36, "en-US", "Installed apps", "en", true],
  ["samsung", 32, "ar", undefined, undefined, false],
  ["samsung", 37, "ar", undefined, undefined, true],
  ["samsung", 34, "fr-FR", undefined, undefined, true],
  ["other", 34, "en", undefined, undefined, true],
])(
  "%s on level %i in %s is shown only the names and the film that match its settings",
  (manufacturer, sdkVersion, systemLocale, entry, film, isRestricted) => {
    const device = { manufacturer, sdkVersion, systemLocale };
    const { steps, showRestrictedHelp } = getAndroidPermissionGuide(device);
    // The general first step is a single piece without emphasis, so nothing is found there and the
    // entry is undefined.
    expect(steps[0]?.find(({ emphasis }) => emphasis)?.text).toBe(entry);
    expect(getAndroidProtectionVideoGuide(device)?.language).toBe(film);
    expect(showRestrictedHelp).toBe(isRestricted);
  },
);

test("the film for iOS comes in the two languages only", () => {
  expect(getIosProtectionVideoGuide("en_GB")).toMatchObject({ id: "iphone", language: "en" });
  expect(getIosProtectionVideoGuide("de")).toBeNull();
});
