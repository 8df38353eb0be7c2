import { RoomApiError } from "@/rooms/client/RoomApiError";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";
import type { NamedRoom } from "@/rooms/service/lakeMode";

/** The room behind a code, if the user may go in. */
export async function resolveRoomEntry(typed: string, signal?: AbortSignal): Promise<NamedRoom> {
  const code = normalizeRoomCode(typed);
  if (!code) throw new RoomApiError("invalid", 400);
  const { room } = await focusRoomsApi.get(code, signal);
  if (room.role === "banned") throw new RoomApiError("banned", 403);
  if (room.archived) throw new RoomApiError("archived", 409);
  return { code: room.code, name: room.name };
}
