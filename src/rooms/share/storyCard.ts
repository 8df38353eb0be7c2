/*
 * Turns a story into words, once for the picture and once for the message sent with a link. Both
 * functions branch on the card's kind and share the same three kinds, so a new kind needs a place
 * in each. Neither draws or sends anything.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoomDaily } from "@/rooms/contract/lake";
import type { RoomHarvest } from "@/rooms/contract/roomView";
import { dailyLabel } from "@/rooms/labels/dailyLabel";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { roomLink } from "./roomLink";

const texts = focusRoomsStrings.invites;

/** What a story picture is made from. */
export type StoryCard =
  | ({
      kind: "invite";
      /** The room's regular hour. */
      daily?: LakeRoomDaily | null;
      /**
       * Used only together with `daily`; when absent it is passed on as null.
       */
      nextAt?: number | null;
    } & NamedRoom)
  | { kind: "harvest"; code: string; harvest: RoomHarvest }
  | {
      kind: "session";
      focusedSeconds: number;
      companions: number;
      intention: string | null;
      room: NamedRoom | null;
      /** The room's goal, where it has been reached. */
      goalHours: number | null;
    };

export interface StoryCardContent {
  eyebrow: string;
  title: string;
  lines: string[];
  figures: { label: string; value: string }[];
  footer: string;
}

/**
 * `hideIntention` matters for sessions alone; the other kinds have no intention to hide.
 */
export function storyCardLines(card: StoryCard, hideIntention = false): StoryCardContent {
  // Defaults that each kind spreads first and then overrides, so the order of the spread matters.
  // An invitation replaces the footer with its code, while a harvest and a session keep this one.
  const plain = { lines: [], figures: [], footer: texts.silentRoom };
  if (card.kind === "invite") {
    return {
      ...plain,
      eyebrow: texts.silentRoom,
      title: card.name,
      lines: [texts.joinUs, ...(card.daily ? [dailyLabel(card.daily, card.nextAt ?? null)] : [])],
      footer: texts.codeLine(card.code),
    };
  }
  if (card.kind === "harvest") {
    const { name, people, focusedSeconds } = card.harvest;
    const figures = [
      { label: texts.harvestPeopleLabel, value: texts.harvestPeople(people) },
      { label: texts.harvestFocusLabel, value: texts.harvestFocus(focusedSeconds) },
    ];
    return { ...plain, eyebrow: `${texts.harvestTitle} · ${texts.harvestSince}`, title: name, figures };
  }
  const { room, companions, goalHours } = card;
  // Lines that do not apply become empty strings and are filtered out, which keeps the order
  // fixed: intention, companions, goal. A goal needs both a room and a number other than 0.
  const lines = [
    hideIntention ? "" : (card.intention?.trim() ?? ""),
    companions > 0 ? texts.focusedWith(companions) : "",
    room && goalHours ? focusRoomsStrings.lake.goalReached(goalHours) : "",
  ].filter(Boolean);
  return {
    ...plain,
    eyebrow: room?.name ?? texts.together,
    title: texts.focused(card.focusedSeconds),
    lines,
  };
}

/**
 * The session goes first because its code sits inside a room that may be null. Its message takes
 * only the time and the link, so the intention is left out of the text whatever the picture shows.
 */
export function storyShareText(card: StoryCard, shareBase: string | null): string {
  if (card.kind === "session")
    return texts.sessionMessage(card.focusedSeconds, card.room && roomLink(shareBase, card.room.code));
  const name = card.kind === "invite" ? card.name : card.harvest.name;
  const link = roomLink(shareBase, card.code);
  // Without a link a harvest is worded like an invitation, and its figures are dropped.
  if (!link) return texts.inviteMessageCode(name, card.code);
  if (card.kind === "invite") return texts.inviteMessage(name, link);
  return texts.harvestMessage(name, card.harvest.people, card.harvest.focusedSeconds, link);
}
