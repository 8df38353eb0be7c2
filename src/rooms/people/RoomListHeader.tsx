/*
 * Gathers what stands above the people in a room's list. What the lake already tells, such as the
 * goal and the announcement, shows at once; the claim, the plant, the traces and the alerts wait
 * for the fuller view from useRoomView. Join requests are loaded apart and shown to hosts. Both a
 * decided request and a successful claim report back through onRequestsChanged.
 */
import { StyleSheet, View } from "react-native";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoom } from "@/rooms/contract/lake";
import { goalProgress } from "@/rooms/labels/goalProgress";
import { ClaimOffer } from "./ClaimRow";
import { FollowRoom } from "./FollowRoom";
import { GoalBar } from "./GoalBar";
import { JoinRequestRows } from "./JoinRequestRows";
import { isHost } from "./personWords";
import { RoomPlan } from "./RoomPlan";
import { SheetNote } from "./RoomSheet";
import { EmptyRoomLines, RoomPlant } from "./RoomTraces";
import { useJoinRequests } from "./useJoinRequests";
import { useRoomView } from "./useRoomView";

const texts = focusRoomsStrings.lake;

interface Props {
  room: LakeRoom;
  /** The user finds nobody else. */
  isEmpty: boolean;
  /**
   * Also called after a claim, since the user's role in the room may then have changed.
   */
  onRequestsChanged(): void;
}

/** Above a room's people: its goal, the host's word, for a host those who ask to come in, its plans and its past. */
export function RoomListHeader({ room, isEmpty, onRequestsChanged }: Props) {
  // Null while there is no view. Parts that need it are left out meanwhile, and RoomPlan copes
  // with null by itself.
  const view = useRoomView(room);
  const isHosting = isHost(room.role);
  // The hook has to run for everybody, so a user who is not a host passes a count of 0 instead of
  // skipping it. Its error is shown outside the list of requests and thus remains visible when
  // that list is empty.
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
      {view?.room.canClaim && !isHosting ? (
        <ClaimOffer code={room.code} onClaimed={onRequestsChanged} />
      ) : null}
      <RoomPlan room={room} view={view} />
      {view ? <RoomPlant focusedSeconds={view.room.stats.totalFocusSeconds} /> : null}
      {view && isEmpty ? <EmptyRoomLines view={view} /> : null}
      {view ? <FollowRoom key={room.code} room={view.room} /> : null}
    </>
  );
}

const styles = StyleSheet.create({ goal: { gap: 8 }, label: { paddingHorizontal: 0 } });
