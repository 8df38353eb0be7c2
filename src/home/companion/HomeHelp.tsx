/*
 * Derives a help topic from the timer and the typed intention, then asks for home's voice and
 * activates the help only when that turn is granted.
 */
import { focusHelpTopic } from "@/companion/help/focusHelpTopic";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { useSignal } from "@/core/state/signal";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useIsAtRest } from "@/home/screen/useIsAtRest";
import { useIsSummaryOpen } from "@/home/screen/useIsSummaryOpen";
import { useHome } from "@/home/session/useHome";

/** Wyla's help with the timer. It has the last turn on home, and none while he sits in the scene. */
export function HomeHelp() {
  const { timer, draft, quiet, isOpenTimer } = useHome();
  const { phase, status, isCycleInProgress } = timer;
  const canAdjustDuration = !isCycleInProgress && !isOpenTimer;
  const topic = useSignal(draft.state, ({ text }) =>
    focusHelpTopic({ phase, status, intention: text, reviewing: false, canAdjustDuration }),
  );
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);
  const isAtRest = useIsAtRest();
  const isSummaryOpen = useIsSummaryOpen();
  // At rest is enough by itself. In the middle of a cycle the timer must also be ready, with no
  // field being edited and no summary open.
  const isCalm = isAtRest || (timer.isReady && isCycleInProgress && !isEditing && !isSummaryOpen);
  // Without a topic no turn is asked for, so the voice isn't claimed with nothing to say.
  const hasTurn = useHomeVoice("pageHelp", isCalm && topic !== null);
  return <WylaHelp active={hasTurn} replaced={quiet.isOn} topic={topic} welcome={isAtRest} />;
}
