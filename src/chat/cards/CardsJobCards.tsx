import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { CardsFlow } from "./cardsFlow";
import type { CardsFlowState } from "./cardsFlowState";
import { JobFailureCard, JobProgressCard } from "./jobCards";

const texts = appStrings.smartWyla;

interface Props {
  flow: CardsFlow;
  /** False where the chat runs without the app's actions. */
  offersWaysOn: boolean;
  /** Closes the chat; the job goes on. */
  onLater: () => void;
  onAnotherVideo: () => void;
  onPdf: () => void;
  onPhotos: () => void;
}

/** The thread's card for a job that works, or for a video from which no cards can be made. */
export function CardsJobCards({ flow, offersWaysOn, onLater, onAnotherVideo, onPdf, onPhotos }: Props) {
  const stage = useSignal(flow.state, stageLine);
  const hasNoText = useSignal(flow.state, ({ task }) => task?.noText === true);
  if (stage) return <JobProgressCard label={stage} detail={texts.cardsJobHint} onLater={onLater} />;
  if (!hasNoText || !offersWaysOn) return null;
  const { title, detail, anotherVideo, pdf, photos } = texts.chat.job.noText;
  return (
    <JobFailureCard
      title={title}
      detail={detail}
      actions={[
        { key: "video", label: anotherVideo, icon: "play-box-outline", onPress: onAnotherVideo },
        { key: "pdf", label: pdf, icon: "file-document-outline", onPress: onPdf },
        { key: "photo", label: photos, icon: "camera-outline", onPress: onPhotos },
      ]}
    />
  );
}

function stageLine({ task, working }: CardsFlowState): string | null {
  if (!task || !working) return null;
  if (task.recoveryId) return texts.tools.recovering;
  return task.source === "youtube" ? texts.cardsWatching : texts.cardsWorking;
}
