import type { FocusRoomsApi } from "@/rooms/client/focusRoomsApi";
import { RoomApiError } from "@/rooms/client/RoomApiError";
import type { RoomSession } from "@/rooms/contract/session";
import type { RoomReminder } from "./deviceRecord";
import type { NamedRoom } from "./lakeMode";
import type { RoomReminders } from "./roomReminders";

/** What became of the reminder of someone who will come; "none" for a session that starts too soon. */
export type ReminderOutcome = "set" | "denied" | "failed" | "none";

export type Attendance = ReturnType<typeof createAttendance>;

/** The service knows who comes to a session, and the device reminds them: the two are kept in step. */
export function createAttendance(api: Pick<FocusRoomsApi, "get" | "rsvp">, reminders: RoomReminders) {
  async function remind({ code, name }: NamedRoom, startsAt: number): Promise<ReminderOutcome> {
    if ((await reminders.schedule(code, name, startsAt)) === "denied") return "denied";
    return (await reminders.list()).some((one) => one.code === code && one.startsAt === startsAt)
      ? "set"
      : "none";
  }

  /** A host may have moved or called off the session; without an answer the reminder stays. */
  async function review({ code, startsAt }: RoomReminder) {
    const room = await api.get(code).catch((failure: unknown) => {
      if (failure instanceof RoomApiError && failure.status === 404) return null;
      throw failure;
    });
    const session = room?.room.role === "banned" ? null : room?.session;
    if (session && [session.startsAt, room?.next?.startsAt].includes(startsAt)) return;
    await reminders.cancel(code, startsAt);
    if (session?.iRsvped) await reminders.schedule(code, room!.room.name, session.startsAt);
  }

  return {
    /** Fails when the service does not take it; a reminder that cannot be set is only told. */
    async come(
      room: NamedRoom,
      startsAt: number,
      isComing: boolean,
    ): Promise<{ session: RoomSession; reminder: ReminderOutcome | null }> {
      const session = await api.rsvp(room.code, startsAt, isComing);
      if (isComing) return { session, reminder: await remind(room, startsAt).catch(() => "failed" as const) };
      await reminders.cancel(room.code, startsAt).catch(() => undefined);
      return { session, reminder: null };
    },

    /** At the app's start. */
    async reviewReminders() {
      await reminders.prune();
      await Promise.allSettled((await reminders.list()).map(review));
    },
  };
}
