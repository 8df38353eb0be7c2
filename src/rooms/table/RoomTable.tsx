import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { deviceClock } from "@/rooms/client/clock";
import { roomPhaseAt } from "@/rooms/client/roomClock";
import { focusRoomsApi, serverNow } from "@/rooms/client/roomsClient";
import { RoomSheet, SheetFoot, SheetNote, SheetScroll } from "@/rooms/people/RoomSheet";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { roomStorage } from "@/rooms/service/roomStorage";
import type { TableSession } from "./ownTable";
import { TableBreak } from "./TableBreak";
import { createTableSeat } from "./tableSeat";
import { TableSeats } from "./TableSeats";
import { TableTask } from "./TableTask";
import { phaseWords } from "./tableWords";

const { table: texts, waitingWithYou } = focusRoomsStrings;
const parts = { api: focusRoomsApi, clock: deviceClock, now: serverNow };

interface Props {
  session: TableSession;
  visible: boolean;
  onDismiss(): void;
  onLeave(): void;
}

/** The table of a room's session. The user sits at it for as long as this is mounted, whether it shows or not. */
export function RoomTable({ session, visible, onDismiss, onLeave }: Props) {
  const { plan, startsAt, code } = session;
  const [seat] = useState(() => createTableSeat(parts, session));
  useEffect(() => seat.sit(), [seat]);
  useEffect(() => {
    const keep = (kept: TableSession | null) => void roomStorage.table.write(kept).catch(() => undefined);
    keep(session);
    return () => keep(null);
  }, [session]);
  const { table, pause, error, isBusy } = useSignal(seat.state);
  const hidden = useFocusRooms((rooms) => rooms.hiddenFor(code));
  const [draft, setDraft] = useState("");

  const now = useSeconds(visible);
  const phase = roomPhaseAt(startsAt, plan, now);
  const { kind, round } = phase;
  const isOver = kind === "ended";
  const breakOfRound = kind === "break" ? round : null;
  // Each phase is read as it begins.
  useEffect(() => {
    if (visible && kind !== "ended") return seat.watch(kind === "break" ? round : null);
  }, [kind, round, seat, visible]);

  const own = table?.seats.find(({ self }) => self);
  const waiting = kind === "lobby" && table ? table.hall.count - 1 : 0;
  const footButton = (label: string, onPress: () => void, isQuiet = false) => (
    <AppButton
      contentStyle={styles.button}
      disabled={isBusy}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      style={styles.half}
      mode={isQuiet ? "text" : "outlined"}
    >
      {label}
    </AppButton>
  );
  return (
    <RoomSheet isFramed onDismiss={onDismiss} title={texts.title} visible={visible}>
      <SheetScroll>
        <View>
          <AppText role="timer" style={styles.phase}>
            {phaseWords(phase, plan, now)}
          </AppText>
          <SheetNote>{waiting > 0 ? waitingWithYou(waiting) : null}</SheetNote>
        </View>
        <SheetNote isError>{error}</SheetNote>
        {pause && pause.round === breakOfRound ? (
          <TableBreak
            onCheer={(phrase) => void seat.cheer(round, phrase)}
            onReact={(type) => void seat.react(round, type)}
            pause={pause}
          />
        ) : null}
        {own ? (
          <TableTask
            asksForOutcome={kind === "break" || isOver}
            draft={draft}
            isOver={isOver}
            onDraft={setDraft}
            onOutcome={(outcome) => void seat.setOutcome(outcome)}
            onTask={(task) => void seat.setTask(task)}
            outcome={own.outcome}
            task={own.task}
          />
        ) : null}
        {table ? <TableSeats hidden={hidden} table={table} /> : null}
        <SheetNote>{table || error ? null : texts.loading}</SheetNote>
      </SheetScroll>
      {own && !isOver ? (
        <SheetFoot>
          <View style={styles.foot}>
            {footButton(own.away ? texts.comeBack : texts.stepAway, () => void seat.setAway(!own.away))}
            {footButton(texts.leave, onLeave, true)}
          </View>
        </SheetFoot>
      ) : null}
    </RoomSheet>
  );
}

/** The service's time, by the second while somebody looks at it. */
function useSeconds(isShown: boolean): number {
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    if (!isShown) return;
    const timer = setInterval(() => setNow(serverNow()), 1000);
    return () => clearInterval(timer);
  }, [isShown]);
  return now;
}

const styles = StyleSheet.create({
  phase: { ...typeRoles.heading, fontSize: 17, lineHeight: 26 },
  foot: { flexDirection: "row-reverse", gap: 8 },
  half: { flex: 1 },
  button: { minHeight: 48 },
});
