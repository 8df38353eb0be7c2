import { useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { RoomChoiceRow, type RoomRowProps } from "./RoomChoiceRow";
import type { ListedRoom } from "./useRoomLists";

const texts = focusRoomsStrings.found;
const FEW = 4;

interface Props {
  rooms: ListedRoom[];
  /** Someone whom the service does not know sees only where a session runs, until they ask for more. */
  isComplete: boolean;
  isLoading: boolean;
  onExplore(): void;
  rowOf(room: ListedRoom): Omit<RoomRowProps, "icon">;
}

/** The rooms of strangers that are open to everybody. */
export function FoundRooms({ rooms, isComplete, isLoading, onExplore, rowOf }: Props) {
  const [showsAll, setShowsAll] = useState(false);
  // Only whoever has asked for more is told that there is nothing.
  if (isComplete && rooms.length === 0) return <SheetNote>{showsAll ? texts.none : null}</SheetNote>;
  const shown = showsAll ? rooms : rooms.slice(0, FEW);
  return (
    <SettingsGroup label={texts.title}>
      {shown.map((room) => (
        // To someone whom the service does not know, the list cannot tell later that they will come.
        <RoomChoiceRow {...rowOf(room)} icon="earth" key={room.code} takesWord={isComplete} />
      ))}
      {isComplete && shown.length === rooms.length ? null : (
        <SettingsRow
          accessory="none"
          icon="compass-outline"
          loading={isLoading}
          onPress={() => {
            selectionFeedback();
            setShowsAll(true);
            if (!isComplete) onExplore();
          }}
          title={texts.more}
        />
      )}
    </SettingsGroup>
  );
}
