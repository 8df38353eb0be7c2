/*
 * Builds the description of the app's commands, lookups, groups and notes that goes to the
 * service, and turns it into text once. buildManifest works only on the tables it is given,
 * wylaManifest passes it the app's own, and serializedWylaManifest keeps the resulting string for
 * later requests.
 */
import type { CommandDeclaration, CommandNote } from "./commandDeclaration";
import { COMMAND_DECLARATIONS, COMMAND_NOTES } from "./commandDeclarations";
import { LOOKUP_DECLARATIONS, type LookupDeclaration } from "./lookupDeclarations";
import { WYLA_GROUPS } from "./wylaGroups";

export const WYLA_MANIFEST_VERSION = 1;

/** Tells the service what this app can do. Sorted, so that the same tables always give the same text. */
export function buildManifest(
  commands: Readonly<Record<string, CommandDeclaration>>,
  lookups: Readonly<Record<string, LookupDeclaration>>,
  notes: readonly CommandNote[],
) {
  // Internal commands are left out. Commands are copied field by field, so a new field stays on
  // the device until it is named here, whereas lookups are spread whole and send any new field at
  // once. The notes are copied first because sort changes an array in place.
  return {
    version: WYLA_MANIFEST_VERSION,
    groups: Object.entries(WYLA_GROUPS)
      .map(([id, { summary, context }]) => ({ id, summary, context: [...context] }))
      .sort((a, b) => compare(a.id, b.id)),
    commands: Object.entries(commands)
      .filter(([, { policy }]) => policy !== "internal")
      .map(([kind, { group, summary, policy, args }]) => ({
        kind,
        group,
        summary,
        policy,
        args: { ...args },
      }))
      .sort((a, b) => compare(a.group, b.group) || compare(a.kind, b.kind)),
    lookups: Object.entries(lookups)
      .map(([domain, declaration]) => ({ domain, ...declaration }))
      .sort((a, b) => compare(a.group, b.group) || compare(a.domain, b.domain)),
    notes: [...notes].sort((a, b) => compare(a.group, b.group) || compare(a.text, b.text)),
  };
}

export function wylaManifest() {
  return buildManifest(COMMAND_DECLARATIONS, LOOKUP_DECLARATIONS, COMMAND_NOTES);
}

let serialized: string | undefined;

/** A request carries the manifest as one text, not as an object. */
export function serializedWylaManifest(): string {
  // The text is built on the first call and then reused, so a later change to a table would not
  // reach it.
  return (serialized ??= JSON.stringify(wylaManifest()));
}

function compare(a: string, b: string): number {
  // Equal strings give Number(false), which is 0, and that lets the || in the sorts move on to the
  // second key. Comparing with < does not depend on the phone's language, as localeCompare could.
  return a < b ? -1 : Number(a > b);
}
