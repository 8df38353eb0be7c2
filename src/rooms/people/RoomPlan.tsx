/*
 * Tells when a room meets, what its session is doing now, and lets the user say that they will
 * come. The lake's room gives the daily time early, and the view adds the standing schedule, the
 * plan and the session. From the session and the server's time follow the phase, the live line and
 * whether the button or the door to the table is shown.
 */
import { StyleSheet, View } from "react-native";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { roomPhaseAt } from "@/rooms/client/roomClock";
import type { LakeRoom } from "@/rooms/contract/lake";
import type { RoomView } from "@/rooms/contract/roomView";
import { dailyLabel } from "@/rooms/labels/dailyLabel";
import { cardLiveLine, planSentence } from "@/rooms/labels/roomLines";
import { scheduleLabel, standingSchedule } from "@/rooms/labels/scheduleLabel";
import { TableDoor } from "@/rooms/table/TableDoor";
import { ComingButton } from "./ComingButton";
import { SheetNote } from "./RoomSheet";
import { useComing } from "./useComing";
import { useServerNow } from "./useServerNow";

/** When a room meets and how its sessions run; nothing for a room without a schedule. */
export function RoomPlan({ room, view }: { room: LakeRoom; view: RoomView | null }) {
  const { daily, nextAt } = room;
  const session = view?.session ?? null;
  const now = useServerNow(session?.startsAt);
  // Held here and not in the button, because the count goes into the live line and the note below
  // it as well.
  const coming = useComing(room, session);
  const schedule = view && standingSchedule(view.room, now);
  // Without a view there is no schedule yet, but a daily time is enough to show the plan through
  // dailyLabel.
  if (!schedule && !daily) return null;
  const phase = view && session && roomPhaseAt(session.startsAt, view.room.plan, now);
  // The session is spread after the room, so its fields win where both have one, and the count
  // from useComing goes over both. A line exists only with a phase, and a phase only with view and
  // session, which is why the block below reads them unchecked.
  const line =
    phase &&
    cardLiveLine({ ...view.room, ...session, rsvpCount: coming.rsvpCount, traces: null }, phase, now);
  // The promise can be given until the start: with startsAt at 1000 the button is there at 999 and
  // gone at 1000.
  const comingButton =
    session && session.startsAt > now ? <ComingButton coming={coming} room={room.name} /> : null;
  return (
    <View style={styles.plan}>
      <View accessible>
        <SectionLabel style={styles.label}>{focusRoomsStrings.coming.title}</SectionLabel>
        <AppText variant="bodyLarge">
          {schedule ? scheduleLabel(schedule, nextAt, now) : dailyLabel(daily, nextAt)}
        </AppText>
        <SheetNote>{view && planSentence(view.room.plan)}</SheetNote>
      </View>
      {line ? (
        <View style={styles.next}>
          <AppText style={styles.line} variant="bodyMedium">
            {line.text}
          </AppText>
          {phase.kind === "lobby" || phase.kind === "focus" || phase.kind === "break" ? (
            <TableDoor session={{ code: room.code, startsAt: session.startsAt, plan: view.room.plan }}>
              {comingButton}
            </TableDoor>
          ) : (
            comingButton
          )}
        </View>
      ) : null}
      <View aria-live="polite">
        <SheetNote>{coming.note}</SheetNote>
      </View>
    </View>
  );
}

/**
 * The line takes the free width, so the button or door keeps its place at the end whatever the
 * length of the text.
 */
const styles = StyleSheet.create({
  plan: { gap: 4 },
  label: { paddingHorizontal: 0 },
  next: { alignItems: "center", flexDirection: "row-reverse", gap: 12, minHeight: 44 },
  line: { flex: 1 },
});
