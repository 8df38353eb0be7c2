import type { FocusRoomsApi } from "@/rooms/client/focusRoomsApi";
import type { RoomStorage } from "./roomStorage";

type Api = Pick<FocusRoomsApi, "setWatch" | "registerPush" | "unregisterPush">;

export type RoomWatch = ReturnType<typeof createRoomWatch>;

/** Alerts for rooms that the user follows. The service holds the device's push token only while there is one. */
export function createRoomWatch(
  api: Api,
  watched: RoomStorage["watched"],
  getToken: (asks: boolean) => Promise<string | null>,
) {
  let isRegistered = false;

  async function register(asks: boolean): Promise<boolean> {
    const token = await getToken(asks);
    if (token !== null) await api.registerPush(token);
    isRegistered = token !== null;
    return isRegistered;
  }

  return {
    /** Answers with what now holds, or "denied" without the user's leave to notify them. */
    async follow(code: string, isWanted: boolean): Promise<boolean | "denied"> {
      if (isWanted && !(await register(true))) return "denied";
      const isWatching = await api.setWatch(code, isWanted);
      const codes = await watched.update((all) => [
        ...all.filter((other) => other !== code),
        ...(isWatching ? [code] : []),
      ]);
      if (codes.length === 0) await api.unregisterPush().catch(() => undefined);
      return isWatching;
    },

    /** The system may have given the device another token since; once in each run of the app is enough. */
    async renew(): Promise<void> {
      if (!isRegistered) await register(false).catch(() => undefined);
    },
  };
}
