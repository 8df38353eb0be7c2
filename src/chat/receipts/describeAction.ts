/*
 * Puts an action into words as a lead, a quoted title and a time. The title is looked for in the
 * action's own text, then with its command's handler, then in the app's context. The time joins
 * the day, the clock time and the days the handler names. What is unknown becomes an empty string
 * and drops out when the pieces are joined.
 */
import { commandHandler } from "@/chat/commands/commandRegistry";
import { isWylaPlace } from "@/chat/commands/wylaPlaces";
import type { ActionArgs, WylaAction } from "@/chat/plans/wylaAction";
import { appStrings } from "@/core/texts/appStrings";
import { dayLabel } from "./dayLabel";
import { targetTitle } from "./targetTitle";

const DAY_MINUTES = 1440;
const texts = appStrings.smartWyla;
const prayer = appStrings.prayerReminders;

/** Either may be empty. */
export interface ActionParts {
  title: string;
  when: string;
}

export function actionParts(action: WylaAction, now = Date.now()): ActionParts {
  const { kind, args } = action;
  if (kind === "prayer.configure") return { title: prayerTitle(args), when: "" };
  const days = commandHandler(action)?.targetDays?.(args);
  // Of a whole series, the day only tells where it was found.
  const day = args.date ?? (days === appStrings.planning.scope.all ? null : args.occurrenceDate);
  // Time 0 is midnight and must still be told as "0:00", hence the comparison with null.
  const moment = [day && dayLabel(day, now), args.time != null && clockTime(args.time)];
  const when = [moment.filter(Boolean).join(" "), days];
  return { title: titleOf(action), when: when.filter(Boolean).join(texts.control.listSeparator) };
}

/** "حذف نية «مراجعة الفصل» · غدًا 9:00" */
export function describeAction(action: WylaAction, now = Date.now()): string {
  return withParts(texts.control.actions[action.kind], actionParts(action, now));
}

/**
 * The lead may be empty too: a list of several items then gets just «title» · when for each.
 */
export function withParts(lead: string, { title, when }: ActionParts): string {
  const named = [lead, title && `«${title}»`].filter(Boolean).join(" ");
  return when ? `${named} · ${when}` : named;
}

function titleOf(action: WylaAction): string {
  const { kind, args } = action;
  if (kind === "navigate" && isWylaPlace(args.key)) return texts.places[args.key];
  // The text of a study command is not taken as its title, so its id decides.
  const text = kind === "cards.study" ? "" : args.text?.trim();
  if (text) return text;
  if (kind === "timer.configure" && args.minutes)
    return texts.proposalRecipe(args.minutes, args.breakMinutes ?? null, args.rounds ?? null);
  if (!args.id) return "";
  const own = commandHandler(action)?.targetTitle?.(args.id, args);
  // An empty title from the handler also leads to the search of the context.
  return own || targetTitle(args.id, kind === "idea.remove" ? args.scope : null);
}

function prayerTitle({ key, id, value, enabled }: ActionArgs): string {
  const name = entryOf(prayer.prayerNames, id);
  const toggled = (what: string) => prayer.commandToggle(what, Boolean(enabled));
  switch (key) {
    case "enabled":
      return toggled(prayer.title);
    case "notifications":
      return toggled(prayer.notifications);
    case "prayer":
      return toggled(name);
    case "method":
      return `${prayer.method}: ${entryOf(prayer.methods, value)}`;
    case "madhab":
      return `${prayer.madhab}: ${entryOf(prayer.madhabs, value)}`;
    case "adjustment":
      return `${name}: ${value} ${prayer.minutes}`;
    default: {
      // A missing or unknown key ends here: the city and the switch are told as far as they are
      // given.
      const city =
        id &&
        (commandHandler({ kind: "prayer.configure" })?.targetTitle?.(id, { key, id }) || targetTitle(id));
      return [city, enabled != null && toggled(prayer.title)].filter(Boolean).join(" · ");
    }
  }
}

/**
 * An own entry is required, so a key like "constructor" gives "" and not an inherited function.
 */
function entryOf(table: Record<string, string>, key: string | null | undefined): string {
  return key && Object.hasOwn(table, key) ? table[key]! : "";
}

function clockTime(minutes: number): string {
  // The remainder keeps its sign in JavaScript, so a day is added: -30 becomes 1410, told as
  // 23:30, and 1500 becomes 60, told as 1:00.
  const ofDay = ((minutes % DAY_MINUTES) + DAY_MINUTES) % DAY_MINUTES;
  return `${Math.floor(ofDay / 60)}:${String(ofDay % 60).padStart(2, "0")}`;
}
