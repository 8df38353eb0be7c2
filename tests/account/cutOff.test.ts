// The end of a round, with its flower, is cut in `src/home/session/killedApp.test.ts`.
import { testCard } from "@/cards/content/testCards";
import { backupContent, IMAGE_RETRY_COOLDOWN_MS } from "@/core/account/backupRules";
import { testData, testHabit } from "@/habits/records/testHabits";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { listPlanningOccurrences } from "@/planning/model/occurrences";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { input, on } from "@/planning/model/testPlan";
import accounts from "../servers/services/accounts";
import cloudBackups from "../servers/services/cloudBackups";
import { standInForEachTest } from "../servers/standInForEachTest";
import { deviceWith } from "./disk";
import { asPlainFile, BACKUP_TIME, fullBackup, testPicture } from "./fullBackup";
import { type TestApp, until } from "./testDevice";

const servers = standInForEachTest();
/**
 * The day on which the plans and the habit entry below are looked up.
 */
const TODAY = "2026-03-02";
/**
 * Five minutes for each test, because every cut starts a device of its own.
 */
const PATIENCE_MS = 300_000;

beforeEach(() => {
  // Only the date: timers stay real.
  const real = ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "setImmediate"] as const;
  const alsoReal = ["clearImmediate", "nextTick", "queueMicrotask", "performance", "hrtime"] as const;
  // `Date.now` stands still at this moment until a test moves it, while `cutEverywhere` can still
  // wait on a real `setTimeout`.
  jest.useFakeTimers({ now: BACKUP_TIME, doNotFake: [...real, ...alsoReal] });
});

/** One thing that the user does, on the screen's own store. `open` requires it from the app that has just started. */
interface Deed {
  /**
   * Runs once, on the first device and before the cuts are recorded, so its result is the state
   * from which the deed starts.
   */
  prepare?(app: TestApp): Promise<unknown>;
  /**
   * Called again on each reopened app just for `find`, so it has to load what it reads and must
   * not do the deed itself.
   */
  open(app: TestApp): Promise<{ act(): Promise<unknown>; showsDone(): boolean; find(): Promise<unknown> }>;
  /**
   * The two results of `find` that count as whole; anything between them fails the test.
   */
  undone: unknown;
  done: unknown;
}

