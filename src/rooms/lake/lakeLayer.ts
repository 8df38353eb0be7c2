import type { Animated } from "react-native";
import type { LakePerson, LakeView } from "@/rooms/contract/lake";
import type { PresenceIntention } from "@/rooms/contract/presence";
import type { PresenceMode, PresenceState } from "@/rooms/contract/vocabulary";
import type { Insets, Rect, Size } from "@/rooms/geometry/lakeSlot";
import type { LakeRow } from "@/rooms/geometry/rowPlaces";
import type { LakeEntrance } from "@/rooms/presence/lakePresence";

/** The room that the screen leaves to the lake, in the layer's own coordinates. */
export interface LakeStage {
  frame: Size;
  insets: Insets;
  keepClear: readonly Rect[];
  horizonClear?: readonly Rect[];
  ringClear?: readonly Rect[];
  /** Neither on the resting lake; `front` before the islet; `shore` over a companion's film. */
  front: LakeRow | null;
  shore: LakeRow | null;
}

export interface OwnLight {
  light: number;
  lit: boolean;
  state: PresenceState | null;
  /** As others see it; null when the service has not told. */
  intention: PresenceIntention | null;
}

/** All that the lake shows, and what its taps lead to. */
export interface LakeLayer {
  mode: PresenceMode;
  /** Names the together lake or the room. */
  placeKey: string;
  view: LakeView | null;
  self: OwnLight;
  stage: LakeStage;
  /** The backdrop is dark, whatever the theme. */
  isDark: boolean;
  motion: boolean;
  /** Another page is in front. */
  isAway: boolean;
  /** Controls stand where the lights are: they take no taps, and `shown` fades them. */
  covered: boolean;
  shown: Animated.AnimatedInterpolation<number> | number;
  entrance: LakeEntrance | null;
  onEntranceShown(id: number): void;
  glowedPids: readonly string[];
  /** Absent while the user is not lit. */
  onSendGlow?: (person: LakePerson) => void;
  onHidePerson(person: LakePerson): void;
  onRequestsChanged(): void;
  onOpenHostOptions(code: string): void;
}
