const PREFERRED_LOCALES = ["ar-PS", "ar-JO", "ar-SA", "ar"];
const FALLBACK_LOCALE = "ar-SA";

/** The recogniser's Arabic that comes nearest, in the form in which it was offered. */
export function chooseArabicLocale(locales: readonly string[]): string {
  const arabic = locales.filter((locale) => /^ar(?:[-_]|$)/i.test(locale));
  for (const preferred of PREFERRED_LOCALES) {
    const match = arabic.find((locale) => locale.replace("_", "-").toLowerCase() === preferred.toLowerCase());
    if (match) return match;
  }
  return arabic[0] ?? FALLBACK_LOCALE;
}
