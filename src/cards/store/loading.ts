import { startOfLocalDay } from "@/cards/content/cardDays";
import type { CardsData } from "@/cards/content/types";
import { cleanupCardImages } from "@/cards/database/cardWrites";
import {
  loadCardsData,
  readStudyActivity,
  referencedCardImageIds,
  referencedPackAudio,
} from "@/cards/database/readCards";
import { openCardImages } from "@/cards/images/cardImages";
import { syncPackAudio } from "@/cards/packs/packAudio";
import { fetchPackImages } from "@/cards/packs/packImages";
import { recoverTestPictures } from "@/cards/selftests/selfTestImages";
import { readSubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { readTabState } from "@/cards/subjects/tabState";
import type { CardsSettings } from "./createCardsSettings";
import type { DayPlan } from "./dayPlan";
import { addDemoDeck, adoptDemoDecks } from "./demoDeck";
import type { StoreCore } from "./storeCore";

export interface LoadOperations {
  /** Reads the cards unless they are there; `status` tells when that failed. */
  load(): Promise<void>;
  reload(): Promise<void>;
}

export type Loading = ReturnType<typeof createLoading>;

export function createLoading(core: StoreCore, plan: DayPlan, settings: CardsSettings) {
  async function read(offersDemo = true): Promise<void> {
    if (core.state.get().status !== "ready") core.patch({ status: "loading" });
    try {
      const time = core.now();
      const [data, activity] = await Promise.all([
        loadCardsData(),
        readStudyActivity(startOfLocalDay(time)),
        plan.readStudy(),
        // The plan leaves out the decks of archived subjects, so these must be known before it.
        readSubjectsRecord(),
        readTabState(),
        core.log.restore(time),
      ]);
      show(await adoptDemoDecks(offersDemo ? await addDemoDeck(data, settings, time) : data, time));
      plan.showActivity(time, activity);
      plan.planDay(time);
      core.patch({ status: "ready" });
    } catch (error) {
      core.patch({ status: "error" });
      throw error;
    }
    void openCardImages()
      .then(cleanupCardImages)
      .then(() => recoverTestPictures(core.allCards()));
    void fetchPackImages(() => referencedCardImageIds("pack"));
    void syncPackAudio(referencedPackAudio);
  }

  function show({ decks, cards, schedules, drafts, suggestions }: CardsData): void {
    core.patch({ decks, drafts, suggestions });
    core.showCards(cards);
    core.showSchedules(schedules);
  }

  async function ensureLoaded(offersDemo = true): Promise<void> {
    if (core.state.get().status !== "ready") await read(offersDemo);
  }

  const operations: LoadOperations = {
    load: () => toldByStatus(core.inTurn(() => ensureLoaded())),
    reload: () => toldByStatus(core.inTurn(() => read())),
  };
  return {
    operations,
    /** For jobs that have their turn already. */
    ensureLoaded,
    read,
    /** A change in turn, made to cards that are loaded. */
    change: <T>(job: () => Promise<T>): Promise<T> =>
      core.inTurn(async () => {
        await ensureLoaded();
        return job();
      }),
  };
}

/** Screens ask and then follow `status`; only who waits for the cards has to deal with a failure. */
function toldByStatus(work: Promise<void>): Promise<void> {
  work.catch(() => undefined);
  return work;
}
