import { REMINDERS } from "@/core/notifications/reminders";
import type { ShownNotification } from "@/platform/notifications";
import { STORED_ROOM_CODE } from "@/rooms/contract/identifiers";

export const ROOM_REMINDER_SCOPE = REMINDERS.focusRooms.scope;

/** The code of the room that a tap on this notification opens. */
export function roomReminderTarget({ content }: ShownNotification): string | null {
  const { scope, code } = content.data;
  return scope === ROOM_REMINDER_SCOPE && typeof code === "string" && STORED_ROOM_CODE.test(code)
    ? code
    : null;
}
