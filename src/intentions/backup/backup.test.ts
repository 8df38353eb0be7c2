/*
 * Runs backups against a repository on the fake database: data is stored, carried out, parsed and
 * restored, then compared with what was there before. The later tests cover restoring under
 * changed conditions, such as another time zone, full tag lists or a record that breaks a
 * constraint. The last group calls the parser alone and checks both the data it gives and the
 * places it reports. A new repository for each test and a reset after it keep the tests from
 * seeing one another's rows.
 */
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import type { IntentionRepository } from "@/intentions/database/repository";
import type { IntentionBackupData, IntentionRestoreProgress } from "@/intentions/records/backup";
import { finishedSession, testSession } from "@/intentions/records/testSession";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import { parseIntentionBackupData } from "./parseIntentionBackupData";

let repository: IntentionRepository;
beforeEach(() => {
  repository = createIntentionRepository();
});
afterEach(resetDatabases);

/**
 * Months count from 0, so this is 10 May 2026 at nine in local time. Its local day is therefore
 * 2026-05-10 in whatever zone the tests run.
 */
const MORNING = new Date(2026, 4, 10, 9).getTime();

test("a new database has nothing to carry but the state of the built-in tags", async () => {
  const progress: unknown[] = [];
  const data = await repository.createIntentionBackupData((step) => progress.push(step));
  expect(data).toMatchObject({ calmActivities: [], categories: [], paths: [], sessions: [], version: 6 });
  // The overrides are built from the list of manageable tags, not from stored changes, so an
  // untouched database still gives one for each of them.
  expect(data.defaultCategoryOverrides).toHaveLength(11);
  // These four start out deleted. A later test relies on that for "programming".
  expect(
    data.defaultCategoryOverrides.filter(({ deleted }) => deleted).map(({ categoryId }) => categoryId),
  ).toEqual(["open-space", "programming", "writing", "planning-and-review"]);
  // Just the opening report is made, since a page without rows reports nothing.
  expect(progress).toEqual([{ completedRecords: 0, totalRecords: 0 }]);
});

test("what was backed up comes back on another phone, once", async () => {
  await repository.createStoredUserCategory("own", "فيزياء", "");
  await repository.renameStoredCategory("work", "شركتي", "#E79AA5");
  await repository.deleteStoredCategory("reading");
  // This session has the id "session", and its path goes by the same name, which the next call
  // uses.
  await repository.finalizeIntentionSession(finishedSession(600, { categoryId: "own" }));
  await repository.markStoredIntentionPathContinued("session", "الفصل الثالث", MORNING);
  await repository.finalizeIntentionSession(finishedSession(60, { id: "unnamed", originalText: "" }));
  // The title is kept apart from the session's own text, which stays empty, so the backup has to
  // carry it separately.
  await repository.saveRetrospectiveSessionTitle("unnamed", "ترتيب المكتب");
  // It has 30 seconds on the clock but is still active, so the backup must pass it over.
  await repository.insertIntentionSession(testSession({ id: "running", actualDurationSeconds: 30 }));
  await repository.insertCalmActivity({
    id: "calm",
    completedAt: MORNING,
    durationSeconds: 60,
    kind: "breathing",
    title: "تنفس",
  });
  const data = await repository.createIntentionBackupData();
  expect(data.sessions.map(({ id }) => id)).toEqual(["session", "unnamed"]);

  // The reset and the new repository stand in for the second phone. Going through JSON makes sure
  // that nothing depends on values that only live in memory.
  resetDatabases();
  repository = createIntentionRepository();
  const parsed = parseIntentionBackupData(JSON.parse(JSON.stringify(data)))!;
  expect(await repository.restoreIntentionBackupData(parsed)).toMatchObject({
    importedCalmActivities: 1,
    importedCategories: 1,
    importedSessions: 2,
  });
  // Comparing whole backups covers the order of the records and the state of the tags as well as
  // their fields.
  expect(await repository.createIntentionBackupData()).toEqual(data);
  const day = "2026-05-10";
  const listed = await repository.getStoredStatisticsSessions({ from: day, to: day }, {}, null, null);
  expect(listed.sessions.map(({ text }) => text)).toContain("ترتيب المكتب");
  // 600 seconds of the first session and 60 of the unnamed one make 660; the 30 of the running
  // session are not among them.
  expect(await repository.getStoredAchievementSnapshot(null)).toMatchObject({
    totalFocusSeconds: 660,
    calmSeconds: 60,
  });
  // The same data a second time finds its records already there, so the counts stay at zero and
  // nothing is doubled.
  expect(await repository.restoreIntentionBackupData(parsed)).toMatchObject({
    importedCalmActivities: 0,
    importedCategories: 0,
    importedSessions: 0,
  });
});

