import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { isMissingRoute } from "@/rooms/client/RoomApiError";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { isolatedRoomName } from "@/rooms/labels/isolatedRoomName";
import { roomErrorMessage, roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { LASTING_NOTICE_MS, tellOfRooms } from "./roomNotice";

const texts = focusRoomsStrings.appeal;

/** Asks a room's host to let the user in again, and answers in words. */
export function appealTo(code: string): Promise<{ text: string; isAnswered: boolean }> {
  return focusRoomsApi.appeal(code).then(
    (status) => ({ text: texts.answers[status], isAnswered: true }),
    (failure) =>
      isMissingRoute(failure)
        ? { text: texts.answers.none, isAnswered: true }
        : { text: roomFailureMessage(failure), isAnswered: false },
  );
}

/** Says why a room is no longer there for the user; whoever was put out can ask to come back. */
export function tellRoomGone({ code, name }: NamedRoom, reason: string): void {
  const appeal = {
    label: texts.send,
    onPress: () => void appealTo(code).then(({ text }) => tellOfRooms(text)),
  };
  // Without the room's code there may be no second chance to ask.
  const isPutOut = reason === "banned";
  const room = focusRoomsStrings.lakeHome.roomName(isolatedRoomName(name));
  tellOfRooms(isPutOut ? texts.putOut(room) : roomErrorMessage(reason), {
    duration: LASTING_NOTICE_MS,
    action: isPutOut ? appeal : undefined,
  });
}
