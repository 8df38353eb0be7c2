/*
 * Turns the protection store and a ticking clock into what the home control shows. A shared rule
 * gives the state, and the look is chosen after it, because a pause, a broken session or unread
 * settings change the words and icon but leave the state as it is. Loading and hidden end early
 * and carry no look.
 */
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { hasApps } from "@/protection/model/protectionSettings";
import { getRunningSchedules } from "@/protection/model/protectionTime";
import { isAuthorized } from "@/protection/store/nativeProtection";
import { type FocusProtectionHomeControlState, getFocusProtectionHomeControlState } from "./homeControlState";
import { useProtectionClock } from "./useProtectionClock";

const { homeControl: texts, status, temporaryAllowance } = appStrings.focusProtection;

const look = (icon: string, label: string, accessibilityLabel: string) => ({
  icon,
  label,
  accessibilityLabel,
});

/**
 * The entries scheduled, unread, paused and broken are no control states; they stand in for one
 * when the look is picked.
 */
const LOOKS = {
  active: look("shield-check", texts.active, texts.activeAccessibility),
  scheduled: look("shield-check", texts.active, texts.scheduledActiveAccessibility),
  disabled: look("shield-off-outline", texts.disabled, texts.disabledAccessibility),
  permission: look("shield-alert-outline", texts.permission, texts.permissionAccessibility),
  ready: look("shield-check-outline", texts.ready, texts.readyAccessibility),
  setup: look("shield-outline", texts.setup, texts.setupAccessibility),
  unread: look("shield-alert-outline", texts.unread, texts.unreadAccessibility),
  paused: look("shield-off-outline", texts.temporaryPause, temporaryAllowance.title),
  broken: look("shield-alert-outline", status.needsRepair, status.needsRepair),
};

/**
 * Check shown before reading the words or flags, as the first branch has none.
 */
export type FocusProtectionHomeControl =
  | { shown: false; state: "loading" | "hidden" }
  | (ReturnType<typeof look> & {
      shown: true;
      state: FocusProtectionHomeControlState;
      isOn: boolean;
      isTemporarilyPaused: boolean;
      needsAttention: boolean;
    });

/** How protection stands, for the tile and the dial. */
export function useFocusProtectionHomeControl(): FocusProtectionHomeControl {
  const protection = useFocusProtection();
  const { effectiveConfiguration: configuration, nativeStatus, isSessionProtectionActive } = protection;
  const { hasNativeProtectionError: hasError, isProtectionTemporarilyPaused: isPaused } = protection;
  const now = useProtectionClock(protection);
  // With a native error no schedule counts as running, so an active state then comes from a
  // session alone and takes the broken look.
  const isScheduled =
    !hasError && isAuthorized(nativeStatus) && getRunningSchedules(configuration, now).length > 0;
  // An error is passed on as a denied authorization, which turns a would-be ready into permission.
  // The flag needsAttention reads the real status instead.
  const state = getFocusProtectionHomeControlState({
    authorizationStatus: hasError ? "denied" : nativeStatus.authorizationStatus,
    enabledForFocusSessions: configuration.enabledForFocusSessions,
    hasConfiguredSessionList: hasApps(configuration, configuration.activeListId),
    hasUsableSchedules: configuration.schedules.some(({ listId }) => hasApps(configuration, listId)),
    isProtectionActive: isSessionProtectionActive || isScheduled,
    isReady: protection.isReady,
    platformAvailable: nativeStatus.platformAvailable,
  });
  if (state === "loading" || state === "hidden") return { shown: false, state };

  // A session whose service is down blocks nothing, and must not look as if it did.
  const isBroken = state === "active" && hasError;
  // A missing list proves nothing while the settings are unread, so this look replaces the call to
  // set up.
  const isUnread = state === "setup" && !protection.areSettingsRead;
  // Differs from active only in the spoken text.
  const usual = state === "active" && !isSessionProtectionActive ? "scheduled" : state;
  // A pause wins over the other looks: an active session that is paused keeps the state active,
  // shows the paused words and has isOn false.
  return {
    ...LOOKS[isPaused ? "paused" : isBroken ? "broken" : isUnread ? "unread" : usual],
    shown: true,
    state,
    isOn: !isPaused && !isBroken && (state === "active" || state === "ready"),
    isTemporarilyPaused: isPaused,
    needsAttention:
      isBroken || isUnread || (state === "permission" && nativeStatus.authorizationStatus === "denied"),
  };
}
