/*
 * Refuses an action whose arguments do not fit together for its kind, before the declared options
 * and ranges are looked at. The checks sit in an ordered table of code, kinds and predicate; one
 * loop runs them, and the first predicate that is false throws with its code. Predicates too long
 * for a row are hoisted functions further down. The arguments must have been through
 * `parseArguments`, because their types are taken as given here.
 */
import { isWylaSettingKey, WYLA_SETTINGS, type WylaSetting } from "@/chat/declarations/wylaSettings";
import { prayerMethods } from "@/prayer/times/prayerMethods";
import { prayerIds } from "@/prayer/times/prayerPreferences";
import { cardMaterialIds } from "./cardMaterialIds";
import { absentOrWithin } from "./parseArguments";
import { demand } from "./planRefusal";
import { isGiven, type ActionArgs, type ActionKind, type WylaAction } from "./wylaAction";

/**
 * `holds` is true when the action is fine, so `code` names what is reported when it is not.
 * Several rows may share a code, and one kind may meet several rows.
 */
type Rule = readonly [
  code: string,
  kinds: readonly ActionKind[] | "all",
  holds: (args: ActionArgs) => boolean,
];

/**
 * An absent argument counts as null, so a `null` in the allowed list makes it optional:
 * `isAmong(undefined, null, "basic")` is true, `isAmong(undefined, "again")` is false.
 */
const isAmong = (value: unknown, ...allowed: readonly unknown[]) => allowed.includes(value ?? null);

/** The order is part of the format: the service hears the code of the first rule that an action breaks. */
const RULES: readonly Rule[] = [
  [
    "missing_argument",
    ["planning.create", "habit.create", "idea.save", "memory.set", "cards.draft", "cards.explain"],
    ({ text }) => isGiven(text),
  ],
  [
    "missing_argument",
    ["cards.refine", "cards.explain", "cards.grade", "cards.revert"],
    ({ id }) => isGiven(id),
  ],
  ["missing_enabled", ["cards.enable"], ({ enabled }) => enabled != null],
  ["invalid_card_material", ["cards.prepare"], namesItsMaterial],
  ["missing_argument", ["cards.reminder"], ({ enabled, time }) => enabled != null || time != null],
  ["invalid_card_kind", ["cards.draft"], ({ kind }) => isAmong(kind, null, "basic", "cloze")],
  ["missing_version", ["cards.refine"], ({ target }) => target != null],
  ["invalid_grade", ["cards.grade"], ({ value }) => isAmong(value, "again", "hard", "good")],
  ["invalid_subject_change", ["cards.subject"], fitsSubjectChange],
  // The empty text clears the intention.
  ["missing_argument", ["timer.intention"], ({ text }) => text != null],
  [
    "missing_argument",
    [
      "planning.update",
      "planning.move",
      "planning.complete",
      "planning.delete",
      "habit.update",
      "habit.checkin",
      "habit.delete",
      "idea.move",
      "idea.plan",
      "audio.select",
      "radio.play",
      "atmosphere.select",
      "content.play",
    ],
    ({ id }) => isGiven(id),
  ],
  [
    "missing_argument",
    ["settings.set", "memory.set", "memory.delete", "navigate"],
    ({ key }) => isGiven(key),
  ],
  [
    "missing_enabled",
    ["audio.select", "audio.mute", "goal.set", "recall.set"],
    ({ enabled }) => enabled != null,
  ],
  ["missing_volume", ["audio.volume"], ({ volume }) => volume != null],
  ["invalid_duration", ["timer.configure", "timer.extend"], ({ minutes }) => minutes != null],
  ["invalid_duration", "all", ({ minutes }) => absentOrWithin(minutes, 1, 120)],
  ["invalid_break", "all", ({ breakMinutes }) => absentOrWithin(breakMinutes, 1, 30)],
  ["invalid_long_break", "all", ({ longBreakMinutes }) => absentOrWithin(longBreakMinutes, 0, 60)],
  ["invalid_rounds", "all", ({ rounds }) => absentOrWithin(rounds, 1, 8)],
  ["missing_scope", ["timer.configure"], ({ scope }) => isAmong(scope, "session", "global")],
  [
    "invalid_recurrence",
    "all",
    ({ recurrence }) => isAmong(recurrence, null, "none", "daily", "weekly", "monthly"),
  ],
  ["missing_argument", ["planning.move", "habit.checkin"], ({ date }) => isGiven(date)],
  ["invalid_checkin", ["habit.checkin"], ({ value }) => isAmong(value, "done", "missed")],
  ["invalid_goal", ["goal.set"], ({ target, days }) => absentOrWithin(target ?? 0, 1, 12) && !!days?.length],
  ["missing_idea_destination", ["idea.save"], ({ scope }) => isAmong(scope, "parked", "vault")],
  ["invalid_idea_destination", ["idea.move"], ({ scope }) => isAmong(scope, null, "vault", "planning")],
  ["invalid_setback", "all", ({ setback }) => isAmong(setback, null, "keep", "reset", "deduct")],
  [
    "invalid_setback_days",
    "all",
    ({ setback, setbackDays }) => setback !== "deduct" || absentOrWithin(setbackDays ?? 0, 1, 90),
  ],
  ["invalid_setting", ["settings.set"], fitsSetting],
  ["invalid_exercise", ["exercise.start"], ({ key, id }) => (key === "breathing") === (id != null)],
  [
    "invalid_reminder",
    ["reminder.set"],
    ({ enabled, days, time }) => !enabled || (!!days?.length && time != null && time % 15 === 0),
  ],
  ["invalid_prayer_setting", ["prayer.configure"], fitsPrayerSetting],
];

