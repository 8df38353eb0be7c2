import { router } from "expo-router";
import { useEffect } from "react";
import { AppBackground } from "@/core/background/AppBackground";
import { AbsentPart, AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { appStrings } from "@/core/texts/appStrings";
import type { ShownNotification } from "@/platform/notifications";
import { webHost } from "@/core/settings";

// Shared rooms are not built yet: this module gives the shell and the home screen what it asks of them.

export const FocusRoomsProvider = AbsentProvider;

/** Reminders may carry codes of rooms older than the alphabet of today's links. */
export function roomReminderTarget({ content }: ShownNotification): string | null {
  const { scope, code } = content.data;
  if (scope !== "focus-room-reminder-v1" || typeof code !== "string") return null;
  return /^[A-Z2-9]{6}$/.test(code) ? code : null;
}

const ROOM_PATH = /^\/([A-HJKMNP-Z2-9]{6})\/?$/;

/** The app's route for a link to a room; null for any other link. */
export function roomLinkRoute(link: string): string | null {
  if (!webHost) return null;
  let url: URL;
  try {
    url = new URL(link, `https://${webHost}`);
  } catch {
    return null;
  }
  const code = ROOM_PATH.exec(url.pathname)?.[1];
  return url.protocol === "https:" && url.host === webHost && code ? `/focus-room?code=${code}` : null;
}

/** Nobody can enter a room yet, so an invitation leads home. */
export function RoomLinkScreen() {
  useAppLaunchScreenReady(true);
  useEffect(() => router.dismissTo("/"), []);
  return <AppBackground backdrop="scene" />;
}

export function RoomManageScreen() {
  return <AbsentScreen title={appStrings.common.roomsTitle} />;
}

/** The people on the lake, behind the timer. */
export function LakeHomeLayer(_props: { shore: number | null; isFocusing: boolean }) {
  return null;
}

/** Alone or together: in the home screen's header. */
export const LakeModeSelector = AbsentPart;
