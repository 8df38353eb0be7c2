import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { RoomTable } from "@/rooms/contract/table";
import { distinctNames } from "@/rooms/labels/auraNames";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { PersonRow } from "@/rooms/people/PersonRow";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { REACTION_ICONS } from "./reactionIcons";
import { seatWords } from "./tableWords";

const { table: texts, lake } = focusRoomsStrings;

/** Who sits at the table, with their tasks and what they said last. */
export function TableSeats({ table, hidden }: { table: RoomTable; hidden: readonly string[] }) {
  const { primary } = useTheme().colors;
  const shown = table.seats.filter(({ pid }) => !hidden.includes(pid));
  const names = distinctNames(shown);
  const hasBegun = table.phase.kind !== "lobby" && table.phase.kind !== "upcoming";
  const elsewhere = table.hall.count - table.seats.length;
  return (
    <View>
      {shown.map((seat, index) => {
        const { pid, aura, away, self, signal } = seat;
        const cheer = signal?.cheer == null ? null : texts.said(texts.cheers[signal.cheer]!);
        return (
          <PersonRow
            detail={[seatWords(seat, hasBegun), cheer].filter(Boolean).join("\n")}
            key={pid}
            light={<PersonLight light={aura.palette} opacity={away ? 0.55 : 1} size={40} />}
            name={self ? lake.listYou : names[index]!}
          >
            {signal?.reaction ? (
              <View accessible aria-label={texts.reactions[signal.reaction]} style={styles.reaction}>
                <Icon color={primary} size={22} source={REACTION_ICONS[signal.reaction]} />
              </View>
            ) : null}
          </PersonRow>
        );
      })}
      <SheetNote>{shown.length <= 1 ? texts.alone : null}</SheetNote>
      <SheetNote>{elsewhere > 0 ? texts.more(elsewhere) : null}</SheetNote>
    </View>
  );
}

const styles = StyleSheet.create({ reaction: { alignItems: "center", width: 40 } });