/**
 * An action that breaks several rules is reported by the earliest: `timer.configure` with no
 * arguments lacks both minutes and scope, and gets `invalid_duration` because that row comes
 * before `missing_scope`.
 */
export function checkActionRules({ kind, args }: WylaAction): void {
  for (const [code, kinds, holds] of RULES) {
    if (kinds === "all" || kinds.includes(kind)) demand(holds(args), code);
  }
}

/**
 * Material from the dialogue needs a list of ids that `cardMaterialIds` accepts and a `key` that
 * is absent or "text". Any other `value`, an absent one included, must come without an id. So "a,
 * b" fits and "a,a" does not.
 */
function namesItsMaterial({ value, id, key }: ActionArgs): boolean {
  return value === "dialogue" ? cardMaterialIds(id) !== null && isAmong(key, null, "text") : id == null;
}

function fitsSubjectChange(args: ActionArgs): boolean {
  // The names come out in the order of this list, not of the arguments, and the strings below must
  // keep to it: text and id give "text id" whichever arrived first. Blank text is not given, so a
  // blank `scope` does not spoil a match.
  const given = (["scope", "text", "date", "clear", "id"] as const).filter((name) => isGiven(args[name]));
  const named = given.join(" ");
  switch (args.key) {
    case "create":
      return isAmong(named, "text", "text date", "text id", "text date id");
    case "date":
      return isAmong(named, "scope date", "scope clear");
    case "rename":
      return named === "scope text";
    case "move":
      return named === "scope id";
    default:
      // Left to the declaration, which knows the four changes.
      return true;
  }
}

function fitsSetting({ key, value, enabled }: ActionArgs): boolean {
  // Has to come first: it keeps a key like "constructor" from being looked up in `WYLA_SETTINGS`.
  if (!isWylaSettingKey(key)) return false;
  const { values }: WylaSetting = WYLA_SETTINGS[key];
  // A setting with a list of values takes `value` alone, one without takes `enabled` alone.
  // `Object.hasOwn` leaves out inherited names, so "toString" is no theme mode.
  return values
    ? value != null && Object.hasOwn(values, value) && enabled == null
    : enabled != null && value == null;
}

function fitsPrayerSetting({ key, enabled, id, value }: ActionArgs): boolean {
  const isPrayer = isAmong(id, ...prayerIds);
  switch (key) {
    case "enabled":
    case "notifications":
      return enabled != null && id == null && value == null;
    case "prayer":
      return enabled != null && isPrayer && value == null;
    case "city":
      // `enabled` may come along with a city, unlike with a method or a madhab.
      return /^geonames:\d+$/.test(id ?? "") && value == null;
    case "method":
      return enabled == null && id == null && isAmong(value, ...prayerMethods);
    case "madhab":
      return enabled == null && id == null && isAmong(value, "standard", "hanafi");
    case "adjustment":
      // Whole numbers from -30 to 30 without a leading zero: `[12]?\d` covers 0 to 29 and 30
      // stands apart, so "31" and "05" fail.
      return enabled == null && isPrayer && /^-?(?:[12]?\d|30)$/.test(value ?? "");
    default:
      // Also reached by unknown keys such as "sunrise", which the declared options then refuse
      // with `invalid_option`.
      return enabled == null && id == null && value == null;
  }
}
