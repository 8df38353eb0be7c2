/*
 * Finds or accepts a place, saves it through `update` and keeps the state of the picker. Each
 * request takes a fresh check from `beginRequest` and asks it again after waiting, so only the
 * newest request may touch the state.
 */
import { useEffect, useState } from "react";
import { createLatest } from "@/core/async/latest";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import type { PrayerReminders } from "@/prayer/prayerStore";
import type { PrayerLocation } from "@/prayer/times/prayerLocation";
import { requestPrayerLocation } from "./requestPrayerLocation";

/** The two ways to a place. A position that comes after the user has moved on saves nothing. */
export function usePrayerPlace({ preferences, update }: PrayerReminders, isLocked: boolean) {
  const [beginRequest] = useState(createLatest);
  const [isPickerOpen, setPickerOpen] = useState(false);
  const [locating, setLocating] = useState(false);
  const [hasFailed, setFailed] = useState(false);

  function closePicker() {
    // Begun only to outdate the request under way; its own check is thrown away.
    beginRequest();
    setLocating(false);
    setPickerOpen(false);
  }

  const { enabled } = preferences;
  useEffect(() => {
    if (!enabled) return;
    // The cleanup runs when the reminders are switched off and when the screen goes away, so a
    // late position is dropped in both cases.
    return () => {
      closePicker();
      setFailed(false);
    };
  }, [enabled]);

  async function locate() {
    if (locating || isLocked) return;
    selectionFeedback();
    const isWanted = beginRequest();
    setLocating(true);
    setFailed(false);
    const location = await requestPrayerLocation().catch(() => null);
    if (!isWanted()) return;
    const isSaved = location !== null && (await update({ location }));
    if (!isWanted()) return;
    // Only a missing position counts as a failure here. A save that failed is reported by the
    // reminders' own state, and the picker stays open for another try.
    setFailed(location === null);
    setLocating(false);
    if (isSaved) setPickerOpen(false);
  }

  async function chooseLocation(location: PrayerLocation) {
    if (locating || isLocked) return;
    const isWanted = beginRequest();
    setFailed(false);
    if ((await update({ location })) && isWanted()) setPickerOpen(false);
  }

  return {
    isPickerOpen,
    locating,
    hasFailed,
    locate,
    chooseLocation,
    openPicker: () => setPickerOpen(true),
    closePicker,
  };
}
