import { searchKey } from "@/cards/text/cardSearch";
import type { InstalledProtectionApp } from "@/protection/store/protectionModule";

export interface PickerRow {
  app: InstalledProtectionApp;
  key: string;
}

/** The chosen apps, then the rest by name. One that is no longer installed goes by its package, so that it can be let go. */
export function createPickerRows(
  installed: readonly InstalledProtectionApp[],
  chosenPackages: readonly string[],
): PickerRow[] {
  const gone = chosenPackages.map((packageName) => ({ packageName, label: packageName }));
  const apps = new Map([...gone, ...installed].map((app) => [app.packageName, app]));
  const chosen = new Set(chosenPackages);
  const rank = ({ app }: PickerRow) => (chosen.has(app.packageName) ? 0 : 1);
  // By code: Arabic letters stand in their order there, and Android's collator is slow.
  return [...apps.values()]
    .map((app) => ({ app, key: searchKey(app.label) }))
    .sort((a, b) => rank(a) - rank(b) || Number(a.key > b.key) - Number(a.key < b.key));
}

export function searchPickerRows(rows: readonly PickerRow[], query: string): PickerRow[] {
  const wanted = searchKey(query);
  return rows.filter(({ key }) => key.includes(wanted));
}
