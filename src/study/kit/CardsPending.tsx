/*
 * Starts the loading of the cards and shows what a page displays until they are there. The hook
 * triggers the load from whichever screen mounts it and returns the status. The component reads
 * the same store but starts no first load, so something on the screen has to call the hook as
 * well. From "error" the ways out are its buttons: a repair for damaged storage, otherwise a
 * reload.
 */
import { useEffect } from "react";
import { useCards } from "@/cards/CardsProvider";
import { saveLeftGrades } from "@/cards/review/recitedGrades";
import type { CardsState } from "@/cards/store/cardsState";
import { useDatabaseRepair } from "@/core/storage/useDatabaseRepair";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import { layout } from "./layout";
import { StudyButton } from "./StudyButton";
import { PageMessage } from "./StudyPage";

/** Any screen may be the first to need the cards. */
export function useCardsStatus(): CardsState["status"] {
  const status = useCards((cards) => cards.status);
  const load = useCards((cards) => cards.load);
  const grade = useCards((cards) => cards.grade);
  useEffect(() => {
    // "error" is left alone here, so a load that keeps failing does not run in a loop.
    if (status === "idle") void load();
    if (status === "ready") void saveLeftGrades(grade);
  }, [status, load, grade]);
  return status;
}

/** Stands in for a page's content until the cards are there. */
export function CardsPending() {
  const status = useCards((cards) => cards.status);
  const reload = useCards((cards) => cards.reload);
  const { isDamaged, isRepairing, repair } = useDatabaseRepair();
  // A repair can run while the status is still "error"; the wait then hides both buttons, so no
  // second attempt is pressed into it.
  if (status !== "error" || isRepairing) return <CalmWait style={[layout.fill, layout.centred]} />;
  if (isDamaged) {
    return (
      <PageMessage text={appStrings.common.storageDamaged}>
        <StudyButton look="tonal" label={appStrings.common.storageRepair} onPress={() => void repair()} />
      </PageMessage>
    );
  }
  return (
    <PageMessage text={cardsStrings.home.loadFailed}>
      <StudyButton look="tonal" label={cardsStrings.home.retry} onPress={() => void reload()} />
    </PageMessage>
  );
}
