import { useEffect } from "react";
import { onReminderHeldBack } from "@/core/notifications/foregroundPresentation";
import { reminderKind } from "@/core/notifications/reminders";
import { tellOfRooms } from "@/rooms/share/roomNotice";

/** Who focuses looks up only now and then. */
const SHOWN_MS = 60_000;

/** A running round silences the reminder of a room's session; whoever asked for it still reads it. */
export function useHeldRoomReminders(): void {
  useEffect(
    () =>
      onReminderHeldBack((reminder) => {
        if (reminderKind(reminder) === "focusRooms")
          tellOfRooms(reminder.content.title, { duration: SHOWN_MS });
      }),
    [],
  );
}