const deeds: Record<string, Deed> = {
  "a graded card": {
    prepare: (app) => app.cards().restoreBackup(fullBackup().cards),
    async open({ cards }) {
      await cards().load();
      const {
        createReviewVisit,
      }: typeof import("@/cards/review/reviewVisit") = require("@/cards/review/reviewVisit");
      const visit = createReviewVisit(
        cards,
        { deckId: "cells", chapterId: null, scope: null },
        { kind: "today", cardIds: ["c-1"], isFirstOfDeck: false },
      );
      // Belongs to opening, so that the grade is all that `act` submits.
      visit.reveal();
      const database = await require("@/cards/database/cardsDatabase").getDatabase();
      return {
        // Grading raises the repetitions from 2 to 3 and adds a log row. Reading both shows a cut
        // that kept one without the other.
        act: () => visit.submit(3),
        showsDone: () => visit.state.get().results.length > 0,
        find: async () => ({
          repetitions: cards().schedules.get("c-1")?.reps,
          log: await database.all("SELECT grade FROM review_log"),
        }),
      };
    },
    undone: { repetitions: 2, log: [] },
    done: { repetitions: 3, log: [{ grade: 3 }] },
  },

  "a ticked plan that was focused on": {
    async prepare({ intentions, planning }) {
      // The finished round leaves an ongoing path, and the plan captured below is linked to it, so
      // one tick has to change both.
      intentions().beginSession({ intentionText: "فيزياء", plannedDurationSeconds: 1500 });
      intentions().finishActiveFocusRound(1500, true);
      const review = intentions().pendingIntentionReview!;
      await intentions().resolveIntentionReview(review, true);
      const { pathId, sessionId: sourceSessionId } = review;
      await planning().captureFocusIntention({
        title: "فيزياء",
        pathId,
        sourceSessionId,
        scheduledDate: TODAY,
      });
    },
    async open({ intentions, planning }) {
      // Called at each opening, before `find` can read, because a tick concerns two stores whose
      // results have to agree.
      await require("@/planning/pendingTicks").finishPendingTicks(planning(), intentions());
      const {
        createScreenStore,
      }: typeof import("@/planning/screen/screenStore") = require("@/planning/screen/screenStore");
      const screen = createScreenStore(planning(), intentions());
      const plan = () => on(planning().data, TODAY);
      return {
        act: () => screen.toggleIntention(plan()),
        showsDone: () => plan().status === "completed",
        // A completed plan whose path is still ongoing, or still offered again, matches neither
        // expected result.
        find: async () => ({
          plan: plan().status,
          path: (await intentions().getIntentionPathActivity(plan().linkedPathId!))?.path.status,
          isOfferedAgain: intentions().intentionContinuation !== null,
        }),
      };
    },
    undone: { plan: "open", path: "ongoing", isOfferedAgain: true },
    done: { plan: "completed", path: "completed", isOfferedAgain: false },
  },

  "a recorded habit": {
    prepare: (app) => app.habits.get().restoreBackup(testData(testHabit(""))),
    async open({ habits }) {
      const {
        createHabitCardRecording,
      }: typeof import("@/habits/tab/habitCardRecording") = require("@/habits/tab/habitCardRecording");
      const habit = () => habits.get().data.habits[0]!;
      // No entry for the day counts as not recorded.
      const isRecorded = () => habitEntryOn(habit(), TODAY)?.status === "success";
      return {
        act: () => createHabitCardRecording(habits).recordSuccess(habit()),
        showsDone: isRecorded,
        find: async () => isRecorded(),
      };
    },
    undone: false,
    done: true,
  },

  "approved drafts": {
    async prepare({ cards }) {
      // Comes first because the draft names a deck of this backup as its target.
      await cards().restoreBackup(fullBackup().cards);
      const fields = { kind: "basic", front: "ما الخلية؟", back: "وحدة الحياة", hint: "" } as const;
      await cards().wyla.draft("draft:1", {
        ...fields,
        wylaNote: "",
        batchTitle: "الخلية",
        targetId: "cells",
        baseVersion: null,
      });
    },
    async open({ cards }) {
      await cards().load();
      return {
        act: () => cards().wyla.approve(cards().drafts.map(({ id }) => id)),
        showsDone: () => cards().drafts.length === 0,
        // Drafts and cards are counted together: 1 and 1 would be a card made while its draft
        // stayed, 0 and 0 a draft lost without a card.
        find: async () => ({
          drafts: cards().drafts.length,
          cards: cards().cards.filter(({ front }) => front === "ما الخلية؟").length,
        }),
      };
    },
    undone: { drafts: 1, cards: 0 },
    done: { drafts: 0, cards: 1 },
  },

  "one changed day of a repeating plan": {
    prepare: ({ planning }) =>
      planning().createIntention(
        input("فيزياء", TODAY, { recurrence: createPlanningRecurrence("daily", [], null, null, 3) }),
      ),
    async open({ planning }) {
      // The window spans seven days but the plan recurs three times, so an occurrence added by
      // mistake would show as a fourth title.
      const titles = () =>
        listPlanningOccurrences(planning().data, TODAY, "2026-03-08").map(({ title }) => title);
      return {
        act: () => planning().updateOccurrence(on(planning().data, TODAY), input("كيمياء", TODAY), "single"),
        showsDone: () => titles().includes("كيمياء"),
        find: async () => titles(),
      };
    },
    undone: ["فيزياء", "فيزياء", "فيزياء"],
    done: ["كيمياء", "فيزياء", "فيزياء"],
  },

  "a saved thought": {
    async open() {
      const {
        createThoughtVaultStore,
      }: typeof import("@/readiness/vault/thoughtVaultStore") = require("@/readiness/vault/thoughtVaultStore");
      // Notifications succeed at once and there is no planning, which leaves the key-value storage
      // as the place where a cut can matter.
      const { state, actions } = createThoughtVaultStore({
        storage: require("@/platform/keyValue").keyValueStore,
        notification: { schedule: async () => true, cancel: async () => true },
        now: Date.now,
        getPlanning: () => null,
      });
      // The load is not awaited here, so the next line waits for the ready flag; `find` might
      // otherwise miss thoughts that the disk holds.
      actions.retryLoad();
      await until(() => state.get().suggestionsReady);
      return {
        act: () => actions.saveThought("أتصل بأمي"),
        showsDone: () => state.get().thoughts.length > 0,
        find: async () => state.get().thoughts.map(({ text }) => text),
      };
    },
    undone: [],
    done: ["أتصل بأمي"],
  },
};