test("a history of many pages is carried whole, the oldest first", async () => {
  // 2100 rows take three pages of 1000, 1000 and 100. Each session starts a minute before the one
  // ahead of it, so the list is newest first and the backup has to turn it round.
  const sessions = Array.from({ length: 2100 }, (_, index) =>
    finishedSession(60, { id: `s${index}`, originalText: "", startedAt: MORNING - index * 60_000 }),
  );
  const { defaultCategoryOverrides } = await repository.createIntentionBackupData();
  await repository.restoreIntentionBackupData({
    calmActivities: [],
    categories: [],
    defaultCategoryOverrides,
    paths: [],
    sessions,
    version: 6,
  });
  const data = await repository.createIntentionBackupData();
  expect(data.sessions.map(({ id }) => id)).toEqual(sessions.map(({ id }) => id).toReversed());
});

test("everything that can be stored can be read again", async () => {
  // Long ids, fractions of a second, long texts and an empty title go in through the repository's
  // own methods. Whatever these let in must also get past the parser.
  const longId = "c".repeat(100);
  const receipt = {
    cycleId: longId,
    completed: true,
    intention: "قراءة",
    startedAt: MORNING,
    endedAt: MORNING + 600_000,
    actualSeconds: 599.5,
    plannedSeconds: 1500.25,
  };
  const path = await repository.importFinalizedExternalFocusSession({
    ...receipt,
    id: "watch-1",
    intentionGroupId: "a".repeat(100),
  });
  const otherPath = await repository.importFinalizedExternalFocusSession({
    ...receipt,
    id: "watch-2",
    intentionGroupId: "b".repeat(100),
  });
  // The two group ids are equally long and differ in their letter, so they must not end up on one
  // path.
  expect(path).not.toBe(otherPath);
  const calm = { completedAt: MORNING, durationSeconds: 60.5, kind: "meditation" } as const;
  await repository.insertCalmActivity({ ...calm, id: "untitled", title: "" });
  await repository.insertCalmActivity({ ...calm, id: "long", title: "ن".repeat(300) });
  await repository.finalizeIntentionSession(
    finishedSession(600.5, {
      id: "long",
      originalText: "ن".repeat(1200),
      classificationTaxonomyKey: "k".repeat(20_000),
    }),
  );
  await repository.createStoredUserCategory("own", "École", "");
  // The two names differ in the case of an accented letter. If both reached the backup under one
  // name key, the parser would refuse it for a duplicate name.
  await repository.renameStoredCategory("work", "école", "");
  // Older versions let in more tags than a backup may hold.
  const database = await openDatabase("intentions-v1.db");
  // These rows go past the repository and its checks. Together with "own" they make eleven manual
  // tags, one more than the limit of ten.
  for (let index = 0; index < 10; index += 1) {
    await database.exec(
      `INSERT INTO categories VALUES ('old-${index}', 'وسم ${index}', '#123456', 'manual', 1)`,
    );
  }
  // Creating a backup rejects when the parser refuses the data, so getting an answer here is
  // already half of the test.
  const data = await repository.createIntentionBackupData();
  // Two imported sessions and the long one make three, each on a path of its own.
  expect([data.sessions.length, data.paths.length, data.calmActivities.length]).toEqual([3, 3, 2]);
  expect(data.categories).toHaveLength(10);
});

test("data that a backup could not bring back is a failure, not a backup", async () => {
  // The bell character is a control character, which the parser does not accept in an id. As the
  // single session it stands at index 0, the place named in the error.
  await repository.finalizeIntentionSession(finishedSession(60, { id: "control\u0007" }));
  await expect(repository.createIntentionBackupData()).rejects.toThrow("sessions[0]");
});

/** A backup that holds only what the test is about. */
const backup = (fields: Partial<IntentionBackupData>): IntentionBackupData => ({
  calmActivities: [],
  categories: [],
  defaultCategoryOverrides: [],
  paths: [],
  sessions: [],
  version: 6,
  ...fields,
});

