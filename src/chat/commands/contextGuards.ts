import { COMMAND_DECLARATIONS } from "@/chat/declarations/commandDeclarations";
import { PRAYER_SETTING_KEYS } from "@/chat/declarations/prayerCommands";
import type { ActionArgs, ActionKind, WylaAction } from "@/chat/plans/wylaAction";
import { asFields, asString } from "@/core/parse";
import { prayerIds } from "@/prayer/times/prayerPreferences";
import { commandHandler, registeredCommandKinds, revisionDigest } from "./commandRegistry";

/** The digest of every target as the companion was shown it. What he was not shown has none, and is safe from him. */
export type Guards = Record<string, string>;

interface Shown {
  targets: ActionArgs[];
  settings: ActionArgs[];
}

/** The action with only the arguments that a guard knows of. */
export function guardedPart({ kind, args: { id, occurrenceDate, key } }: WylaAction): WylaAction {
  const isSetting = kind === "settings.set" || kind === "prayer.configure";
  return { kind, args: { id, occurrenceDate, ...(isSetting && { key }) } };
}

export function guardKey(action: WylaAction): string {
  const { id, occurrenceDate, key } = guardedPart(action).args;
  return JSON.stringify([action.kind, id ?? null, occurrenceDate ?? null, key ?? null]);
}

export function contextGuards(context: unknown): Guards {
  const shown = shownIn(context);
  const guards: Guards = {};
  const digests = new Map<string, string>();
  for (const kind of registeredCommandKinds()) {
    const handler = commandHandler({ kind })!;
    for (const args of candidatesOf(kind, shown)) {
      try {
        const text = handler.revision(args);
        if (!digests.has(text)) digests.set(text, revisionDigest(text));
        guards[guardKey({ kind, args })] = digests.get(text)!;
      } catch {
        // Without a guard, a command on this target is stale.
      }
    }
  }
  return guards;
}

/**
 * Two kinds name several things at once, which no one guard covers: these are the keys of each.
 * Null for every other kind.
 */
export function listedGuardKeys({ kind, args }: WylaAction): string[] | null {
  if (kind !== "cards.subject" && kind !== "cards.prepare") return null;
  const names = [...(args.id ?? "").split(","), args.scope === "free" ? "" : (args.scope ?? "")];
  const ids = names.map((name) => name.trim()).filter(Boolean);
  return [null, ...ids].map((id) => guardKey({ kind, args: { id } }));
}

export function guardsFor(actions: readonly WylaAction[], guards: Guards): Guards {
  const keys = actions.flatMap((action) => listedGuardKeys(action) ?? guardKey(action));
  return Object.fromEntries(keys.filter((key) => key in guards).map((key) => [key, guards[key]!]));
}

function shownIn(context: unknown): Shown {
  const targets = new Map<string, ActionArgs>();
  const settings = new Set<string>();
  function walk(value: unknown) {
    if (typeof value !== "object" || value === null) return;
    const fields = asFields(value) ?? {};
    if (typeof fields.id === "string") {
      const target = { id: fields.id, occurrenceDate: asString(fields.occurrenceDate) };
      targets.set(`${target.occurrenceDate} ${target.id}`, target);
    }
    for (const key of Object.keys(asFields(fields.settings) ?? {})) settings.add(key);
    Object.values(value).forEach(walk);
  }
  walk(context);
  return { targets: [...targets.values()], settings: [...settings].map((key) => ({ key })) };
}

/** Only what the kind can name: guards are stored with the request, and every kind by every id is too many. */
function candidatesOf(kind: ActionKind, { targets, settings }: Shown): ActionArgs[] {
  const { args, policy } = COMMAND_DECLARATIONS[kind];
  if (policy === "internal") return [];
  if (kind === "prayer.configure") return prayerCandidates(targets);
  if (kind === "settings.set") return [{}, ...settings];
  const named = args.id ? targets.filter(({ occurrenceDate }) => args.occurrenceDate || !occurrenceDate) : [];
  return [{}, ...named];
}

function prayerCandidates(targets: ActionArgs[]): ActionArgs[] {
  const cities = targets.filter(({ id }) => id!.startsWith("geonames:"));
  return Object.keys(PRAYER_SETTING_KEYS).flatMap((key): ActionArgs[] => {
    if (key === "prayer" || key === "adjustment") return prayerIds.map((id) => ({ key, id }));
    return [{ key }, ...(key === "city" ? cities.map(({ id }) => ({ key, id })) : [])];
  });
}