test.each(Object.entries(deeds))(
  "killed after any single write of %s, it has happened whole or not at all, and as it was shown",
  async (_name, deed) => {
    const device = deviceWith();
    const app = await device.start();
    await deed.prepare?.(app);
    const { act, showsDone } = await deed.open(app);
    // One cut for each distinct state of the disk, in the order of first appearance. If a state is
    // looked at again, the later answer of `showsDone` replaces the earlier one.
    const cuts = await device.cutEverywhere(act, showsDone);
    app.stop();
    // Makes sure that the cuts span the deed: not yet shown at the first, shown at the last.
    // Otherwise the loop could pass without testing anything.
    expect([cuts[0]!.seen, cuts.at(-1)!.seen]).toEqual([false, true]);

    for (const { disk, seen } of cuts) {
      const reopened = await deviceWith(disk).start();
      const found = await (await deed.open(reopened)).find();
      // Once the screen has shown the deed, it must be on the disk. Before that both results are
      // right, since the last write may land before the screen tells of it.
      expect(seen ? [deed.done] : [deed.undone, deed.done]).toContainEqual(found);
      reopened.stop();
    }
  },
  PATIENCE_MS,
);

test(
  "killed after any single write of a restore, the cloud keeps its backup and a second try adds nothing twice",
  async () => {
    const { image, bytes } = testPicture(1);
    const backup = fullBackup();
    // The picture's bytes lie in the cloud apart from the backup's text, so the restore has to
    // bring both.
    backup.cards.cards = [...backup.cards.cards, testCard("c-3", "cells", { frontImage: image })];
    const cloud = servers.service(accounts).account("salma", "google");
    servers.service(cloudBackups).store(cloud, asPlainFile(backup));
    cloud.images.set(image.id, Buffer.from(bytes));

    const device = deviceWith();
    const app = await device.start();
    await app.signIn();
    const cuts = await device.cutEverywhere(app.account().restore, () => app.account().notice !== null);
    // Taken from the device whose restore ran to its end; every reopened one is measured against
    // it.
    const whole = backupContent((await app.pipeline.snapshot()).text);
    app.stop();
    expect([cuts[0]!.seen, cuts.at(-1)!.seen]).toEqual([false, true]);

    // Remembered so that each cut starts from the same cloud, even if the app reopened before it
    // has uploaded something.
    const { current, recovery } = cloud;
    for (const { disk, seen } of cuts) {
      Object.assign(cloud, { current, recovery });
      // The faked clock moves on by one more cooldown for each cut, so that an image attempt noted
      // on the disk does not hold back the next one.
      jest.setSystemTime(Date.now() + IMAGE_RETRY_COOLDOWN_MS);
      const reopened = await deviceWith(disk).start();
      // Either the restore is offered again, or the app makes it whole by itself.
      const isOffered = reopened.account().backupSafety.needsRestore;
      // After a notice has been shown, no restore may still be owed; without one, either answer is
      // allowed.
      expect(seen && isOffered).toBe(false);
      await reopened.leave();
      if (isOffered) await reopened.account().restore();
      await reopened.openCardImages();
      await until(() => reopened.cardImageUri(image.id) && reopened.account().status === "idle");
      // Equality rules out records that are missing as well as records doubled by the second
      // restore.
      expect(backupContent((await reopened.pipeline.snapshot()).text)).toBe(whole);
      // Compares identity: the same object means that nothing new was stored, and a new backup has
      // to hold the whole content.
      if (cloud.current !== current) expect(backupContent(cloud.current!.text)).toBe(whole);
      reopened.stop();
    }
  },
  PATIENCE_MS,
);
