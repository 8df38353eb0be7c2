/*
 * Keeps one set of facts about the user's rooms and derives from it the state that it hands out.
 * News goes through `learn`, which merges it into the facts and describes the state anew, while
 * storage is written behind it. `start` reads what the device has stored, refreshes the service's
 * config and looks for an invitation; `operations` carry out what the user does meanwhile. As
 * answers may come late, tickets from `createLatest` and the `isRunning` flag decide whether one
 * still counts.
 */
import { markInvitedLaunch } from "@/campaigns/invitedLaunch";
import { createLatest } from "@/core/async/latest";
import { createShared } from "@/core/async/shared";
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity } from "@/platform/appState";
import { type Clock, repeatEvery } from "@/rooms/client/clock";
import type { RoomsClient } from "@/rooms/client/createRoomsClient";
import type { RoomProfile } from "@/rooms/contract/profile";
import { roomNotice } from "@/rooms/share/roomNotice";
import type { Attendance } from "./attendance";
import type { InviteLanding } from "./createInviteLanding";
import { createRoomsDescriber, type RoomsFacts } from "./describeRooms";
import { type RoomDeviceRecord, withHiddenMember } from "./deviceRecord";
import { type FocusRoomsOperations, STARTING_ROOMS } from "./focusRooms";
import type { InviteSource } from "./inviteRecord";
import { type LakeMode, type NamedRoom, roomRecord, SOLO_RECORD, togetherRecord } from "./lakeMode";
import type { RoomReminders } from "./roomReminders";
import type { RoomStorage } from "./roomStorage";

const CONFIG_POLL_MS = 600_000;

interface Parts {
  client: RoomsClient;
  storage: RoomStorage;
  landing: InviteLanding;
  reminders: RoomReminders;
  attendance: Attendance;
  clock: Clock;
}

/** What the device cannot store still holds for this run. */
const ignore = () => undefined;

export type FocusRoomsStore = ReturnType<typeof createFocusRoomsStore>;

