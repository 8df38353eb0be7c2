/*
 * Checks tags through the whole repository, from typed name to stored row, on a fake database.
 * Before each test a new repository is set up; the tests act through it and also open its database
 * by name, to look at rows or run a backup step directly. After each test the databases are reset,
 * so that no tag or session carries over.
 */
import {
  DEFAULT_INTENTION_CATEGORIES,
  type IntentionCategoryCursor,
  USER_CATEGORY_COLOR_PALETTE,
} from "@/intentions/records/categories";
import { finishedSession } from "@/intentions/records/testSession";
import { openDatabase, resetDatabases } from "@/platform/database.fake";
import type { Database } from "@/platform/sql";
import { applyDefaultCategoryOverridesInTransaction } from "./categoryOverrides";
import { createIntentionRepository } from "./createIntentionRepository";
import type { IntentionRepository } from "./repository";

let repository: IntentionRepository;
let database: Database;
beforeEach(async () => {
  repository = createIntentionRepository();
  await repository.initializeIntentionRepository();
  database = await openDatabase("intentions-v1.db");
});
afterEach(resetDatabases);

/**
 * The three left out are the tags for free focus, unclassified and meditation, which the pages do
 * not list.
 */
const ownCount = DEFAULT_INTENTION_CATEGORIES.length - 3;

test("names are compared without letter case in every script", async () => {
  // The typed #000000 is no palette colour, so the tags get the first and second palette colours
  // in turn.
  const [first, second] = USER_CATEGORY_COLOR_PALETTE;
  expect(await repository.createStoredUserCategory("a", "  École \t d'art ", "#000000")).toMatchObject({
    category: { color: first, name: "École d'art", source: "manual" },
  });
  // The refused tag leaves no row, so the id "b" can be used again next.
  expect(await repository.createStoredUserCategory("b", "école d'art", "")).toEqual({ status: "duplicate" });
  expect(await repository.createStoredUserCategory("b", "Math", "")).toMatchObject({
    category: { color: second },
  });
  expect(await repository.renameStoredCategory("b", "ÉCOLE D'ART", "")).toEqual({ status: "duplicate" });
  expect(await repository.renameStoredCategory("work", "école d'art", "")).toEqual({ status: "duplicate" });
  // A tag may change the letter case of its own name, since its own id is left out of the
  // comparison. The unknown colour leaves the stored one in place.
  expect(await repository.renameStoredCategory("b", "MATH", "#000000")).toMatchObject({
    status: "updated",
    category: { color: second, name: "MATH" },
  });
});

test("what cannot be done is answered, not thrown", async () => {
  expect(await repository.createStoredUserCategory("x", " ", "")).toEqual({ status: "invalid" });
  // 37 letters are one more than a name may have.
  expect(await repository.createStoredUserCategory("x", "ن".repeat(37), "")).toEqual({ status: "invalid" });
  expect(await repository.renameStoredCategory("focus-free", "حر", "")).toEqual({ status: "protected" });
  expect(await repository.renameStoredCategory("gone", "حر", "")).toEqual({ status: "not-found" });
  expect(await repository.deleteStoredCategory("meditation")).toEqual({ status: "protected" });
  for (let index = 0; index < 10; index += 1) {
    await repository.createStoredUserCategory(`own-${index}`, `وسم ${index}`, "");
  }
  // Ten tags are enough to reach the limit. A taken name is noticed before the limit, so "وسم 3"
  // still answers duplicate.
  expect(await repository.createStoredUserCategory("x", "وسم", "")).toEqual({ status: "limit-reached" });
  expect(await repository.createStoredUserCategory("x", "وسم 3", "")).toEqual({ status: "duplicate" });
});

