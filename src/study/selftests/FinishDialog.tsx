/*
 * Asks before a test is handed in, and orders its two actions by whether going on still makes
 * sense. The open questions are counted from the run and the time is read from the runner.
 * Dismissing and staying are the same callback; only the other action finishes the run.
 */
import { answeredCount } from "@/cards/selftests/runEngine";
import type { SelfTestRunner } from "@/cards/selftests/selfTestRun";
import type { SelfTestRun } from "@/cards/selftests/selfTestsRecord";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import type { GlassDialogAction } from "@/core/dialogs/GlassDialogChoiceList";
import { useSignal } from "@/core/state/signal";
import { selfTestStrings } from "@/core/texts/selfTestStrings";

const texts = selfTestStrings.run;

interface Props {
  visible: boolean;
  run: SelfTestRun;
  runner: SelfTestRunner;
  onDismiss: () => void;
}

function Finish({ run, runner, ...dialog }: Props) {
  // Rounded down to whole minutes: 125,000 ms gives 2, and 59,999 ms gives 0. Null stays null, and
  // as it isn't 0 it counts as having time.
  const minutes = useSignal(runner.remaining, (left) => (left === null ? null : Math.floor(left / 60_000)));
  const unanswered = run.order.length - answeredCount(run);
  const stay = { onPress: dialog.onDismiss };
  const handIn = { onPress: () => void runner.finish() };
  // With 3 questions open and 2 minutes left, going on is the primary action. With none open, or
  // in the last minute, handing in is.
  const actions: GlassDialogAction[] =
    unanswered > 0 && minutes !== 0
      ? [
          { ...stay, label: texts.keepAnswering, tone: "primary" },
          { ...handIn, label: texts.finishNow },
        ]
      : [
          { ...handIn, label: texts.finish, tone: "primary" },
          { ...stay, label: texts.keepGoing },
        ];
  // A 0 reaches the body as null, so the last minute is described like a run without a remaining
  // time.
  return (
    <GlassDialog
      {...dialog}
      icon="clipboard-check-outline"
      title={texts.finishTitle}
      description={texts.finishBody(unanswered, run.flags.length, minutes || null)}
      actions={actions}
    />
  );
}

/** Whoever still has questions and time for them is first offered to go on. */
export const FinishDialog = freshDialog(Finish);
