/*
 * Reads the code from the link, leaves it with the rooms service and redirects home.
 */
import { useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { AppBackground } from "@/core/background/AppBackground";
import { HomeRedirect } from "@/core/launch/HomeRedirect";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";

/** Where a room's link lands: it hands the invitation to the home screen. */
export function RoomLinkScreen() {
  const params = useLocalSearchParams<{ code?: string | string[] }>();
  // A repeated parameter arrives as an array, of which the first value counts; a missing one
  // becomes "".
  const code = normalizeRoomCode([params.code].flat()[0] ?? "");
  const setPendingInvite = useFocusRooms((rooms) => rooms.setPendingInvite);
  const requestRoomSheet = useFocusRooms((rooms) => rooms.requestRoomSheet);
  // A link without a usable code still leads somewhere: it asks for the room sheet.
  useEffect(
    () => (code ? setPendingInvite(code) : requestRoomSheet()),
    [code, requestRoomSheet, setPendingInvite],
  );
  return (
    <AppBackground backdrop="scene">
      <HomeRedirect />
    </AppBackground>
  );
}
