import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakePerson } from "@/rooms/contract/lake";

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

export function personA11y(person: LakePerson, status = restingWord(person)): string {
  const light = texts.lightA11y(person.title, person.intention, person.minutes);
  return status ? texts.listRowA11y(light, status) : light;
}

/** `elapsedMs` have passed since the lake was read. */
export function personLabel(person: LakePerson, elapsedMs: number): string {
  const seconds = (person.seconds ?? person.minutes * 60) + Math.max(0, elapsedMs) / 1000;
  const doing = restingWord(person) ?? focusRoomsStrings.focusingFor(seconds);
  return [person.title, person.intention, doing].filter(Boolean).join("\n");
}

export function glowAction({ title }: LakePerson, isReply: boolean, onPress: () => void): GlowAction {
  return {
    label: isReply ? texts.glowReply : texts.warmTrace,
    accessibilityLabel: isReply ? texts.glowReplyFor(title) : texts.warmTraceFor(title),
    hint: texts.warmTraceHint,
    onPress,
  };
}
