/*
 * Shows the next prayer in one row and works it out again when the minute clock or the preferences
 * change.
 */
import { useEffect, useState } from "react";
import { SettingsInfoRow } from "@/core/kit/SettingsInfoRow";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import type { PrayerPreferences } from "@/prayer/times/prayerPreferences";
import { useMinuteClock } from "@/settings/frame/useMinuteClock";
import { describeNextPrayer } from "./prayerWording";

export function NextPrayer({ preferences }: { preferences: PrayerPreferences }) {
  const now = useMinuteClock(useAppActive());
  // A blank keeps the row's height while the calculator loads.
  const [text, setText] = useState("\u00A0");
  useEffect(() => {
    // Calculations may finish out of order, so the cleanup bars an outdated one from writing its
    // text. The catch comes before the then, which puts the error text under the same guard.
    let isCurrent = true;
    void describeNextPrayer(preferences, now)
      .catch(() => appStrings.prayerReminders.calculationError)
      .then((next) => isCurrent && setText(next));
    return () => void (isCurrent = false);
  }, [now, preferences]);
  return <SettingsInfoRow icon="clock-outline" text={text} />;
}
