/*
 * Shows the two questions about timer alerts, setup and repair, from the one question held in the
 * starting state. The live question decides which dialog is visible, while a retained copy
 * supplies the words. Answers go back to starting, whose busy flag marks the dialogs as working.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { TimerAlertSetupDialog } from "@/home/notices/TimerAlertSetupDialog";
import type { AlertQuestion } from "@/home/session/focusStart";
import { useHome } from "@/home/session/useHome";
import { areCompletionAlarmsSupported } from "@/timer/alerts/exactAlarms";

export function AlertQuestions() {
  const { starting } = useHome();
  const question = useSignal(starting.state, (state) => state.question);
  const isBusy = useSignal(starting.state, (state) => state.isBusy);
  // The dialogs keep their words while they fade.
  const [last, setLast] = useState<AlertQuestion | null>(question);
  // Only a real question is copied, so clearing it leaves the last one in place. The copy is made
  // during render, before a dialog could appear with the former words, and the identity check
  // stops the repeat.
  if (question && question !== last) setLast(question);
  const { repair } = appStrings.vererazu.alertSetup;
  const repaired = last?.kind === "repair" ? last : null;
  // After a setup question, or before the first one, no reason is known and the texts for
  // notifications stand in. The repair dialog is hidden then, but it still needs a title and
  // labels.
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
              onPress: () => void starting.answerRepair("fix"),
            },
            {
              label: last?.startsTimer ? texts.fallback : repair.notNow,
              disabled: isBusy,
              // Both labels send the same answer. The wording depends on whether the question came
              // with a timer start, which the fallback then names, or without one, where the user
              // merely puts it off.
              onPress: () => void starting.answerRepair("fallback"),
            },
          ]}
          description={
            repaired?.isBlocked ? appStrings.preferences.notificationsBlockedInBrowser : texts.body
          }
          icon={repaired?.reason === "alarmVolume" ? "volume-off" : "bell-off-outline"}
          onDismiss={starting.dismissQuestion}
          title={texts.title}
          visible={question?.kind === "repair"}
        />
      </AppPortal>
    </>
  );
}