test("a session stays on its day when it is restored in another time zone", async () => {
  // The start is the same for the three, and the recorded days differ: one next to the local day,
  // one that does not exist, and one years away.
  const sessions = ["2026-05-11", "2026-05-99", "2020-01-01"].map((localDay) =>
    finishedSession(60, { id: localDay, startedAt: MORNING, localDay }),
  );
  await repository.restoreIntentionBackupData(parseIntentionBackupData(backup({ sessions }))!);
  const days = (await repository.createIntentionBackupData()).sessions.map(({ localDay }) => localDay);
  // With equal starts the ids decide the order, so the session from 2020 comes first. Its day and
  // the impossible one give way to the day of the start; the neighbouring day is kept.
  expect(days).toEqual(["2026-05-10", "2026-05-11", "2026-05-10"]);
  const range = { from: "2026-05-11", to: "2026-05-11" };
  // The statistics must go by the kept day too, not by the start, which lies on the 10th here.
  expect((await repository.getStoredStatisticsSessions(range, {}, null, null)).sessions).toHaveLength(1);
});

const ownCategory = (id: string, name: string) =>
  ({ color: "#123456", createdAt: 1, id, name, source: "manual" }) as const;

test("sessions find the tag of the same name, the one that replaced theirs, or a built-in one", async () => {
  // "Physics" and the nine tags below fill the ten places, so "physics" can still join its
  // namesake while "eleventh" finds no room.
  await repository.createStoredUserCategory("here", "Physics", "");
  for (let index = 0; index < 9; index += 1)
    await repository.createStoredUserCategory(`${index}`, `وسم ${index}`, "");
  const { categoryIdMap } = await repository.restoreIntentionBackupData(
    backup({
      categories: [ownCategory("there", "physics"), ownCategory("eleventh", "كيمياء")],
      sessions: [
        finishedSession(60, { id: "a", categoryId: "there" }),
        finishedSession(60, { id: "b", categoryId: "programming" }),
        finishedSession(60, { id: "c", categoryId: "eleventh" }),
        finishedSession(60, { id: "d", categoryId: "eleventh", originalText: "" }),
        finishedSession(60, { id: "e", categoryId: "eleventh", kind: "meditation" }),
      ],
    }),
  );
  const { sessions } = await repository.createIntentionBackupData();
  // "programming" is deleted by default and leads to "work". The three sessions of the lost tag
  // part ways: one with text becomes unclassified, one without text goes to free focus, and the
  // meditation to its own category.
  expect(sessions.map(({ categoryId }) => categoryId)).toEqual([
    "here",
    "work",
    "unclassified",
    "focus-free",
    "meditation",
  ]);
  // A tag that joined another is in the map under its old id; one that found no place has no
  // entry.
  expect([categoryIdMap.get("there"), categoryIdMap.get("eleventh")]).toEqual(["here", undefined]);
});

test("a restore that fails leaves nothing behind", async () => {
  // The cast gets a null kind past the type checker. The restore is called without the parser,
  // which would have refused the session, so the fault comes up in the database.
  const broken = { ...finishedSession(60, { id: "z" }), kind: null as unknown as "focus" };
  const data = backup({
    categories: [ownCategory("own", "فيزياء")],
    sessions: [finishedSession(60), broken],
  });
  await expect(repository.restoreIntentionBackupData(data)).rejects.toThrow("constraint");
  // The tag and the first session were sound, yet neither may remain once the second session
  // fails.
  expect(await repository.createIntentionBackupData()).toMatchObject({
    categories: [],
    paths: [],
    sessions: [],
  });
});

test("the progress of a restore goes up in about a hundred steps through every stage", async () => {
  const sessions = Array.from({ length: 999 }, (_, index) => finishedSession(60, { id: `s${index}` }));
  const steps: IntentionRestoreProgress[] = [];
  await repository.restoreIntentionBackupData(backup({ sessions }), (step) => steps.push(step));
  const counts = steps.map(({ completedRecords }) => completedRecords);
  // Equality with a sorted copy means that the count never falls; equal neighbours are allowed.
  expect(counts).toEqual([...counts].sort((a, b) => a - b));
  // A set keeps the order of first appearance, so this checks the order of the stages too,
  // including those that had no records.
  expect([...new Set(steps.map(({ stage }) => stage))]).toEqual([
    "categories",
    "paths",
    "sessions",
    "calm-activities",
    "rebuilding",
  ]);
  // Reports are bundled: one for each record would give about a thousand.
  expect(steps.length).toBeLessThan(110);
  // The total is one more than the 999 sessions, and it is reached in the last stage.
  expect(steps.at(-1)).toEqual({ completedRecords: 1000, stage: "rebuilding", totalRecords: 1000 });
});

