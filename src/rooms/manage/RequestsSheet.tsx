/*
 * Lists the people who ask to join a room, in a sheet. The hook supplies the requests and the
 * error; the title, the two notes and the rows are drawn from that one result.
 */
import { View } from "react-native";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { JoinRequestRows } from "@/rooms/people/JoinRequestRows";
import { RoomSheet, SheetNote } from "@/rooms/people/RoomSheet";
import { useJoinRequests } from "@/rooms/people/useJoinRequests";

interface Props {
  code: string;
  visible: boolean;
  onChanged(): void;
  onDismiss(): void;
}

export function RequestsSheet({ code, visible, onChanged, onDismiss }: Props) {
  // The second argument turns from 0 to 1 when the sheet opens, so the hook can tell an open sheet
  // from a closed one.
  const joining = useJoinRequests(code, visible ? 1 : 0, onChanged);
  const { requests, error } = joining;
  const { room, lake } = focusRoomsStrings;
  return (
    <RoomSheet
      onDismiss={onDismiss}
      title={requests ? room.requests(requests.length) : lake.requestsTitle}
      visible={visible}
    >
      <SheetNote isError>{error}</SheetNote>
      <SheetNote>{requests?.length === 0 && !error ? room.requestsEmpty : null}</SheetNote>
      <View>
        <JoinRequestRows {...joining} />
      </View>
    </RoomSheet>
  );
}
