import type { LakeGlow, LakeGreeting, LakeView } from "@/rooms/contract/lake";
import type { PresenceIntention } from "@/rooms/contract/presence";
import type { LakeModeName, PresenceMode, PresenceState } from "@/rooms/contract/vocabulary";
import type { RoomPrivacy } from "@/rooms/service/focusRooms";
import { lakePlaceKey } from "./lakePlaceKey";
import type { FocusClock, PresenceTimer } from "./presenceClock";

/** The question at the end of a cycle. */
export interface PresenceCompletion {
  answered: boolean;
  outcome?: string | null;
  focusSeconds?: number | null;
}

export interface LakePresenceInputs {
  available: boolean;
  completion?: PresenceCompletion | null;
  hasIdentity?: boolean;
  homeFocused: boolean;
  intention?: { key?: string | null; text?: string | null } | null;
  mode: LakeModeName;
  /** `reason` is "archived", "banned" or "not_found". */
  onRoomGone?: (room: string, reason: string) => void;
  /** Keeps a reading of the together lake fresh while another place shows. */
  prefetchTogether?: boolean;
  privacy: RoomPrivacy;
  ready: boolean;
  room?: string | null;
  timer: PresenceTimer;
}

export interface LakeEntrance {
  id: number;
  mode: PresenceMode;
  room: string | null;
}

export type GreetStatus = "idle" | "sending" | "sent" | "failed";

export interface LakePresence {
  /** The user's own light is on the lake. */
  lit: boolean;
  state: PresenceState | null;
  focusClock: FocusClock | null;
  /** How others see the user's intention. */
  shared: PresenceIntention | null;
  view: LakeView | null;
  totalNow: number | null;
  /** `totalNow` counts the user. It outlasts the view that told of both. */
  countsSelf: boolean;
  entrance: LakeEntrance | null;
  presentEntrance(id: number): void;
  /** Reads the lake at once. */
  refresh(): void;
  glow(pid: string): Promise<boolean>;
  glowedPids: readonly string[];
  /** Like `companions`, it outlasts its session until the next one begins. */
  received: readonly LakeGlow[];
  companions: number;
  greet(): Promise<boolean>;
  greetStatus: GreetStatus;
  /** One that the user has not been told of. */
  greeting: LakeGreeting | null;
  greetingCount: LakeGreeting | null;
  markGreetingTold(greeting: LakeGreeting): void;
}

/** Names the lake that the user is on; null when they focus alone. */
export function lakeKeyOf({ available, mode, room }: LakePresenceInputs): string | null {
  return available ? lakePlaceKey(mode, room) : null;
}

export function roomOf({ mode, room }: LakePresenceInputs): string | null {
  return mode === "room" ? (room ?? null) : null;
}
