import { lazyPart } from "@/core/launch/lazyPart";
import { useHome } from "@/home/session/useHome";
import { useRecall } from "@/readiness/recall/RecallProvider";

const RecallPauses = lazyPart(() => import("@/readiness/recall/RecallPauses"), "RecallPauses");

/** With recall off, home loads neither its code nor its sounds. */
export function HomeRecall() {
  const { timer, isOpenTimer } = useHome();
  const isOn = useRecall((recall) => recall.isActive);
  return isOn ? (
    <RecallPauses cycleSeed={timer.cycleSeed} isOpenTimer={isOpenTimer} time={timer.time} />
  ) : null;
}
