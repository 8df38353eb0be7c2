import { AppBackground } from "@/core/background/AppBackground";
import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { HomeRedirect } from "@/core/launch/HomeRedirect";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";

// Shared rooms are not built yet: this module gives the shell and the home screen what it asks of them.

export const FocusRoomsProvider = AbsentProvider;

/** Reminders may carry codes of rooms older than the alphabet of today's links. */
export function roomReminderTarget({ content }: ShownNotification): string | null {
  const { scope, code } = content.data;
  if (scope !== "focus-room-reminder-v1" || typeof code !== "string") return null;
  return /^[A-Z2-9]{6}$/.test(code) ? code : null;
}

/** Nobody can enter a room yet, so an invitation leads home. */
export function RoomLinkScreen() {
  return (
    <AppBackground backdrop="scene">
      <HomeRedirect />
    </AppBackground>
  );
}

export function RoomManageScreen() {
  return <AbsentScreen title={appStrings.common.roomsTitle} />;
}

/** The room that the timer leaves to the lake, in window coordinates; null outside a quiet focus. */
export interface LakeScene {
  top: number;
  bottom: number;
  shore: number;
}

/** The people on the lake, behind the timer. */
export function LakeHomeLayer(_props: { scene: LakeScene | null }) {
  return null;
}

/** Alone or together: in the home screen's header. */
export const LakeModeSelector = AbsentPart;

const noRooms = {
  hasIdentity: false,
  deleteRoomData: (): Promise<void> => Promise.reject(new Error("Rooms are unavailable")),
};

export function useFocusRooms() {
  return noRooms;
}
