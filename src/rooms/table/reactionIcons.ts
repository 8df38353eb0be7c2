/*
 * Gives each reaction its icon name; `Record` makes a missing one a type error.
 */
import type { RoomReaction } from "@/rooms/contract/vocabulary";

export const REACTION_ICONS: Record<RoomReaction, string> = {
  heart: "heart-outline",
  sparkle: "creation-outline",
  fire: "fire",
  clap: "hand-clap",
  tea: "coffee-outline",
};
