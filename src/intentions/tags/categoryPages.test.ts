/*
 * Checks that overlapping loads keep the answer to the latest request, and that a later page
 * merges into the list while a failure leaves it intact.
 */
import type { IntentionCategoryPage } from "@/intentions/records/categories";
import { createCategoryPages } from "./categoryPages";

const category = (id: string, name = id) => ({
  color: "#E79AA5",
  createdAt: 0,
  id,
  name,
  source: "manual" as const,
  usage: null,
});
const cursor = { id: "b", name: "b", sourceRank: 0 as const };

test("a slow answer to an older search does not replace the newer one", async () => {
  const pages = createCategoryPages();
  let answerFirst!: (page: IntentionCategoryPage) => void;
  // load calls its loader before it first awaits, so answerFirst is already set when it is used
  // below.
  const first = pages.load(() => new Promise((resolve) => (answerFirst = resolve)), { query: "ق" });
  await pages.load(async () => ({ categories: [category("new")], cursor: null }), { query: "قر" });
  answerFirst({ categories: [category("old")], cursor });
  await first;
  expect(pages.state.get()).toMatchObject({ categories: [{ id: "new" }], cursor: null, isLoading: false });
});

test("a later page adds to the list, and one that fails leaves it", async () => {
  const pages = createCategoryPages();
  await pages.load(async () => ({ categories: [category("a"), category("b")], cursor }), {});
  await pages.load(async () => Promise.reject(new Error("closed")), { cursor });
  expect(pages.state.get()).toMatchObject({
    failed: "later",
    cursor,
    categories: [{ id: "a" }, { id: "b" }],
  });
  await pages.load(async () => ({ categories: [category("a", "changed"), category("c")], cursor: null }), {
    cursor,
  });
  // The Map in load keeps an id at its first position but takes its last value, so a stays in
  // front with the new name and c is appended.
  expect(pages.state.get().categories.map(({ name }) => name)).toEqual(["changed", "b", "c"]);
});
