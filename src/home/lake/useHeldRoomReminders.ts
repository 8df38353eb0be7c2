import { useEffect } from "react";
import { onReminderHeldBack } from "@/core/notifications/foregroundPresentation";
import { reminderKind } from "@/core/notifications/reminders";
import { LASTING_NOTICE_MS, tellOfRooms } from "@/rooms/share/roomNotice";

/** A running round silences the reminder of a room's session; whoever asked for it still reads it. */
export function useHeldRoomReminders(): void {
  useEffect(
    () =>
      onReminderHeldBack((reminder) => {
        if (reminderKind(reminder) === "focusRooms")
          tellOfRooms(reminder.content.title, { duration: LASTING_NOTICE_MS });
      }),
    [],
  );
}
