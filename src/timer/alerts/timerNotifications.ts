/*
 * Carries the timer engine's alert calls out to the completion schedule, the live update and the
 * status notification. A call that shows something takes a token from beginRequest, checks
 * permission and then queues its change, which is dropped if a newer request has arrived by its
 * turn. announce and suggestBreak return their request so that showStatus can go on under the same
 * token. Clearing takes a token as well, which outdates whatever is still waiting. Token, queue
 * and on/off switch live in the closure and are shared by the methods.
 */
import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { captureError } from "@/core/errors/captureError";
import { notifications } from "@/platform/notifications";
import type { TimerAlerts } from "@/timer/engine/timerAlerts";
import { createCompletionSchedule } from "./completionSchedule";
import { getAndroidExactAlarmAccessAsync, stopAndroidTimerSystemAlarmPlaybackAsync } from "./exactAlarms";
import { createStatusNotification } from "./liveStatus";
import { createLiveUpdate } from "./liveUpdate";
import { STATUS_CHANNEL_ID } from "./notificationChannels";
import { TIMER_NOTIFICATION_SCOPE } from "./notificationData";
import type { TimerNotificationContext } from "./notificationTypes";
import { createTimerNotificationAccess } from "./timerNotificationAccess";

type Context = TimerNotificationContext;

/** A request to show something else than before, and whether the device lets it through. */
interface AlertRequest {
  isPermitted: boolean;
  /** False once a newer request has taken its place. */
  isLatest: () => boolean;
}

