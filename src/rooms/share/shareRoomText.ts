/*
 * Turns rooms, stories and weekly summaries into messages and sends them all through
 * `shareRoomText`, which opens the share sheet or falls back on the clipboard. The promise gives
 * the words to show the user, or null when there is nothing to say.
 */
import { NATIVE_SHARE_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { copyText } from "@/platform/clipboard";
import { canShareText, shareText } from "@/platform/share";
import type { WeeklySummary } from "@/rooms/contract/roomView";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { roomLink } from "./roomLink";
import { type StoryCard, storyShareText } from "./storyCard";

const { invites, live } = focusRoomsStrings;

/** What the user must be told afterwards; a share sheet speaks for itself. */
type Told = Promise<string | null>;

/**
 * Adds the line only where it is missing, so a message that already contains it does not say it
 * twice.
 */
export function withSilentRoom(text: string): string {
  return text.includes(invites.silentRoom) ? text : `${text}\n${invites.silentRoom}`;
}

/** Where there is no share sheet, the text is copied. Never fails. */
export async function shareRoomText(text: string): Told {
  const message = withSilentRoom(text);
  if (!canShareText()) return (await copyText(message)) ? invites.linkCopied : invites.copyLinkError;
  // Any rejection is swallowed, so null does not mean that the text was really sent.
  await waitForNativeOperation(shareText(message), { timeoutMs: NATIVE_SHARE_TIMEOUT_MS }).catch(
    () => undefined,
  );
  return null;
}

export function shareStoryText(card: StoryCard, shareBase: string | null): Told {
  return shareRoomText(storyShareText(card, shareBase));
}

/**
 * Built as a bare invitation, without the regular hour, because the message uses only the name and
 * the code.
 */
export function shareRoom({ code, name }: NamedRoom, shareBase: string | null): Told {
  return shareStoryText({ kind: "invite", code, name }, shareBase);
}

/** From inside a room, while the user focuses there with `others`. */
export function shareLiveRoom({ code, name }: NamedRoom, shareBase: string | null, others: number): Told {
  // Without a link the message names the code, so the room can still be found.
  const link = roomLink(shareBase, code);
  return shareRoomText(
    link ? live.inviteMessage(name, others, link) : live.inviteMessageCode(name, others, code),
  );
}

export function shareWeeklySummary(
  { code, name, thisWeekFocusSeconds }: Pick<WeeklySummary, "code" | "name" | "thisWeekFocusSeconds">,
  shareBase: string | null,
): Told {
  const { room, weekDuration } = focusRoomsStrings;
  // The link and the worded code fill the same place in the message, so one template serves both.
  const way = roomLink(shareBase, code) ?? room.code(code);
  return shareRoomText(room.weeklyShare(name, weekDuration(thisWeekFocusSeconds), way));
}
