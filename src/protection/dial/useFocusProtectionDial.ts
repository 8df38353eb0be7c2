/*
 * Merges the timer's phase and status, the protection settings and a stored invitation record into
 * one object for the dial: how it looks, what state it is in and what a tap does. The state is
 * settled first and the action is derived from it; the tap handler and the returned flags then
 * read both. The invitation record is loaded after mounting, and `ready` stays false while it is
 * null. A counted focus cycle, a tap on the invitation and a shown glow each change that record
 * through the same store.
 */
import { useEffect, useState } from "react";
import { confirmationFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { SessionProtectionIndicator } from "@/protection/control/sessionIndicator";
import { useFocusProtectionHomeControl } from "@/protection/control/useFocusProtectionHomeControl";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { describeProtection } from "@/protection/model/describeProtection";
import { findList, hasApps } from "@/protection/model/protectionSettings";
import { getRunningSchedules } from "@/protection/model/protectionTime";
import { isAuthorized } from "@/protection/store/nativeProtection";
import type { FocusProtection } from "@/protection/store/protectionStore";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";
import {
  acceptDialInvitation,
  isDialInvitationCalm,
  markDialInvitationGlowed,
  noteDialInvitationCycle,
  shouldGlowDialInvitation,
} from "./dialInvitation";
import { createDialInvitationStore } from "./dialInvitationStore";
import { getDialLook } from "./dialLook";
import { getDialProtectionAction, getDialProtectionState } from "./dialState";

const texts = appStrings.focusProtection.dial;

interface Input {
  cycleKey: number | null;
  hasFinishedFocus?: boolean;
  indicator: SessionProtectionIndicator;
  phase: TimerPhase;
  status: TimerStatus;
}

/** What the timer's dial says of protection, and where a tap on it leads. */
export function useFocusProtectionDial(input: Input) {
  const { cycleKey, hasFinishedFocus = false, indicator, phase, status } = input;
  const protection = useFocusProtection();
  const { effectiveConfiguration: configuration } = protection;
  const { activeListId } = configuration;
  const control = useFocusProtectionHomeControl();
  const told = getDialProtectionState({
    controlState: control.state,
    indicator,
    isTemporarilyPaused: control.shown && control.isTemporarilyPaused,
    phase,
    timerStatus: status,
  });
  // While a committed cycle waits for its next round, there is no indicator to tell of a failure.
  const hasFailed = told === "working" && protection.hasNativeProtectionError;
  // Whoever chose their apps long ago is not invited to do so because they can't be read.
  const isUnread = told === "invite" && !protection.areSettingsRead;
  // Either case replaces the told state, and everything below reads the replaced one. An "invite"
  // whose settings are not read becomes "failed", so it is not calm and a tap on it does not
  // accept the invitation.
  const state = hasFailed || isUnread ? "failed" : told;
  const action = getDialProtectionAction({
    hasConfiguredSessionList: hasApps(configuration, activeListId),
    state,
  });

  // The lazy initializer keeps one store for as long as the hook is mounted; a new one on each
  // render would rerun both effects below.
  const [invitation] = useState(createDialInvitationStore);
  const record = useSignal(invitation.record);
  useEffect(() => void invitation.load(), [invitation]);
  const isFocusRunning = phase === "focus" && status === "running";
  const isCounted = record !== null && isFocusRunning && control.shown;
  // A change of state within a running cycle runs this again with the same cycleKey, so one cycle
  // can be noted more than once.
  useEffect(() => {
    if (isCounted) invitation.change((current) => noteDialInvitationCycle(current, { cycleKey, state }));
  }, [cycleKey, invitation, isCounted, state]);

  const [detailsOpenedAt, setDetailsOpenedAt] = useState<number | null>(null);
  // Details belong to "working" alone. Setting state while rendering makes React render again at
  // once, so they are not drawn for another state; the null check ends the repetition.
  if (detailsOpenedAt !== null && state !== "working") setDetailsOpenedAt(null);

  function onPress() {
    if (action === "none") return;
    if (action === "turnOn") confirmationFeedback();
    else selectionFeedback();
    // Accepting the invitation also switches protection on for focus sessions, unless it is on
    // already. This happens before any page opens, whichever action the tap has.
    if (state === "invite") {
      invitation.change(acceptDialInvitation);
      if (!configuration.enabledForFocusSessions) protection.setEnabledForFocusSessions(true);
    }
    // The moment of the tap is kept, not just a flag, because the details are worded for that
    // time. An action without a branch of its own, such as "turnOn", falls through to the last
    // one: it opens the permission page if authorization is lacking, and otherwise opens nothing.
    if (action === "details") setDetailsOpenedAt(Date.now());
    else if (action === "editList")
      openPage({ pathname: "/focus-protection-apps", params: { listId: activeListId } });
    else if (action === "setUp") openPage({ pathname: "/focus-protection", params: { intent: "setup" } });
    else if (action === "openSettings") openPage("/focus-protection");
    else if (action === "permission" || !isAuthorized(protection.nativeStatus))
      openPage({ pathname: "/focus-protection", params: { intent: "permission" } });
  }

  function onCloseDetails() {
    selectionFeedback();
    setDetailsOpenedAt(null);
  }

  return {
    ...getDialLook(state, {
      list: findList(configuration, activeListId),
      isFocusRunning,
      isStrict: configuration.commitmentModeEnabled,
      isLocked: protection.isCommitmentLocked,
    }),
    state,
    action,
    shown: state !== "hidden",
    ready: state !== "loading" && record !== null,
    calm: state === "invite" && record !== null && isDialInvitationCalm(record),
    glowDue: record !== null && shouldGlowDialInvitation(record, { hasFinishedFocus, state }),
    details: detailsOpenedAt === null ? null : describeDetails(protection, detailsOpenedAt),
    onPress,
    onCloseDetails,
    // Opening a page does not clear detailsOpenedAt by itself, so the details are closed first;
    // the haptic comes from onCloseDetails.
    onOpenSettings() {
      onCloseDetails();
      openPage("/focus-protection");
    },
    onGlowShown: () => invitation.change(markDialInvitationGlowed),
  };
}

export type FocusProtectionDial = ReturnType<typeof useFocusProtectionDial>;

/**
 * `now` is when the details were opened, so later renders pick the running schedule for that same
 * moment.
 */
function describeDetails(protection: FocusProtection, now: number) {
  const { effectiveConfiguration: configuration, isSessionProtectionActive, isCommitmentLocked } = protection;
  // An active session goes before schedules: the empty array leaves `schedule` undefined, and the
  // count below then comes from the active list instead of a schedule's.
  const [schedule] = isSessionProtectionActive ? [] : getRunningSchedules(configuration, now);
  const count = findList(configuration, schedule?.listId ?? configuration.activeListId)?.selectionCount;
  const lines = [
    describeProtection(protection, schedule),
    count && texts.detailsApps(count),
    !isCommitmentLocked && texts.detailsStopHint,
  ];
  // Filtering drops what does not apply: a count of 0 or undefined, and the stop hint while
  // locked. With 3 apps under a lock, the description and the apps line remain.
  return { title: texts.detailsTitle, description: lines.filter(Boolean).join("\n") };
}
