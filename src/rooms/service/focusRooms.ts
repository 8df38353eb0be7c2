import type { RoomsConfig } from "@/rooms/contract/config";
import type { RoomProfile } from "@/rooms/contract/profile";
import type { LakeModeName } from "@/rooms/contract/vocabulary";
import type { LakeMode, NamedRoom } from "./lakeMode";

export interface RoomPrivacy {
  hideIntention: boolean;
  hideName: boolean;
}

export interface FocusRoomsState {
  /** The service is switched on. */
  available: boolean;
  config: RoomsConfig | null;
  /** Rooms are offered on this device. */
  discoverable: boolean;
  hasIdentity: boolean;
  /** Of the user's data, which this device has forgotten already. */
  isDeletionOwed: boolean;
  /** "solo" until rooms are available and the user has confirmed how they appear. */
  lakeMode: LakeModeName;
  lakeRoom: NamedRoom | null;
  profile: RoomProfile | null;
  privacy: RoomPrivacy;
  ready: boolean;
  /** A place that the user has asked for, waiting until they confirm how they appear. */
  appearanceEntry: LakeMode | null;
  pendingInvite: string | null;
  /** Rises with each request to open the rooms sheet. */
  roomSheetRequest: number;
  isTimerCycleActive: boolean;
  hiddenFor(roomCode: string): readonly string[];
}

export interface FocusRoomsOperations {
  /** Null when there is no server, or it gave no answer. */
  refreshConfig(): Promise<RoomsConfig | null>;
  setLakeMode(mode: "solo" | "together"): void;
  enterRoom(room: NamedRoom): void;
  /** For a room reached through a link or a typed code. An address alone takes nobody there: they confirm how they appear. */
  enterInvitedRoom(room: NamedRoom, isTyped: boolean): void;
  /** Its host may have renamed the room that the user is in. */
  nameRoom(room: NamedRoom): void;
  forgetRoom(code: string): void;
  cancelAppearance(): void;
  /** `entry` is the very object of `appearanceEntry`; a copy or an older one does nothing. */
  confirmAppearance(entry: LakeMode | null, profile: RoomProfile): Promise<void>;
  rememberProfile(profile: RoomProfile): void;
  hideMember(roomCode: string, pid: string): void;
  setPendingInvite(code: string | null): void;
  inviteOpened(code: string): void;
  inviteRejected(code: string): void;
  /** Later starts no longer offer this invitation. */
  discardInviteLanding(code: string): void;
  requestRoomSheet(): void;
  reportTimerCycleActive(active: boolean): void;
  /** Rejects, and keeps everything, when the identity cannot be deleted. */
  deleteRoomData(): Promise<void>;
}

export type FocusRooms = FocusRoomsState & FocusRoomsOperations;

export const NOBODY: readonly string[] = [];

export const STARTING_ROOMS: FocusRoomsState = {
  available: false,
  config: null,
  discoverable: false,
  hasIdentity: false,
  isDeletionOwed: false,
  lakeMode: "solo",
  lakeRoom: null,
  profile: null,
  privacy: { hideIntention: false, hideName: false },
  ready: false,
  appearanceEntry: null,
  pendingInvite: null,
  roomSheetRequest: 0,
  isTimerCycleActive: false,
  hiddenFor: () => NOBODY,
};
