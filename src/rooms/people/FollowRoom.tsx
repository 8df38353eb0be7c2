/*
 * Offers a switch for arrival alerts of one room. The row appears if the service offers the alerts
 * and a push can reach this device. A press asks roomWatch to follow or unfollow, and the switch
 * moves when the answer comes, not before. A room that is already followed also has its watch
 * renewed when the row mounts.
 */
import { useEffect, useState } from "react";
import { getCampaignPushToken } from "@/campaigns/push/getCampaignPushToken";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { PUSH_PROJECT_ID } from "@/core/settings";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { notifications } from "@/platform/notifications";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { RoomDetails } from "@/rooms/contract/roomView";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { roomStorage } from "@/rooms/service/roomStorage";
import { createRoomWatch } from "@/rooms/service/roomWatch";

const texts = focusRoomsStrings.watch;
/**
 * Created once for the module, so all mounted rows share one watch and its stored state.
 */
const roomWatch = createRoomWatch(focusRoomsApi, roomStorage.watched, getCampaignPushToken);

/** Tells the user when somebody comes in; nothing where the service sends no such alerts, or none can arrive. */
export function FollowRoom({ room: { code, watching } }: { room: Pick<RoomDetails, "code" | "watching"> }) {
  const isOffered = useFocusRooms((rooms) => rooms.config?.arrivalAlerts ?? false);
  // A null watching hides the row as well, which differs from false: false means not followed, and
  // the switch is shown turned off.
  const canArrive = notifications.hasPushService && PUSH_PROJECT_ID !== "" && watching !== null;
  // The prop gives the first value and later changes to it are not copied, so another room needs a
  // fresh mount; RoomListHeader sees to that with a key.
  const [isOn, setOn] = useState(watching ?? false);
  const [isSending, setSending] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  const isFollowed = isOffered && canArrive && watching;
  useEffect(() => {
    if (isFollowed) void roomWatch.renew();
  }, [isFollowed]);
  // This return has to stay below the hooks, since React needs them in the same order on each
  // render.
  if (!isOffered || !canArrive) return null;

  async function toggle() {
    selectionFeedback();
    setSending(true);
    setProblem(null);
    // With the switch off, follow is asked for true. The answer true turns it on; "denied" or a
    // failure leaves it off and puts the reason in place of the hint.
    await roomWatch.follow(code, !isOn).then(
      (answer) => (answer === "denied" ? setProblem(texts.needsPermission) : setOn(answer)),
      (failure) => setProblem(roomFailureMessage(failure)),
    );
    setSending(false);
  }
  return (
    <SettingsGroup>
      <SettingsRow
        accessory="switch"
        checked={isOn}
        description={problem ?? texts.hint}
        descriptionTone={problem ? "error" : "neutral"}
        disabled={isSending}
        onPress={() => void toggle()}
        title={texts.title}
      />
    </SettingsGroup>
  );
}
