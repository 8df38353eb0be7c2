import type { RoomMember } from "@/rooms/contract/members";
import type { RoomRole } from "@/rooms/contract/vocabulary";

export type MemberAction = "hide" | "report" | "kick" | "promote" | "demote" | "transfer";

/** What the user may do with a member. A room is handed over only to a moderator. */
export function memberActions(
  myRole: RoomRole,
  { role, self }: Pick<RoomMember, "role" | "self">,
): MemberAction[] {
  if (self) return [];
  if (myRole === "owner" && role === "moderator") return ["hide", "report", "kick", "demote", "transfer"];
  if (myRole === "owner" && role === null) return ["hide", "report", "kick", "promote"];
  return myRole === "moderator" && role === null ? ["hide", "report", "kick"] : ["hide", "report"];
}
