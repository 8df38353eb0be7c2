import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { clamp } from "@/core/clamp";
import {
  type ProtectionTimerSnapshot,
  resolveProtectionSessionState,
} from "@/protection/model/protectionSession";
import { protectsFocus } from "@/protection/model/protectionSettings";
import { isAuthorized, type NativeProtection } from "./nativeProtection";
import type { NativeFocusProtectionStatus } from "./protectionModule";
import type { HeldProtection, ProtectionCell } from "./protectionState";

/** The module is asked a little after an end, when it has seen it too. */
const AFTER_END_MS = 250;
const LONGEST_DELAY_MS = 2 ** 31 - 1;

const NO_SESSION = { isSessionProtectionActive: false, sessionProtectionSnapshot: null };

/** Keeps the module in step with the settings and the timer, and the state with what the module reports. */
export function createModuleSync(cell: ProtectionCell, native: NativeProtection) {
  const inTurn = createQueue();
  const beginRead = createLatest();
  let lastSnapshot: ProtectionTimerSnapshot | null = null;
  let committedEnd: number | null = null;
  let lastSessionEnd: number | null = null;
  let sessionCallsAsked = 0;
  let sessionCallsAnswered = 0;
  let hasModuleAnswered = false;
  let nextRead: ReturnType<typeof setTimeout> | undefined;
  let isFollowing = false;

  async function sendConfiguration(): Promise<boolean> {
    const { areSettingsRead, effectiveConfiguration } = cell.get();
    if (!areSettingsRead) return false;
    const isStored = await inTurn(() => native.syncConfiguration(effectiveConfiguration));
    cell.change({ hasConfigurationFailed: !isStored });
    return isStored;
  }

  async function syncTimerProtection(snapshot: ProtectionTimerSnapshot): Promise<void> {
    const { isReady, areSettingsRead, effectiveConfiguration: configuration, nativeStatus } = cell.get();
    if (!isReady) return;
    lastSnapshot = snapshot;
    // A module that has not answered yet may hold this cycle's commitment, and the call would end it.
    if (!areSettingsRead || (!hasModuleAnswered && snapshot.cycleInProgress)) return;

    const isFocus = snapshot.phase === "focus";
    const { active, commitmentEndsAt, commitmentLocked, nativeEndsAt, requestedActive } =
      resolveProtectionSessionState({
        canProtect: protectsFocus(configuration) && isAuthorized(nativeStatus),
        commitmentEndsAt: committedEnd,
        commitmentModeEnabled:
          configuration.commitmentModeEnabled && (isFocus || configuration.blockDuringBreaks),
        lastSessionEndsAt: lastSessionEnd,
        now: Date.now(),
        snapshot,
      });
    // At once: the next snapshot may come before the module's answer.
    committedEnd = commitmentEndsAt;
    lastSessionEnd = nativeEndsAt;
    if (isFocus && snapshot.status === "running") cell.change({ isCommitmentDiscoveryVisible: false });

    const listId = configuration.activeListId;
    sessionCallsAsked += 1;
    const isApplied = await inTurn(() =>
      native.setSession({ active, commitmentMode: commitmentLocked, endsAt: nativeEndsAt, listId }),
    );
    sessionCallsAnswered += 1;

    const now = cell.get();
    if (!isApplied) {
      if (active || now.nativeStatus.platformAvailable) cell.change({ hasSessionFailed: true });
      return;
    }
    cell.change({
      hasSessionFailed: false,
      hasSessionProtectionStopped: false,
      // Without the permission the module keeps a commitment, but blocks nothing.
      ...(active && isAuthorized(now.nativeStatus)
        ? {
            isSessionProtectionActive: true,
            sessionProtectionSnapshot: requestedActive ? snapshot : now.sessionProtectionSnapshot,
          }
        : NO_SESSION),
    });
    planNextRead();
  }

  async function resendSession(): Promise<void> {
    if (lastSnapshot) await syncTimerProtection(lastSnapshot);
  }

  /** What the module tells of its session overrides what the app believes. */
  function takeSession(status: NativeFocusProtectionStatus): Partial<HeldProtection> {
    if (typeof status.sessionActive !== "boolean") return {};
    const endsAt = status.sessionActive ? (status.sessionEndsAt ?? null) : null;
    // The ends of a call that is under way are newer.
    if (sessionCallsAsked === sessionCallsAnswered) {
      lastSessionEnd = endsAt;
      committedEnd = status.sessionCommitmentMode ? endsAt : null;
    }
    const { isSessionProtectionActive, hasSessionProtectionStopped, sessionProtectionSnapshot } = cell.get();
    if (!status.sessionActive)
      return {
        ...NO_SESSION,
        hasSessionProtectionStopped: isSessionProtectionActive || hasSessionProtectionStopped,
      };
    const restored = { cycleInProgress: true, endsAt, phase: "focus", status: "running" } as const;
    return {
      isSessionProtectionActive: true,
      sessionProtectionSnapshot: sessionProtectionSnapshot ?? restored,
    };
  }

  async function refreshNativeStatus(): Promise<NativeFocusProtectionStatus> {
    const isLatest = beginRead();
    const answeredBefore = sessionCallsAnswered;
    const status = await native.getConfirmedStatus();
    if (!isLatest()) return cell.get().nativeStatus;
    // It may tell of the time before that call.
    if (sessionCallsAnswered !== answeredBefore) return refreshNativeStatus();

    const before = cell.get().nativeStatus;
    // A round may have been lent the end of an earlier phase, as one that counts up is, and goes on past it.
    const hasOutlastedItsEnd =
      status.sessionActive === false &&
      lastSessionEnd !== null &&
      lastSessionEnd <= Date.now() &&
      lastSnapshot !== null &&
      (lastSnapshot.endsAt ?? Infinity) > Date.now() &&
      lastSnapshot.status !== "paused";
    hasModuleAnswered ||= status.platformAvailable;
    cell.change({ nativeStatus: status, ...(isAuthorized(status) ? takeSession(status) : NO_SESSION) });
    planNextRead();
    if (isAuthorized(status)) void sendConfiguration();
    // Not after every read: the call makes the module send its event. And a failed read withdraws nothing.
    const hasNewAuthorization =
      status.platformAvailable && status.authorizationStatus !== before.authorizationStatus;
    if (hasNewAuthorization || (hasOutlastedItsEnd && isAuthorized(status))) void resendSession();
    return status;
  }

  /** Nothing tells the app that an allowance or a commitment has run out. */
  function planNextRead() {
    clearTimeout(nextRead);
    const { nativeStatus, isCommitmentLocked } = cell.get();
    const ends = [nativeStatus.temporaryAllowanceEndsAt, isCommitmentLocked ? committedEnd : null];
    const waits = ends.map((end) => (end ?? 0) + AFTER_END_MS - Date.now()).filter((wait) => wait > 0);
    if (!isFollowing || waits.length === 0) return;
    nextRead = setTimeout(refreshNativeStatus, clamp(Math.min(...waits), 0, LONGEST_DELAY_MS));
  }

  async function endTemporaryAllowance(): Promise<boolean> {
    const isEnded = await inTurn(native.endTemporaryAllowance);
    cell.change({ hasAllowanceFailed: !isEnded });
    if (isEnded) await refreshNativeStatus();
    return isEnded;
  }

  return {
    sendConfiguration,
    resendSession,
    forgetList: (listId: string) => void inTurn(() => native.deleteSelection(listId)),
    /** The read of the start, which brings back a session that outlived the app. */
    async readFirstStatus(): Promise<void> {
      const isLatest = beginRead();
      const status = await native.getConfirmedStatus();
      hasModuleAnswered ||= status.platformAvailable;
      const session = status.sessionActive === true ? takeSession(status) : {};
      cell.change({ ...(isAuthorized(status) && session), ...(isLatest() && { nativeStatus: status }) });
    },
    follow(): () => void {
      isFollowing = true;
      const subscription = native.subscribe(() => void refreshNativeStatus());
      return () => {
        isFollowing = false;
        subscription?.remove();
        clearTimeout(nextRead);
      };
    },
    planNextRead,
    operations: {
      syncTimerProtection,
      refreshNativeStatus,
      endTemporaryAllowance,
      async retryNativeProtection(): Promise<void> {
        if (cell.get().hasAllowanceFailed && !(await endTemporaryAllowance())) return;
        if (!(await sendConfiguration())) return;
        await resendSession();
        await refreshNativeStatus();
      },
      async requestAuthorization(): Promise<NativeFocusProtectionStatus> {
        await native.requestAuthorization();
        return refreshNativeStatus();
      },
      /** When they open, the return to the app reads the status. */
      async openAuthorizationSettings(): Promise<boolean> {
        const hasOpened = await native.openSettings();
        if (!hasOpened) await refreshNativeStatus();
        return hasOpened;
      },
    },
  };
}
