/*
 * Holds the questions asked over the home screen: stopping, extending, taking an open break,
 * setting up or repairing alerts, and a missed end, together with the offer of a reminder. Each
 * question is a signal in a controller from useHome; a component shows its dialog while the signal
 * is set and hands the answer back to the same controller. The dialogs stay rendered and are
 * switched by their visible property, so they need harmless values while nothing is asked.
 * Questions that depend on the timer are withdrawn when its state no longer fits them.
 */
import { useEffect, useState } from "react";
import { AppPortal } from "@/core/kit/AppPortal";
import { GlassDialog } from "@/core/kit/GlassDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { FocusReminderSetupDialog } from "@/core/preferences/FocusReminderSetupDialog";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { FocusExtensionDialog } from "@/home/notices/FocusExtensionDialog";
import { FocusReminderDiscoveryCard } from "@/home/notices/FocusReminderDiscoveryCard";
import { OpenBreakSheet } from "@/home/notices/OpenBreakSheet";
import { TimerAlertSetupDialog } from "@/home/notices/TimerAlertSetupDialog";
import { canExtendFocus } from "@/home/session/canExtendFocus";
import type { AlertQuestion } from "@/home/session/focusStart";
import { useHome } from "@/home/session/useHome";
import { StopSessionDialog } from "@/home/timer/StopSessionDialog";
import { useActiveIntentionSession } from "@/intentions/IntentionsProvider";
import { areCompletionAlarmsSupported } from "@/timer/alerts/exactAlarms";
import { COMPLETED_FOCUS_EXTENSION_MINUTES } from "@/timer/engine/focusExtension";
import { getOpenBreakChoices } from "@/timer/engine/openTimer";

/** Each dialog follows its own part of the session, so that an open one never redraws the others. */

export function StopQuestion() {
  // The question whether to end the session, with the progress that the dialog describes.
  const { control, timer, isOpenTimer } = useHome();
  const isAsked = useSignal(control.state, (state) => state.isStopAsked);
  // While nothing is asked the selector gives a constant 0, so the growing duration of a running
  // session brings nothing new to the hidden dialog. A missing session counts as 0 as well.
  const savedSeconds = useActiveIntentionSession((session) =>
    isAsked ? (session?.actualDurationSeconds ?? 0) : 0,
  );
  // Saved time is rounded down to whole minutes: 119 seconds are told as 1. An open timer has no
  // planned number of rounds, so its total is set one past the current round; in round 3 it is 4.
  return (
    <StopSessionDialog
      onContinue={control.returnToTimer}
      onDismiss={control.dismissStop}
      onWithdraw={control.end}
      phase={timer.phase === "focus" ? "focus" : "break"}
      progress={{
        completedRounds: timer.completedRounds,
        currentRound: timer.currentRound,
        totalRounds: isOpenTimer ? timer.currentRound + 1 : timer.runtimeSettings.roundsBeforeLongBreak,
        isOpenTimer,
        savedFocusMinutes: Math.floor(savedSeconds / 60),
      }}
      visible={isAsked}
    />
  );
}

/**
 * The question by how much to extend a focus. It can be asked during the focus or after it, and
 * the mode follows the phase at the time of rendering.
 */
export function ExtensionQuestion() {
  const { control, timer } = useHome();
  const isAsked = useSignal(control.state, (state) => state.isExtensionAsked);
  // The timer can move on while the question is open. As soon as canExtendFocus refuses the
  // present state, the question is dismissed rather than left to be answered too late.
  useWithdrawal(isAsked && !canExtendFocus(timer), control.dismissExtensionQuestion);
  return (
    <FocusExtensionDialog
      minutes={COMPLETED_FOCUS_EXTENSION_MINUTES}
      mode={timer.phase === "focus" ? "running" : "completed"}
      onDismiss={control.dismissExtensionQuestion}
      onSelect={control.extend}
      visible={isAsked}
    />
  );
}

/**
 * The question how long the break of an open timer shall be. A request carries the suggested
 * length and the focused time; null means that nothing is asked.
 */
export function BreakQuestion() {
  const { control, timer, isOpenTimer } = useHome();
  const request = useSignal(control.state, (state) => state.openBreak);
  const settings = useAppPreferences((preferences) => preferences.vererazuSettings);
  const applySettings = useAppPreferences((preferences) => preferences.applyVererazuConfiguration);
  // After dismissal the request is null, so the hidden sheet falls back to 5 suggested minutes and
  // 0 focused seconds.
  const suggestedMinutes = request?.suggestedMinutes ?? 5;
  // A break can be taken only from a focus of an open timer that isn't idle. If any of this ends
  // while the sheet is up, the request is withdrawn.
  const canTakeBreak = isOpenTimer && timer.phase === "focus" && timer.status !== "idle";
  useWithdrawal(request !== null && !canTakeBreak, control.dismissBreak);
  return (
    <OpenBreakSheet
      choices={getOpenBreakChoices(suggestedMinutes)}
      focusedSeconds={request?.focusedSeconds ?? 0}
      onDismiss={control.dismissBreak}
      onStart={(minutes, autoStartFocusRounds) => {
        // The request is cleared before the start is tried, so the sheet closes whether or not the
        // break begins.
        control.dismissBreak();
        const hasStarted = timer.startOpenBreak(minutes, autoStartFocusRounds);
        // The choice becomes the preference only if the break has really started and the choice
        // differs from the stored one. The other settings are copied along, because the whole
        // configuration is handed over.
        if (hasStarted && settings.autoStartFocusRounds !== autoStartFocusRounds) {
          applySettings({ ...settings, autoStartFocusRounds });
        }
      }}
      returnsAutomatically={settings.autoStartFocusRounds}
      suggestedMinutes={suggestedMinutes}
      visible={request !== null}
    />
  );
}

