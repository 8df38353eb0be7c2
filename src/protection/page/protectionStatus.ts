/*
 * Turns the protection state and a point in time into what the page shows: a title, a description
 * and the flags that other components branch on. The flags are worked out first, and the words are
 * then chosen from them in order of urgency. Time comes in as an argument, so the result is only
 * as fresh as the caller's now and must be computed again when an allowance or a schedule may have
 * ended.
 */
import { appStrings } from "@/core/texts/appStrings";
import { describeProtection, getSessionEnd } from "@/protection/model/describeProtection";
import { hasApps } from "@/protection/model/protectionSettings";
import { getRunningSchedules, type RunningSchedule } from "@/protection/model/protectionTime";
import { isAuthorized } from "@/protection/store/nativeProtection";
import type { NativeFocusProtectionStatus } from "@/protection/store/protectionModule";
import type { ProtectionState } from "@/protection/store/protectionState";

const { status, statusDescription, setup, errors, temporaryAllowance } = appStrings.focusProtection;

/** What the page says of the state at that time. */
export function getProtectionStatus(protection: ProtectionState, now: number) {
  const { effectiveConfiguration: configuration, nativeStatus, hasNativeProtectionError } = protection;
  const hasPermission = isAuthorized(nativeStatus);
  const hasChosenApps = hasApps(configuration, configuration.activeListId);
  // A missing end becomes 0 and so counts as past. An allowance that ends exactly at now is over
  // too.
  const allowance = nativeStatus.temporaryAllowanceEndsAt ?? 0;
  const allowanceEnd = allowance > now ? allowance : null;
  // Without the permission no schedule counts as running, whatever the settings say.
  const schedule = hasPermission ? endingLast(getRunningSchedules(configuration, now)) : undefined;
  // An allowance or a native error suspends protection even during a session or a schedule.
  const isProtecting =
    allowanceEnd === null &&
    !hasNativeProtectionError &&
    (protection.isSessionProtectionActive || schedule !== undefined);

  // The first match wins, so the order is the priority. A missing permission is named only once
  // apps are chosen; with neither, the answer is the request for apps further down. That request
  // comes after the active case, so running protection is reported even if the active list is
  // empty.
  function words(): [title: string, description: string] {
    if (!nativeStatus.platformAvailable) return [status.unavailable, statusDescription.unavailable];
    if (hasNativeProtectionError) return [status.needsRepair, getNativeErrorText(nativeStatus)];
    if (hasChosenApps && !hasPermission)
      return [status.needsPermission, statusDescription.needsPermissionAndroid];
    if (allowanceEnd !== null) return [temporaryAllowance.title, temporaryAllowance.description];
    if (isProtecting)
      return [
        status.active,
        describeProtection(protection, leads(schedule, protection) ? schedule : undefined),
      ];
    if (!hasChosenApps) return [status.needsApps, statusDescription.needsApps];
    return configuration.enabledForFocusSessions
      ? [status.ready, setup.completed]
      : [status.disabled, statusDescription.disabled];
  }

  const [title, description] = words();
  const isSetUp = hasPermission && hasChosenApps;
  return { title, description, hasPermission, hasChosenApps, isSetUp, isProtecting, allowanceEnd };
}

export type ProtectionStatus = ReturnType<typeof getProtectionStatus>;

export function getNativeErrorText({
  serviceConnected,
  enforcementError,
}: NativeFocusProtectionStatus): string {
  // Compared with false, so a status that doesn't tell about the service isn't reported as
  // disconnected.
  if (serviceConnected === false) return errors.serviceDisconnected;
  return enforcementError === true ? errors.blockScreenFailed : errors.nativeProtection;
}

function endingLast(schedules: readonly RunningSchedule[]): RunningSchedule | undefined {
  // With no schedules the maximum is -Infinity, which matches nothing, so the answer is undefined.
  // When several end together, the first of them is taken.
  const end = Math.max(...schedules.map(({ endsAt }) => endsAt));
  return schedules.find(({ endsAt }) => endsAt === end);
}

/** Beside a session, a schedule is named when it lasts longer and no commitment holds. */
function leads(schedule: RunningSchedule | undefined, protection: ProtectionState): boolean {
  if (!protection.isSessionProtectionActive) return true;
  // A session without a known end counts as endless, so no schedule outlasts it. With a session
  // until 11:00 and a schedule until 12:00, the schedule is named, unless a commitment holds.
  const sessionEnd = getSessionEnd(protection.sessionProtectionSnapshot) ?? Infinity;
  return !protection.isCommitmentLocked && schedule !== undefined && schedule.endsAt > sessionEnd;
}
