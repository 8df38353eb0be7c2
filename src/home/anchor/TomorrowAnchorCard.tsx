import { useState } from "react";
import { ControlTile } from "@/core/kit/ControlTile";
import { tomorrowAnchorStrings as texts } from "@/core/texts/tomorrowAnchorStrings";
import { AnchorForm } from "./AnchorForm";
import { AnchorSummary } from "./AnchorSummary";
import { type AnchorAnswer, useTomorrowAnchor } from "./useTomorrowAnchor";

/** Tomorrow's first intention: a row that opens into a small form, and then shows what was written. */
export function TomorrowAnchorCard() {
  const { isReady, existing, suggestions, save } = useTomorrowAnchor();
  const [isOpen, setOpen] = useState(false);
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