test("a deleted tag leaves its sessions and paths to the built-in ones", async () => {
  const categoryId = "work";
  // One session for each way out of a deleted tag: with a text to unclassified, without one to
  // free focus, meditation to its own tag.
  await repository.finalizeIntentionSession(finishedSession(60, { id: "named", categoryId }));
  await repository.finalizeIntentionSession(
    finishedSession(60, { id: "blank", categoryId, originalText: "" }),
  );
  await repository.finalizeIntentionSession(
    finishedSession(60, { id: "calm", categoryId, kind: "meditation" }),
  );
  expect(await repository.deleteStoredCategory(categoryId)).toMatchObject({
    status: "deleted",
    freeFocusReplacementCategory: { id: "focus-free" },
    namedReplacementCategory: { id: "unclassified" },
  });
  expect(
    await database.all("SELECT id, category_id, classification_source FROM sessions ORDER BY id"),
  ).toEqual([
    { id: "blank", category_id: "focus-free", classification_source: "fallback" },
    { id: "calm", category_id: "meditation", classification_source: "fallback" },
    { id: "named", category_id: "unclassified", classification_source: "fallback" },
  ]);
  // A path goes to unclassified whatever kinds of session it holds.
  expect(await database.first("SELECT category_id FROM intention_paths")).toEqual({
    category_id: "unclassified",
  });
  expect((await repository.getClassifierCategories()).map(({ id }) => id)).not.toContain("work");
});

test("pages list the user's tags first, then the built-in ones, each once", async () => {
  await repository.createStoredUserCategory("z", "zebra", "");
  await repository.createStoredUserCategory("a", "Apple", "");
  await repository.finalizeIntentionSession(finishedSession(60, { categoryId: "a" }));
  const ids: string[] = [];
  let cursor: IntentionCategoryCursor | null = null;
  do {
    const page = await repository.listCategoryPage("", cursor, true, 2);
    ids.push(...page.categories.map(({ id }) => id));
    // The cursor is still the one that asked for this page, so null means the first. That page
    // holds just Apple with its 60 seconds and zebra with none.
    if (!cursor) expect(page.categories.map(({ usage }) => usage?.totalSeconds)).toEqual([60, 0]);
    cursor = page.cursor;
  } while (cursor);
  // "z" was created first, so this order comes from the names.
  expect(ids.slice(0, 2)).toEqual(["a", "z"]);
  expect(new Set(ids).size).toBe(ids.length);
  expect(ids).toHaveLength(2 + ownCount);
});

// In the name "ف" begins the first word and "جا" the last, while "يزياء" lies inside the first and
// begins none. In the last row the signs fall away and OR is an ordinary word that begins no word
// of the name.
test.each([
  ["every word must begin a word of the name", "ف جا", ["own"]],
  ["a word inside does not match", "يزياء", []],
  ["letters that are written alike are the same", "فيزيا جاده", ["own"]],
  ["signs alone find nothing", "؟!", []],
  ["signs cannot break the search", '"ف* OR', []],
])("search: %s", async (_, query, found) => {
  await repository.createStoredUserCategory("own", "فيزياء الجامعة جادة", "");
  const { categories, cursor } = await repository.listCategoryPage(query, null);
  expect(categories.map(({ id }) => id)).toEqual(found);
  expect(cursor).toBeNull();
});

test("a built-in tag comes back from a backup under a free name", async () => {
  await repository.deleteStoredCategory("work");
  const taken = "ن".repeat(36);
  await repository.createStoredUserCategory("own", taken, "");
  const override = { categoryId: "work", color: "#ABCDEF", deleted: false, name: taken };
  // The wanted name is taken at its full 36 letters, so it is cut to 34 to make room for " 2". The
  // second override names a user's tag, not a built-in one, and is passed over.
  await database.transaction((runner) =>
    applyDefaultCategoryOverridesInTransaction(runner, [override, { ...override, categoryId: "own" }]),
  );
  expect(await repository.getCategoryById("work")).toMatchObject({
    color: "#ABCDEF",
    name: `${"ن".repeat(34)} 2`,
    source: "default",
  });
  // Restoring must lift the deletion mark too, or the tag would stay out of this list.
  expect((await repository.getClassifierCategories()).map(({ id }) => id)).toContain("work");
});
