import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { isMissingRoute, RoomApiError } from "@/rooms/client/RoomApiError";

const { errors } = focusRoomsStrings;

/** The code comes from the server, and may be any word at all: "constructor", too. */
export function roomErrorMessage(code: string | null): string {
  return (code && Object.hasOwn(errors, code) && errors[code]) || errors.unknown;
}

export function roomFailureMessage(failure: unknown): string {
  if (isMissingRoute(failure)) return roomErrorMessage("not_offered");
  return roomErrorMessage(failure instanceof RoomApiError ? failure.code : "network");
}
