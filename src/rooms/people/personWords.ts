/*
 * Turns a person of the lake, or the user's own intention, into words for the screen and the
 * screen reader. Status, label and spoken row share one rule: a resting person is named by their
 * rest, and only a focusing one by their time. The functions keep no state, so callers pass in
 * what changes, such as the elapsed time.
 */
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakePerson } from "@/rooms/contract/lake";
import type { PresenceIntention } from "@/rooms/contract/presence";

const texts = focusRoomsStrings.lake;

export interface GlowAction {
  label: string;
  accessibilityLabel: string;
  hint: string;
  onPress(): void;
}

export function isHost(role: string | null | undefined): boolean {
  return role === "owner" || role === "moderator";
}

/**
 * Null stands for focus and lets callers fall back to the time; a state other than "focus" and
 * "away" reads as a break.
 */
function restingWord({ state }: LakePerson): string | null {
  return state === "focus" ? null : state === "away" ? texts.away : texts.onBreak;
}

export function personStatus(person: LakePerson, hasGlowed: boolean): string {
  return [
    restingWord(person) ?? texts.minutesShort(person.minutes),
    person.startedWithYou && texts.startedWithYou,
    hasGlowed && texts.glowedYou,
  ]
    .filter(Boolean)
    .join(" · ");
}

/**
 * The default applies only when `status` is left out; null or an empty text gives the light alone.
 */
export function personA11y(person: LakePerson, status = restingWord(person)): string {
  const light = texts.lightA11y(person.title, person.intention, person.minutes);
  return status ? texts.listRowA11y(light, status) : light;
}

/** `elapsedMs` have passed since the lake was read. */
export function personLabel(person: LakePerson, elapsedMs: number): string {
  // Exact seconds win over whole minutes, and a negative elapsed time counts as 0. With 12
  // minutes, no seconds and 30,000 ms: 720 + 30 = 750.
  const seconds = (person.seconds ?? person.minutes * 60) + Math.max(0, elapsedMs) / 1000;
  const doing = restingWord(person) ?? focusRoomsStrings.focusingFor(seconds);
  return [person.title, person.intention, doing].flatMap((line) => (line ? mixedTitle(line) : [])).join("\n");
}

/** Nothing, where the user has written nothing that others could read. */
export function ownIntentionWords(intention: PresenceIntention | null): string | null {
  const { shown, hidden } = focusRoomsStrings.ownIntention;
  // Hidden or rejected wins, even when there is a text to display.
  if (intention?.hidden || intention?.rejected) return hidden;
  return intention?.display ? shown(intention.display) : null;
}

export function glowAction({ title }: LakePerson, isReply: boolean, onPress: () => void): GlowAction {
  return {
    label: isReply ? texts.glowReply : texts.warmTrace,
    accessibilityLabel: isReply ? texts.glowReplyFor(title) : texts.warmTraceFor(title),
    hint: texts.warmTraceHint,
    onPress,
  };
}
