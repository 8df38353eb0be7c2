/*
 * Puts a chosen line into words: a main text and, for some kinds, a second one. Only the lines
 * that list names are shortened, and only when the caller gives a width: names are dropped from
 * the end, then the first one is cut, until the estimated width fits. Comparing the number of
 * names with others decides whether the wording speaks of everybody or mentions more people.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { PresenceMode } from "@/rooms/contract/vocabulary";
import { estimateTextWidth } from "@/rooms/geometry/estimateTextWidth";
import type { LakeLine } from "./lakeLineFor";

const texts = focusRoomsStrings.lakeHome;

interface NamesLine {
  names: readonly string[];
  others: number;
}

/**
 * One of the two is picked first and then called on its own, so neither can rely on `this`.
 */
interface NamesWording {
  all(names: readonly string[]): string;
  andOthers(names: readonly string[]): string;
}

/** The room that a text has when it must stay on one line. */
export interface OneLine {
  width: number;
  fontSize: number;
}

/**
 * others includes those named: 2 names of 2 are everyone, 2 of 5 are not, and an empty list is not
 * either.
 */
function namesEveryone({ names, others }: NamesLine): boolean {
  return names.length > 0 && names.length === others;
}

/** Drops names until the line fits, and at last cuts the first one. */
export function roomNamesOnOneLine(
  line: NamesLine,
  wording: NamesWording,
  { width, fontSize }: OneLine,
): string {
  const { names } = line;
  const fits = (text: string) => estimateTextWidth(text, fontSize) <= width;
  const whole = (namesEveryone(line) ? wording.all : wording.andOthers)(names);
  if (fits(whole)) return whole;
  // From here on somebody is left out, so the wording has to mention others even where the whole
  // line named everyone. A single name skips this loop.
  for (let count = names.length - 1; count >= 1; count -= 1) {
    const fewer = wording.andOthers(names.slice(0, count));
    if (fits(fewer)) return fewer;
  }
  // A person who is the only other one stays so when their name is cut, so no further people are
  // mentioned.
  const word = namesEveryone(line) && names.length === 1 ? wording.all : wording.andOthers;
  // Spreading splits by code point, so a cut cannot halve a surrogate pair.
  const characters = [...(names[0] ?? "")];
  const cutTo = (length: number) => word([`${characters.slice(0, length).join("").trimEnd()}…`]);
  // The uncut name has already failed, so the search starts one character shorter. It stops at one
  // character, even if that is still too wide.
  let length = Math.max(1, characters.length - 1);
  while (length > 1 && !fits(cutTo(length))) length -= 1;
  return cutTo(length);
}

export function lakeLineTexts(
  line: LakeLine,
  mode: PresenceMode,
  oneLine: OneLine | null,
): { main: string; second?: string } {
  const names = (named: NamesLine, wording: NamesWording) =>
    oneLine
      ? roomNamesOnOneLine(named, wording, oneLine)
      : (namesEveryone(named) ? wording.all : wording.andOthers)(named.names);
  // Both 0 and null leave the second text out.
  const sessions = (count: number | null) => (count ? texts.sessionsDay(count) : undefined);
  switch (line.kind) {
    case "together":
      return {
        main: (line.withYou ? texts.focusingWithYou : texts.focusingNow)(line.others),
        second: sessions(line.sessionsToday),
      };
    case "sample":
      return {
        main: texts.sample(line.title, line.intention, line.minutes),
        second: mode === "room" ? undefined : texts.focusingNow(line.others),
      };
    case "started":
      return { main: line.title ? texts.memberNow(line.title) : texts.someoneStarted };
    case "youHere":
      return { main: focusRoomsStrings.youHereWith(line.startedWith) };
    case "first":
      return { main: texts.firstLight, second: sessions(line.finished24h) };
    case "room":
      return { main: names(line, { all: texts.roomNames, andOthers: texts.roomNamesAndOthers }) };
    case "roomToday":
      return {
        main: names(line, {
          all: (shown) => texts.roomToday(shown, line.seconds),
          andOthers: (shown) => texts.roomTodayAndOthers(shown, line.seconds),
        }),
      };
    case "roomAlone":
      return { main: texts.roomAloneLake(line.lake) };
    case "roomPending":
      return { main: texts.roomPending };
    case "hostWord":
      return { main: texts.hostWord(line.word) };
  }
}