describe("reading a backup", () => {
  // Collects the reported places next to the result, so that a refusal can be checked for its
  // reason.
  const read = (value: unknown) => {
    const issues: string[] = [];
    return { data: parseIntentionBackupData(value, (issue) => issues.push(issue)), issues };
  };
  const session = finishedSession(60);
  // The name clashes with a tag called "Physics", and the colour is not of the form #rrggbb. The
  // first fault refuses a backup, the second is mended.
  const override = { categoryId: "work", color: "red", deleted: false, name: "physics" };
  // Sound enough to be accepted, with three things to mend: a blank next step, spaces around the
  // title, and a change dated before the creation.
  const path = {
    categoryId: "work",
    completedAt: null,
    createdAt: 5,
    id: "session",
    nextStep: " ",
    status: "ongoing",
    title: " جبر ",
    updatedAt: 1,
  };

  // Each row holds a title, the value to read and the exact list of places. The row with two
  // faults expects both, because a bad list does not stop the others from being read.
  test.each<[string, unknown, string[]]>([
    ["no object", [], ["shape"]],
    ["an unknown version", backup({ version: 7 as 6 }), ["version"]],
    [
      "a version without overrides that needs them",
      { ...backup({}), defaultCategoryOverrides: undefined },
      ["defaultCategoryOverrides.shape-or-count"],
    ],
    [
      "eleven tags",
      backup({ categories: Array.from({ length: 11 }, (_, n) => ownCategory(`${n}`, `${n}`)) }),
      ["categories.shape-or-count"],
    ],
    [
      "a running session and a bad exercise",
      { ...backup({ sessions: [testSession()] }), calmActivities: [1] },
      ["sessions[0]", "calmActivities[0]"],
    ],
    ["no time spent", backup({ sessions: [{ ...session, actualDurationSeconds: 0 }] }), ["sessions[0]"]],
    ["an empty path id", backup({ sessions: [{ ...session, intentionPathId: "" }] }), ["sessions[0]"]],
    ["the same session twice", backup({ sessions: [session, session] }), ["sessions[1].duplicate-id"]],
    [
      "two tags of one name",
      backup({
        categories: [ownCategory("own", "Physics")],
        defaultCategoryOverrides: [override],
      }),
      ["defaultCategoryOverrides.duplicate-name"],
    ],
  ])("refuses %s", (_, value, issues) => {
    expect(read(value)).toEqual({ data: null, issues });
  });

  test("older versions lack fields, and their open paths were not decided on", () => {
    // Takes away the two fields that the parser can derive and sets an end before the start, which
    // it has to lift.
    const { intentionPathId: _, completedFocusRoundCount: __, ...older } = { ...session, endedAt: 1 };
    // No version is given, so this is read as version 1, where missing overrides are no fault.
    const record = { calmActivities: [], categories: [], paths: [path], sessions: [older] };
    // The blank next step becomes null, which turns the early "ongoing" into "undecided". The
    // change moves from 1 up to the creation at 5, and the end up to the start.
    expect(read(record).data).toEqual(
      backup({
        paths: [{ ...path, nextStep: null, status: "undecided", title: "جبر", updatedAt: 5 }],
        sessions: [{ ...session, endedAt: session.startedAt }],
      }),
    );
    // From version 3 on, "ongoing" was the user's decision and stays, even without a next step.
    expect(read({ ...record, version: 3 }).data?.paths[0]?.status).toBe("ongoing");
  });

  test("paths without sessions go, and those that sessions name are made", () => {
    // Both sessions name the path "session", as the copy keeps the path id. One path is made, from
    // the first of them.
    const { data } = read(
      backup({
        paths: [{ ...path, id: "unused" } as never],
        sessions: [session, { ...session, id: "later" }],
      }),
    );
    expect(data?.paths).toEqual([
      {
        categoryId: session.categoryId,
        completedAt: null,
        createdAt: session.startedAt,
        id: "session",
        nextStep: null,
        status: "undecided",
        title: session.originalText,
        updatedAt: session.endedAt,
      },
    ]);
  });

  test("a malformed colour of a built-in tag gives way to its own", () => {
    const { data } = read(backup({ defaultCategoryOverrides: [override] }));
    expect(data?.defaultCategoryOverrides[0]?.color).toBe("#B84E5F");
  });
});
