/*
 * Builds the operations through which the protection settings change. They read the current
 * settings from the cell, check the request against limits and the commitment lock where these
 * apply, and hand a partial change to save, which answers whether it was taken. A request that
 * fails its checks changes nothing: it returns null or false, or ends silently where the operation
 * has no result. The last list of schedules before a deletion is kept in the closure, so a restore
 * works only on the same operations object that did the deletion.
 */
import {
  canSaveProtectionSchedule,
  getProtectionScheduleDuration,
  MAX_PROTECTION_SCHEDULES,
  MIN_PROTECTION_SCHEDULE_MINUTES,
  type NewProtectionSchedule,
  type ProtectionSchedule,
  restoreDeletedProtectionSchedule,
} from "@/protection/model/protectionSchedule";
import {
  BASIC_PROTECTION_LIST_ID,
  createList,
  findList,
  type FocusProtectionSettings,
  MAX_PROTECTION_LISTS,
  normalizeListTitle,
  normalizePackages,
  type ProtectionList,
} from "@/protection/model/protectionSettings";
import type { ProtectionCell } from "./protectionState";

interface Needs {
  cell: ProtectionCell;
  /** Answers whether the change was taken. */
  save(change: Partial<FocusProtectionSettings>): boolean;
  forgetList(listId: string): void;
  platform: string;
}

/** What the user can change. The commitment is kept here, since a page can be opened by its address. */
export function createSettingsOperations({ cell, save, forgetList, platform }: Needs) {
  // Read anew at every call, so an operation sees the state of that moment and not the one from
  // when the object was built.
  const settings = () => cell.get().settings;
  const isLocked = () => cell.get().isCommitmentLocked;
  // One step of undo, held in memory only. Null means that there is nothing to restore.
  let beforeDeletion: readonly ProtectionSchedule[] | null = null;

  function changeList(listId: string, change: Partial<ProtectionList>) {
    save({ lists: settings().lists.map((list) => (list.id === listId ? { ...list, ...change } : list)) });
  }

  // Shared by adding and updating. On an update, the schedules passed to canSaveProtectionSchedule
  // still hold the old entry with the same id.
  function isAcceptable(schedule: NewProtectionSchedule | ProtectionSchedule): boolean {
    return (
      getProtectionScheduleDuration(schedule.startMinute, schedule.endMinute) >=
        MIN_PROTECTION_SCHEDULE_MINUTES &&
      schedule.weekdays.length > 0 &&
      canSaveProtectionSchedule(settings().schedules, schedule, platform) &&
      findList(settings(), schedule.listId) !== undefined
    );
  }

  return {
    acceptAndroidDisclosure(): void {
      if (!settings().androidDisclosureAccepted) save({ androidDisclosureAccepted: true });
    },
    setDiscoveryDismissed(): void {
      if (!settings().discoveryDismissed) save({ discoveryDismissed: true });
    },
    setEnabledForFocusSessions(on: boolean): void {
      // Switching on is open even under the lock, since it only adds protection. Switching off is
      // dropped while locked.
      if (on || !isLocked()) save({ enabledForFocusSessions: on });
    },
    setBlockDuringBreaks(on: boolean): void {
      if (on || !isLocked()) save({ blockDuringBreaks: on });
    },
    setCommitmentModeEnabled(on: boolean): void {
      if (!on && isLocked()) return;
      if (on) cell.change({ isCommitmentDiscoveryVisible: false });
      // Switching on also marks the discovery as dismissed, while switching off leaves that mark
      // as it was: true stays true and false stays false.
      save({ commitmentModeEnabled: on, discoveryDismissed: on || settings().discoveryDismissed });
    },

    // Answers the new id, or null for an empty title, a full set of lists or a refused save. Under
    // the lock a list can still be added, but it does not become the active one.
    addList(given: string): string | null {
      const { lists, activeListId } = settings();
      const title = normalizeListTitle(given);
      if (!title || lists.length >= MAX_PROTECTION_LISTS) return null;
      const id = createId("list");
      // An empty list in the place of the committed one would open every app.
      const change = {
        lists: [...lists, createList(id, title)],
        activeListId: isLocked() ? activeListId : id,
      };
      return save(change) ? id : null;
    },
    updateListTitle(listId: string, given: string): void {
      const title = normalizeListTitle(given);
      if (title && listId !== BASIC_PROTECTION_LIST_ID) changeList(listId, { title });
    },
    setAndroidPackages(listId: string, packages: readonly string[]): void {
      if (isLocked()) return;
      // The count is taken after normalizing, so that it agrees with the packages that are stored.
      const androidPackages = normalizePackages(packages);
      changeList(listId, { androidPackages, selectionCount: androidPackages.length });
    },
    setActiveList(listId: string): void {
      if (!isLocked() && findList(settings(), listId)) save({ activeListId: listId });
    },
    deleteList(listId: string): void {
      // The basic list has to stay, because it takes over when the active list is deleted.
      if (listId === BASIC_PROTECTION_LIST_ID || isLocked()) return;
      const { lists, schedules, activeListId } = settings();
      // One save carries all three parts, so no state in between has a schedule or activeListId
      // that points to the removed list.
      const isDeleted = save({
        lists: lists.filter(({ id }) => id !== listId),
        schedules: schedules.filter((schedule) => schedule.listId !== listId),
        activeListId: activeListId === listId ? BASIC_PROTECTION_LIST_ID : activeListId,
      });
      if (isDeleted) forgetList(listId);
    },

    addSchedule(schedule: NewProtectionSchedule): string | null {
      const { schedules } = settings();
      if (schedules.length >= MAX_PROTECTION_SCHEDULES || !isAcceptable(schedule)) return null;
      const id = createId("schedule");
      return save({ schedules: [...schedules, { ...schedule, id }] }) ? id : null;
    },
    updateSchedule(schedule: ProtectionSchedule): boolean {
      const { schedules } = settings();
      // An unknown id is turned away, so an update can never add a schedule.
      if (!schedules.some(({ id }) => id === schedule.id) || !isAcceptable(schedule)) return false;
      return save({ schedules: schedules.map((other) => (other.id === schedule.id ? schedule : other)) });
    },
    deleteSchedule(scheduleId: string): void {
      // Each deletion overwrites the snapshot. After deleting A and then B, it still holds B but
      // no longer A.
      beforeDeletion = settings().schedules;
      save({ schedules: beforeDeletion.filter(({ id }) => id !== scheduleId) });
    },
    restoreDeletedSchedule(scheduleId: string): boolean {
      const schedules =
        beforeDeletion && restoreDeletedProtectionSchedule(settings().schedules, beforeDeletion, scheduleId);
      // Without a snapshot, schedules is null and the answer is false. The same goes when a
      // schedule's list has been deleted meanwhile, as the restored entry would point to nothing.
      if (!schedules?.every(({ listId }) => findList(settings(), listId))) return false;
      beforeDeletion = null;
      return save({ schedules });
    },
  };
}

/**
 * The time in base 36 is followed by up to six random characters, which keep apart ids made in the
 * same millisecond. The slice cuts off the leading "0."; a random value of 0.5 reads "0.i" and
 * leaves just "i".
 */
function createId(kind: string): string {
  return `${kind}_${Date.now().toString(36)}_${Math.random().toString(36).slice(2, 8)}`;
}