export function createFocusRoomsStore({ client, storage, landing, reminders, attendance, clock }: Parts) {
  const state = createSignal(STARTING_ROOMS);
  const describe = createRoomsDescriber(client.isRoomsConfigured);
  const beginDeviceWrite = createLatest();
  const beginInvite = createLatest();
  // The invitation that is on offer or being entered and whose room has not opened yet. Its
  // landing is completed or discarded only through this, so the code is compared first.
  let invite: { code: string; source: InviteSource } | null = null;
  // False after the stop: a config or an invitation that arrives then is dropped.
  let isRunning = false;
  // Null in `isConfirmed` and `chosen` means "not read yet", which differs from false or solo:
  // `load` fills only what is still null.
  let facts: RoomsFacts = {
    device: null,
    chosen: null,
    config: null,
    isConfirmed: null,
    appearanceEntry: null,
    hasIdentity: false,
    isDeletionOwed: false,
    isTimerCycleActive: false,
    pendingInvite: null,
    roomSheetRequest: 0,
  };

  function learn(news: Partial<RoomsFacts>) {
    facts = { ...facts, ...news };
    changeFields(state, describe(facts, state.get()));
  }

  /** Shows at once, and is written behind. */
  async function changeDevice(change: (record: RoomDeviceRecord) => RoomDeviceRecord) {
    // Drawn before the wait, so that a change begun during it makes this one outdated.
    const isLatest = beginDeviceWrite();
    if (facts.device) learn({ device: change(facts.device) });
    // A failed write gives undefined, and what was shown above stays.
    const device = await storage.device.update(change).catch(ignore);
    // An older write answers with a record that lacks the newer change. If members A and B are
    // hidden in quick succession, the first answer knows only A and would bring B back for a
    // moment. Before any record is there, even an outdated answer is better than none. A config
    // that the service has already given wins over the stored one.
    if (device && (isLatest() || !facts.device)) learn({ device, config: facts.config ?? device.config });
  }

  // Answers null when the rooms are not configured, the request fails or the store was stopped
  // while it ran.
  const refreshConfig = createShared(async () => {
    const config = client.isRoomsConfigured() ? await client.focusRoomsApi.config().catch(ignore) : null;
    if (!config || !isRunning) return null;
    // Tried only after the service has answered with a config; a failure leaves the debt standing
    // for the next refresh.
    client.retryRoomDeletion().then(() => learn({ isDeletionOwed: false }), ignore);
    learn({ config });
    // Stored so that the next run has a config to show before the service answers.
    void changeDevice((record) => ({ ...record, config }));
    return config;
  });

  function choose(chosen: LakeMode) {
    learn({ appearanceEntry: null });
    correct(chosen);
  }

  /** What the service tells of the chosen place; another one that the user has asked for goes on waiting. */
  function correct(chosen: LakeMode) {
    learn({ chosen });
    storage.lakeMode.write(chosen).catch(ignore);
  }

  function dropInvite() {
    if (invite) landing.discard(invite.code).catch(ignore);
    invite = null;
  }

  // Takes the user to a place at once, or keeps it in `appearanceEntry` until the appearance is
  // confirmed. A room that is not the user's own wish also waits, unless it is the one already
  // chosen.
  function request(wanted: LakeMode, isOwnWish = true) {
    // Outdates a landing that is still being resolved, so that its offer cannot come up over this
    // newer wish.
    beginInvite();
    learn({ pendingInvite: null });
    // Solo and together have no room, so their code is undefined and an invitation that is held is
    // dropped.
    if (invite?.code !== wanted.room?.code) dropInvite();
    const isAgreed = isOwnWish || facts.chosen?.room?.code === wanted.room?.code;
    // Solo needs no confirmation. An `isConfirmed` that is still null counts as unconfirmed, so
    // the wish waits.
    if (wanted.mode === "solo" || (facts.isConfirmed && isAgreed)) choose(wanted);
    else learn({ appearanceEntry: wanted });
  }

  // `request` must still see the invitation, to discard the landing of another room. It is let go
  // only afterwards, without a discard, as the room entered may be the invited one.
  function enterRoom(room: NamedRoom, isOwnWish = true) {
    learn({ hasIdentity: true });
    request(roomRecord(room), isOwnWish);
    invite = null;
  }

  function rememberProfile(profile: RoomProfile) {
    learn({ hasIdentity: true });
    void changeDevice((record) => ({ ...record, profile }));
  }

  // Changes the facts first, then the storage, where one failure does not keep the others from
  // being cleared. The values are false and solo, not null, so a `load` that is under way cannot
  // put older ones back.
  async function forgetRoomData() {
    learn({ appearanceEntry: null, isConfirmed: false, chosen: SOLO_RECORD, hasIdentity: false });
    await Promise.allSettled([
      changeDevice((record) => ({ ...record, hidden: {}, profile: null, reminders: [] })),
      storage.appearanceConfirmed.save(false),
      storage.draft.save(""),
      storage.lakeMode.write(SOLO_RECORD),
      storage.presence.write(null),
      storage.table.write(null),
      storage.previewUntil.write(null),
      storage.watched.write([]),
      reminders.cancelAll(),
    ]);
  }

  /** The app was closed half-way: the place and the reminders that are left would bring a new identity into being. */
  async function endDeletion() {
    if (!(await storage.deletionBegun.load().catch(() => false))) return;
    await forgetRoomData();
    await client.endRoomDeletion().catch(() => learn({ isDeletionOwed: client.isRoomsConfigured() }));
  }

  const operations: FocusRoomsOperations = {
    refreshConfig,
    enterRoom: (room) => enterRoom(room),
    rememberProfile,
    setLakeMode: (mode) => request(mode === "solo" ? SOLO_RECORD : togetherRecord()),
    cancelAppearance: () => learn({ appearanceEntry: null }),
    hideMember: (code, pid) => void changeDevice((record) => withHiddenMember(record, code, pid)),
    discardInviteLanding: (code) => void landing.discard(code).catch(ignore),
    // A counter, so that a second request is a change too.
    requestRoomSheet: () => learn({ roomSheetRequest: facts.roomSheetRequest + 1 }),
    reportTimerCycleActive: (isTimerCycleActive) => learn({ isTimerCycleActive }),

    enterInvitedRoom(room, isTyped) {
      // Read before `enterRoom` clears the invitation. A room that was offered by the referrer
      // keeps that source; one without a matching offer counts as "code".
      const source = invite?.code === room.code ? invite.source : "code";
      markInvitedLaunch();
      enterRoom(room, isTyped);
      invite = { code: room.code, source };
    },

    // Compares with the name as `roomRecord` cuts it. A raw name of 90 characters would differ
    // from its stored 80 each time and be written again and again.
    nameRoom(room) {
      const named = roomRecord(room);
      const { code, name } = facts.chosen?.room ?? {};
      if (code === room.code && name !== named.room?.name) correct(named);
    },

    forgetRoom(code) {
      if (facts.chosen?.room?.code === code) correct(SOLO_RECORD);
    },

    async confirmAppearance(entry, profile) {
      // Compared by reference, so asking again for the same room makes a new entry and outdates
      // the old. A null entry confirms the appearance alone and is never outdated.
      const isOutdated = () => entry !== null && entry !== facts.appearanceEntry;
      if (isOutdated()) return;
      await storage.appearanceConfirmed.save(true);
      await client.keepRoomIdentity();
      // During the two waits the user may have cancelled or asked for another place.
      if (isOutdated()) return;
      rememberProfile(profile);
      // The place first: one that was stored earlier must not show for a moment.
      if (entry) choose(entry);
      learn({ isConfirmed: true, isDeletionOwed: false });
    },

    // A code outdates a landing in progress and takes the place of an entry that waits; null only
    // takes the offer away.
    setPendingInvite(code) {
      if (code) {
        beginInvite();
        markInvitedLaunch();
      }
      learn({ pendingInvite: code, ...(code && { appearanceEntry: null }) });
    },

    inviteOpened(code) {
      if (invite?.code !== code) return;
      storage.draft.clearEntered(code).catch(ignore);
      landing.complete(code, invite.source).catch(ignore);
      invite = null;
    },

    inviteRejected(code) {
      if (invite?.code === code) dropInvite();
    },

    async deleteRoomData() {
      // Marked before the service is asked, so that `endDeletion` can finish in the next run what
      // is cut short here.
      await storage.deletionBegun.save(true).catch(ignore);
      try {
        await client.deleteRoomIdentity();
      } catch (error) {
        // Nothing was deleted by this attempt, so the mark goes back to whether a deletion was
        // owed already.
        await storage.deletionBegun.save(facts.isDeletionOwed).catch(ignore);
        throw error;
      }
      beginInvite();
      invite = null;
      learn({ pendingInvite: null, isDeletionOwed: false });
      // It may still offer to ask for the way back into a room.
      roomNotice.set(null);
      await forgetRoomData();
      await storage.deletionBegun.save(false).catch(ignore);
    },
  };

  /** What the user has chosen in the meantime is newer than what is being read. */
  async function load() {
    // Goes before the reads, which would otherwise bring back what is about to be forgotten.
    await endDeletion();
    const [isConfirmed, chosen, hasIdentity] = await Promise.all([
      storage.appearanceConfirmed.load().catch(() => false),
      storage.lakeMode.read().catch(() => SOLO_RECORD),
      client.focusRoomsApi.hasIdentity(),
      changeDevice((record) => record),
    ]);
    learn({
      isConfirmed: facts.isConfirmed ?? isConfirmed,
      chosen: facts.chosen ?? chosen,
      hasIdentity: facts.hasIdentity || hasIdentity,
    });
  }

  async function offerInvitation() {
    // Any request, pending code or deletion during the wait draws a newer ticket, and this offer
    // is dropped.
    const isLatest = beginInvite();
    const decision = await landing.resolve();
    if (decision.kind !== "room" || !isRunning || !isLatest()) return;
    invite = decision;
    learn({ pendingInvite: decision.code });
  }

  function start(): () => void {
    isRunning = true;
    const refresh = () => void refreshConfig();
    const stops = [
      client.subscribeRoomUnavailable(refresh),
      // Whichever request made it, the settings must offer to delete it.
      client.subscribeIdentityCreated(() => learn({ hasIdentity: true, isDeletionOwed: false })),
      onAppReturn(refresh),
      repeatEvery(clock, CONFIG_POLL_MS, () => getAppActivity() === "active" && refresh()),
    ];
    // Reminders are reviewed only after the load, and so after a deletion left unfinished has
    // cancelled them.
    load().then(attendance.reviewReminders).catch(ignore);
    void offerInvitation();
    refresh();
    return () => {
      isRunning = false;
      stops.forEach((stop) => stop());
    };
  }

  return { state, operations, start };
}
