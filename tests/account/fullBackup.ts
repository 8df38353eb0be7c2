/*
 * Builds the data that the backup tests share: a complete snapshot, the unencrypted file around
 * it, and tiny pictures with ids taken from their content. A test calls fullBackup, replaces parts
 * of the result by spreading it, and passes it to asPlainFile or encrypts it. The snapshot's
 * records refer to one another by id, so an id has to change in each place that names it. Session,
 * plant and attempt times hang on BACKUP_TIME, which keeps them on the day that the journeys set
 * as now.
 */
import { createHash } from "node:crypto";
import type { PortableSnapshot } from "@/account/backup/backupFormat";
import { testCard, testDeck } from "@/cards/content/testCards";
import { testPlant } from "@/garden/model/testGarden";
import { testData, testHabit } from "@/habits/records/testHabits";
import { finishedSession } from "@/intentions/records/testSession";
import { input, planOf } from "@/planning/model/testPlan";

/** The morning of the habits' first day, a Monday. */
export const BACKUP_TIME = Date.parse("2026-03-02T08:00:00+02:00");

/** Bytes that pass as a JPEG, and their id. */
export function testPicture(seed: number | Buffer) {
  // A number gives five bytes and ends in its own two low bytes: 258 ends in 1, 2. An element
  // holds eight bits, so seeds from 0 to 65535 all differ, while 65536 gives the same bytes as 0.
  const bytes = Uint8Array.from(typeof seed === "number" ? [0xff, 0xd8, 0xff, seed >> 8, seed & 0xff] : seed);
  // Equal bytes share one id, and one changed byte gives another. Width and height stay 10 even
  // for a real picture.
  return { bytes, image: { id: createHash("sha256").update(bytes).digest("hex"), width: 10, height: 10 } };
}

export function asPlainFile(payload: unknown): string {
  // This version counts the wrapper; the snapshot carries its own, 15, inside the payload. The
  // payload is not checked, so a test can wrap a snapshot with another version.
  return JSON.stringify({ format: "ostrel-backup", version: 1, payload });
}

/** Something of everything that a backup carries. */
export function fullBackup(): Required<Omit<PortableSnapshot, "missing">> {
  // One hour before the backup, 07:00 on the same day. The session of 1500 seconds starts here,
  // and the plant's second time is 1,500,000 ms later, 07:25.
  const at = BACKUP_TIME - 3_600_000;
  const category = {
    color: "#336699",
    createdAt: 5,
    id: "manual-physics",
    name: "فيزياء الكم",
    source: "manual",
  } as const;
  const title = "مراجعة الفصل الأول";
  // The first entry falls on the backup's day and the second on the day before. The third gets an
  // archivedAt below, by its index 2, so the order of these inputs matters.
  const plan = planOf(
    input("مسائل التفاضل", "2026-03-02", { categoryId: category.id }),
    input("تلخيص الأحياء", "2026-03-01"),
    input("خطة قديمة", "2026-02-01"),
  );
  // Serves as both the current and the custom settings. The 40 minutes are what a journey looks
  // for on the home page after an import.
  const timer = {
    timerKind: "structured",
    focusMinutes: 40,
    shortBreakMinutes: 7,
    longBreakMinutes: 20,
    roundsBeforeLongBreak: 3,
    longBreakSilent: false,
    autoStartFocusRounds: false,
    modeId: "custom",
  } as const;
  const subject = { id: "u-00000001", title: "أحياء", createdAt: 1 };
  // Both the first and the last result of t-1. Its wrong question q-2 is the one that the mistake
  // of card c-2 names as "t-1:q-2".
  const attempt = { at, score: 1, total: 2, wrong: ["q-2"] };
  // The return type makes every part but "missing" required, so a part added to PortableSnapshot
  // fails to compile until it has an example here.
  return {
    createdAt: BACKUP_TIME,
    wyla: {
      version: 1,
      memory: { exam: "امتحان الفيزياء يوم الخميس 🌱" },
      lastSession: {
        focusMinutes: 25,
        shortBreakMinutes: 5,
        longBreakMinutes: 0,
        rounds: 2,
        intention: "قراءة",
      },
    },
    cards: {
      version: 1,
      decks: [testDeck("cells", { title: "الخلية" })],
      cards: [testCard("c-1", "cells"), testCard("c-2", "cells")],
      schedules: [
        {
          cardId: "c-1",
          state: "review",
          due: at,
          stability: 3.25,
          difficulty: 5,
          reps: 2,
          lapses: 0,
          lastReview: 5,
        },
      ],
      subjects: {
        version: 1,
        custom: [subject],
        links: { cells: subject.id },
        added: [],
        removed: [],
        mistakes: {},
        archived: {},
        after: {},
      },
      studyPlan: {
        version: 1,
        preferences: { cells: { minutes: 20, chapters: null, order: "sequence", review: "mixed" } },
        timing: { new: [], review: [] },
      },
      selfTests: { version: 1, results: { "t-1": { first: attempt, last: attempt } }, quick: {}, hints: {} },
      mistakes: { version: 1, cards: { "c-2": { k: "t-1:q-2", at, correct: "النواة" } } },
    },
    garden: { plants: [testPlant(`${at}:1`, at + 1_500_000)] },
    focusAtmosphereId: "lian",
    intentions: {
      calmActivities: [
        { completedAt: at, durationSeconds: 120, id: "calm-1", kind: "breathing", title: "تنفس" },
      ],
      categories: [category],
      defaultCategoryOverrides: [],
      paths: [
        {
          categoryId: category.id,
          completedAt: null,
          createdAt: at,
          id: "s-1",
          nextStep: "المسائل",
          status: "ongoing",
          title,
          updatedAt: at,
        },
      ],
      sessions: [
        finishedSession(1500, {
          id: "s-1",
          originalText: title,
          categoryId: category.id,
          classificationSource: "manual",
          analysisStatus: "complete",
          startedAt: at,
        }),
      ],
      version: 6,
    },
    learning: { version: 1, lessons: { "lesson-1": { completed: true, lastOpenedAt: at } } },
    habits: { ...testData(testHabit("s")), deletedHabits: [{ id: "h-gone", deletedAt: 9 }] },
    planning: {
      ...plan,
      intentions: plan.intentions.map((one, index) => (index === 2 ? { ...one, archivedAt: 7 } : one)),
      occurrenceStates: [
        {
          intentionId: "تلخيص الأحياء",
          occurrenceDate: "2026-03-01",
          status: "completed",
          completedAt: at,
          linkedPathId: null,
          sourceSessionId: null,
          updatedAt: at,
        },
      ],
    },
    preferences: {
      customVererazuSettings: timer,
      experiencePreferences: {
        gentleBreakReminderEnabled: true,
        keepScreenAwake: false,
        simplifyFocusScreen: true,
        weekStartDay: 1,
      },
      focusReminderPreferences: {
        completedFocusSessions: 1,
        enabled: true,
        offerDismissed: true,
        timeMinutes: 600,
        weekdays: [0, 3],
      },
      themeMode: "system",
      vererazuSettings: timer,
    },
    version: 15,
  };
}
