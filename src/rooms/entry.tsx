import { AppBackground } from "@/core/background/AppBackground";
import { AbsentPart, AbsentScreen } from "@/core/kit/absent";
import { HomeRedirect } from "@/core/launch/HomeRedirect";
import { appStrings } from "@/core/texts/appStrings";

// Shared rooms are not built yet: this module gives the shell and the home screen what it asks of them.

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