/** Everything of the timer that reaches the user outside the app. Nothing here rejects. */
export function createTimerNotifications() {
  const access = createTimerNotificationAccess();
  const schedule = createCompletionSchedule();
  const liveUpdate = createLiveUpdate();
  const enqueue = createQueue();
  let isEnabled = false;
  const beginRequest = createLatest();

  /** One change at a time, in the order asked for. The timer goes on without its alerts. */
  async function inTurn(change: () => Promise<unknown>): Promise<void> {
    try {
      await enqueue(change);
    } catch (error) {
      captureError(error, {
        operation: "vererazu.timer.notifications",
        safeMessage: "The timer's notifications could not be changed",
      });
    }
  }

  // The switch is read first, so while it is off the device is not asked.
  const isPermitted = async () => isEnabled && (await access.isPermitted());

  async function announce(endsAt: number, context: Context): Promise<AlertRequest> {
    const isLatest = beginRequest();
    // Started at once, ahead of the permission answer and outside the queue. It is awaited at the
    // end, so showStatus makes its own call to show after this one has finished.
    const showing = liveUpdate.show(endsAt, context);
    const request = { isLatest, isPermitted: await isPermitted() };
    if (request.isPermitted) {
      await inTurn(async () => {
        // Asked when the turn comes, not when the change is queued: if a second call arrives
        // before that, the first leaves the schedule to it.
        if (isLatest()) await schedule.replace(endsAt, context);
      });
    }
    await showing;
    return request;
  }

  async function suggestBreak(at: number, breakMinutes: number): Promise<AlertRequest> {
    const isLatest = beginRequest();
    const request = { isLatest, isPermitted: await isPermitted() };
    if (request.isPermitted) {
      await inTurn(async () => {
        if (isLatest()) await schedule.suggestBreak(at, breakMinutes);
      });
    }
    return request;
  }

  async function showStatus(endsAt: number | null, context: Context, request: AlertRequest): Promise<void> {
    if (!context.liveStatusEnabled || !request.isPermitted) return;
    await inTurn(async () => {
      // Checked before and after the live update, because the await gives a newer request time to
      // come in. The status notification is the fallback for when show reports no live update.
      if (!request.isLatest()) return;
      const hasLiveUpdate = await liveUpdate.show(endsAt, context);
      if (hasLiveUpdate || !request.isLatest()) return;
      const { id, content } = createStatusNotification(endsAt, context);
      await notifications.schedule(id, content, { kind: "now", channelId: STATUS_CHANNEL_ID });
    });
  }

  async function showStandingTimer(context: Context): Promise<void> {
    const isLatest = beginRequest();
    await showStatus(null, context, { isLatest, isPermitted: await isPermitted() });
  }

  async function clearRequests(): Promise<void> {
    // A request still waiting for its permission answer would queue its change behind this one and
    // bring the alerts back. The new token makes it drop out.
    beginRequest();
    await inTurn(() =>
      Promise.allSettled([
        schedule.cancelAll(),
        stopAndroidTimerSystemAlarmPlaybackAsync(),
        dismissShown(),
        liveUpdate.stop(),
      ]),
    );
  }

  const alerts: TimerAlerts = {
    async beginTimerNotificationsAsync(endsAt, context) {
      await announce(endsAt, context);
    },
    async restoreTimerNotificationsAsync(endsAt, context) {
      // An end that has already passed takes no token, so the request before it stays the latest.
      if (endsAt > Date.now()) await announce(endsAt, context);
    },
    async showRunningTimerNotificationAsync(endsAt, _remainingSeconds, context) {
      // The inner announce finishes first, and the status then depends on the request it returns.
      if (endsAt > Date.now()) await showStatus(endsAt, context, await announce(endsAt, context));
    },
    async beginOpenTimerNotificationsAsync(suggestAt, breakMinutes) {
      await suggestBreak(suggestAt, breakMinutes);
    },
    async restoreOpenTimerNotificationsAsync(suggestAt, breakMinutes) {
      await suggestBreak(suggestAt, breakMinutes);
    },
    async showRunningOpenTimerNotificationAsync(_elapsedSeconds, suggestAt, breakMinutes, context) {
      await showStatus(null, context, await suggestBreak(suggestAt, breakMinutes));
    },
    showReadyFocusNotificationAsync: showStandingTimer,
    showPausedTimerNotificationAsync: showStandingTimer,

    /** Back in front nothing needs to be shown; a live update that was just renewed stays. */
    async dismissRunningTimerNotificationAsync() {
      const isLatest = beginRequest();
      // isLatest is asked inside the queue because announce starts its live update outside it:
      // stopping without the check could end the one a newer request has just shown. Planned
      // completions are left in place here, unlike in clearRequests.
      await inTurn(() =>
        Promise.allSettled([
          schedule.cancelBreakReminder(),
          dismissShown(),
          isLatest() ? liveUpdate.stop() : null,
        ]),
      );
    },
    clearTimerNotificationRequestsAsync: clearRequests,
    // The second stop does not wait for the queue, so the live update can end while earlier
    // changes are still being worked off.
    clearTimerNotificationsAsync: () => Promise.all([clearRequests(), liveUpdate.stop()]),
    // Takes no token, so a request that is under way remains valid.
    cancelLeftoverTimerAlertsAsync: () => inTurn(schedule.cancelCompletions),
    endRunningTimerLiveStatusAsync: liveUpdate.stop,

    // A timer that stands still shows outside the app only while the app is away.
    syncPausedTimerLiveStatusAsync: async () => undefined,
    syncReadyFocusLiveStatusAsync: async () => undefined,
  };

  return {
    alerts,
    setTimerNotificationsEnabled(on: boolean): void {
      isEnabled = on;
      // Requests check the switch before they queue, not again at their turn. Clearing outdates
      // those that passed the check while it was still on.
      if (!on) void clearRequests();
    },
    setTimerFocusAlertsEnabled(on: boolean): void {
      schedule.setAlarmsAllowed(on);
      if (!on) void stopAndroidTimerSystemAlarmPlaybackAsync();
    },
    /** Whatever the switch says, and without asking. */
    getTimerNotificationPermissionAsync: access.isPermitted,
    canAskTimerNotificationPermissionAsync: access.canAsk,
    requestTimerNotificationPermissionAsync: access.request,
    synchronizeTimerFocusAlertsAsync: async () =>
      schedule.mayUseAlarms() && (await getAndroidExactAlarmAccessAsync()),
  };
}

async function dismissShown(): Promise<void> {
  // If the list cannot be read it counts as empty, and nothing is dismissed.
  const shown = await notifications.shown().catch(() => []);
  const own = shown.filter(
    ({ id, content }) => id.startsWith("focus-timer-") || content.data.scope === TIMER_NOTIFICATION_SCOPE,
  );
  await Promise.allSettled(own.map(({ id }) => notifications.dismiss(id)));
}

/**
 * One instance for the whole app: a second one would have its own queue and tokens and could not
 * outdate the requests of this one.
 */
export const timerNotifications = createTimerNotifications();
