/*
 * Shows the reminder's current state in a row and opens the dialog that changes it. Both looks
 * share the same icon, value and disabled state, and the dialog is mounted beside them, with its
 * visibility kept here.
 */
import { useState } from "react";
import { useCards } from "@/cards/CardsProvider";
import type { Cards } from "@/cards/store/cards";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { UtilityRow } from "@/study/rows/UtilityRow";
import { CardReminderDialog } from "./CardReminderDialog";

const texts = cardsStrings.reminder;

/** The reminder's row: `flat` at the foot of the cards tab, else as a group of the settings. */
export function CardReminderSettings({ flat = false }: { flat?: boolean }) {
  const [isOpen, setOpen] = useState(false);
  // Selects just a boolean from the store; the early return below comes after the last hook, so
  // the order of hooks stays the same when support changes.
  const isSupported = useCards((cards) => cards.reminderState !== "unsupported");
  // After a failure the dialog is where the user tries again.
  const disabled = useCards((cards) => !cards.reminderReady && cards.reminderState !== "error");
  const value = useCards(valueText);
  if (!isSupported) return null;

  const row = { icon: "bell-outline", value, disabled };
  const open = () => setOpen(true);
  return (
    <>
      {flat ? (
        <UtilityRow {...row} title={texts.dailyTitle} onPress={open} />
      ) : (
        <SettingsGroup>
          <SettingsRow {...row} title={texts.title} description={texts.scope} onPress={withTick(open)} />
        </SettingsGroup>
      )}
      <CardReminderDialog visible={isOpen} onDismiss={() => setOpen(false)} />
    </>
  );
}

/**
 * The order matters: a reminder that is disabled or denied reads as off even if it is also paused,
 * and the time appears only when it is enabled and not paused.
 */
function valueText({ reminder, reminderState, reminderPaused }: Cards): string {
  if (!reminder.enabled || reminderState === "denied") return texts.off;
  return reminderPaused ? texts.paused : texts.timeValue(reminder.timeMinutes);
}
