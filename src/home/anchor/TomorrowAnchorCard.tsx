import { useState } from "react";
import { ControlTile } from "@/core/kit/ControlTile";
import { useSignal } from "@/core/state/signal";
import { tomorrowAnchorStrings as texts } from "@/core/texts/tomorrowAnchorStrings";
import { addDays } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { AnchorForm, writtenAnchor } from "./AnchorForm";
import { AnchorSummary } from "./AnchorSummary";
import { type AnchorAnswer, useTomorrowAnchor } from "./useTomorrowAnchor";

const NOON_MS = 12 * 60 * 60_000;

/** Tomorrow's first intention: a row that opens into a small form, and then shows what was written. */
export function TomorrowAnchorCard() {
  const today = useToday();
  const [day, setDay] = useState(today);
  const { isReady, existing, suggestions, save } = useTomorrowAnchor(addDays(day, 1));
  const [isOpen, setOpen] = useState(false);
  const isWritten = useSignal(writtenAnchor, (title) => title !== "") || existing !== null;
  // Over midnight, an intention stays with the morning that it is written for, until that has passed.
  const isHeld = useToday(NOON_MS) === day && isOpen && isWritten;
  if (day !== today && !isHeld) setDay(today);
  const [isReminderRefused, setReminderRefused] = useState(false);

  async function saveAnchor(title: string, minutes: number | null): Promise<AnchorAnswer> {
    const answer = await save(title, minutes);
    setReminderRefused(answer === "planned" && minutes !== null);
    return answer;
  }

  if (isOpen && existing) return <AnchorSummary anchor={existing} isReminderRefused={isReminderRefused} />;
  if (isOpen) return <AnchorForm suggestions={suggestions} save={saveAnchor} />;
  return (
    <ControlTile
      icon="weather-sunset-up"
      title={texts.rowTitle}
      // A blank keeps the row's height until there is something to say.
      value={!isReady ? " " : existing ? texts.rowSaved(existing.title) : texts.rowEmpty}
      tone={existing ? "on" : "neutral"}
      accessibilityHint={texts.description}
      onPress={() => {
        if (isReady) setOpen(true);
      }}
    />
  );
}
