/** Form controls and scroll bars follow the app's theme too. */
export function overrideAppearance(scheme: "light" | "dark" | "unspecified"): void {
  document.documentElement.style.colorScheme = scheme === "unspecified" ? "light dark" : scheme;
}