/** The timer goes on behind a question, which must not come back in another phase. */
function useWithdrawal(isOutdated: boolean, withdraw: () => void) {
  // Withdrawing changes the state that the caller was rendered from, so it waits for an effect.
  // Once the question is gone isOutdated turns false and the effect rests. The withdraw function
  // should keep its identity, since a new one runs the effect again.
  useEffect(() => {
    if (isOutdated) withdraw();
  }, [isOutdated, withdraw]);
}

/**
 * One signal carries either a setup or a repair question, and its kind decides which of the two
 * dialogs is visible. At most one is.
 */
export function AlertQuestions() {
  const { starting } = useHome();
  const question = useSignal(starting.state, (state) => state.question);
  const isBusy = useSignal(starting.state, (state) => state.isBusy);
  // The dialogs keep their words while they fade.
  const [last, setLast] = useState<AlertQuestion | null>(question);
  // Only a real question is remembered, never null. Visibility goes by question and the words by
  // last, so closing hides the dialog without changing its text.
  if (question && question !== last) setLast(question);
  const { repair } = appStrings.vererazu.alertSetup;
  // For a setup question, or before the first one, the repair dialog takes the words for
  // notifications. It is hidden then, but its texts still have to exist.
  const repaired = last?.kind === "repair" ? last : null;
  const texts = repair[repaired?.reason ?? "notifications"];

  return (
    <>
      <TimerAlertSetupDialog
        isConfiguring={isBusy}
        offersAlarm={areCompletionAlarmsSupported()}
        onChoose={starting.answerSetup}
        onDismiss={starting.dismissQuestion}
        startsTimer={last?.startsTimer ?? true}
        visible={question?.kind === "setup"}
      />
      <AppPortal>
        <GlassDialog
          actions={[
            {
              label: texts.fix,
              tone: "primary",
              loading: isBusy,
              // While an answer is being worked on, this button shows the progress and the other
              // one is disabled, so no second answer can be given.
              onPress: () => void starting.answerRepair("fix"),
            },
            {
              label: last?.startsTimer ? texts.fallback : repair.notNow,
              disabled: isBusy,
              // Both labels send the same answer. The wording depends on whether the question came
              // up during a start, where declining means going on with the fallback.
              onPress: () => void starting.answerRepair("fallback"),
            },
          ]}
          description={texts.body}
          icon={repaired?.reason === "alarmVolume" ? "volume-off" : "bell-off-outline"}
          onDismiss={starting.dismissQuestion}
          title={texts.title}
          visible={question?.kind === "repair"}
        />
      </AppPortal>
    </>
  );
}

/**
 * Asks about an end that was missed. While the acceptance is in progress the dialog can neither be
 * declined nor dismissed.
 */
export function MissedEndQuestion() {
  const { missedEnd } = useHome();
  // Null minutes mean that there is no question. The 1 in the title only fills in for them while
  // the dialog is hidden.
  const { minutes, isBusy } = useSignal(missedEnd.state);
  const texts = appStrings.vererazu.missedEnd;
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          { label: texts.accept, tone: "primary", loading: isBusy, onPress: () => void missedEnd.accept() },
          { label: texts.decline, disabled: isBusy, onPress: missedEnd.dismiss },
        ]}
        description={texts.body}
        dismissable={!isBusy}
        icon="bell-ring-outline"
        onDismiss={missedEnd.dismiss}
        title={texts.title(minutes ?? 1)}
        visible={minutes !== null}
      />
    </AppPortal>
  );
}

/** Offers a reminder of the routine once the screen is at rest, and sets it up. */
export function ReminderOffer({
  isAtRest,
  isOpen,
  onOpen,
  onClose,
}: {
  /**
   * Being at rest matters for the card alone. A setup dialog that is already open stays when the
   * screen is no longer at rest.
   */
  isAtRest: boolean;
  isOpen: boolean;
  onOpen: () => void;
  onClose: () => void;
}) {
  const bottomOffset = useTabContentInset();
  const isOffered = useAppPreferences((preferences) => preferences.shouldOfferFocusReminder);
  const dismissOffer = useAppPreferences((preferences) => preferences.dismissFocusReminderOffer);
  // Shared by both ways out of the card, so closing it and setting up give the same feedback and
  // both settle the offer.
  function dismiss() {
    selectionFeedback();
    dismissOffer();
  }
  return (
    <>
      {isAtRest && isOffered ? (
        <FocusReminderDiscoveryCard
          bottomOffset={bottomOffset}
          onDismiss={dismiss}
          onSetup={() => {
            // Setting up counts as an answer too: the offer is dismissed first, then the parent
            // opens the dialog through isOpen.
            dismiss();
            onOpen();
          }}
        />
      ) : null}
      <FocusReminderSetupDialog onDismiss={onClose} visible={isOpen} />
    </>
  );
}
