import { StyleSheet, View } from "react-native";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoom } from "@/rooms/contract/lake";
import { goalProgress } from "@/rooms/labels/goalProgress";
import { GoalBar } from "./GoalBar";
import { JoinRequestRows } from "./JoinRequestRows";
import { isHost } from "./personWords";
import { SheetNote } from "./RoomSheet";
import { useJoinRequests } from "./useJoinRequests";

const texts = focusRoomsStrings.lake;

/** Above a room's people: its goal, the host's word, and for a host those who ask to come in. */
export function RoomListHeader({ room, onRequestsChanged }: { room: LakeRoom; onRequestsChanged(): void }) {
  const isHosting = isHost(room.role);
  const joining = useJoinRequests(room.code, isHosting ? room.requestsCount : 0, onRequestsChanged);
  const goal = room.goal && goalProgress(room.goal);
  return (
    <>
      {goal ? (
        <View accessible aria-label={goal.text} style={styles.goal}>
          <AppText variant="bodyMedium">{goal.text}</AppText>
          <GoalBar share={goal.share} />
        </View>
      ) : null}
      {room.announcement ? (
        <View accessible>
          <SectionLabel style={styles.label}>{texts.hostWord}</SectionLabel>
          <AppText variant="bodyLarge">{room.announcement}</AppText>
        </View>
      ) : null}
      {isHosting && joining.requests?.length ? (
        <View>
          <SectionLabel style={styles.label}>{texts.requestsTitle}</SectionLabel>
          <JoinRequestRows {...joining} />
        </View>
      ) : null}
      <SheetNote isError>{joining.error}</SheetNote>
    </>
  );
}

const styles = StyleSheet.create({ goal: { gap: 8 }, label: { paddingHorizontal: 0 } });
