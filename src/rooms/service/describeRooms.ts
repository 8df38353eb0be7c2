/*
 * Computes the state for the screens from the store's facts and the state before. Parts that are
 * equal to the earlier ones keep their identity, and the hidden lists are remembered between calls
 * for the same purpose.
 */
import type { RoomsConfig } from "@/rooms/contract/config";
import type { RoomDeviceRecord } from "./deviceRecord";
import { type FocusRoomsState, NOBODY } from "./focusRooms";
import { type LakeMode, SOLO_RECORD } from "./lakeMode";

type Passing = Pick<
  FocusRoomsState,
  | "appearanceEntry"
  | "hasIdentity"
  | "isDeletionOwed"
  | "isTimerCycleActive"
  | "pendingInvite"
  | "roomSheetRequest"
>;

/** What the store knows; null is "not loaded yet". */
export interface RoomsFacts extends Passing {
  device: RoomDeviceRecord | null;
  chosen: LakeMode | null;
  config: RoomsConfig | null;
  isConfirmed: boolean | null;
}

/** Every write reads the device record anew: an equal part keeps its object, so that no view draws for it. */
const keepEqual = <T>(before: T, now: T) => (JSON.stringify(before) === JSON.stringify(now) ? before : now);

/** Turns the facts into what the screens see. */
export function createRoomsDescriber(isConfigured: () => boolean) {
  let hidden: RoomDeviceRecord["hidden"] = {};
  return (
    { device, chosen, config, isConfirmed, ...passing }: RoomsFacts,
    before: FocusRoomsState,
  ): FocusRoomsState => {
    const available = config?.enabled === true && isConfigured();
    // At a rollout of 30, bucket 29 is in and bucket 30 is out. As buckets run from 0 to 99, 0
    // percent admits none and 100 admits all.
    const isInRollout = device !== null && config !== null && device.bucket < config.rolloutPercent;
    const wanted = chosen ?? SOLO_RECORD;
    // The chosen place is masked here and not changed, so it shows again once rooms are available
    // and the appearance is confirmed.
    const { mode, room } = available && isConfirmed ? wanted : SOLO_RECORD;
    const profile = device?.profile ?? null;
    const { hideIntention = false, hideName = false } = profile ?? {};
    const hiddenBefore = hidden;
    // Compared by identity below: `hiddenFor` becomes a new function just when the lists differ in
    // content.
    const hiddenNow = (hidden = keepEqual(hidden, device?.hidden ?? {}));
    return {
      ...passing,
      available,
      config,
      discoverable: available && (isInRollout || passing.hasIdentity || wanted.mode !== "solo"),
      lakeMode: mode,
      lakeRoom: room,
      profile: keepEqual(before.profile, profile),
      privacy: keepEqual(before.privacy, { hideIntention, hideName }),
      ready: device !== null && chosen !== null && isConfirmed !== null,
      hiddenFor: hiddenNow === hiddenBefore ? before.hiddenFor : (code) => hiddenNow[code] ?? NOBODY,
    };
  };
}
