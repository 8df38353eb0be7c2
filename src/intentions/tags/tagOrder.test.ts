/*
 * Checks the sort order and which tags a closed list shows.
 */
import { getVisibleIntentionTags, type IntentionTag, sortIntentionTags } from "./tagOrder";

const tag = (id: string, fields: Partial<IntentionTag> = {}): IntentionTag => ({
  color: "#E79AA5",
  createdAt: 0,
  id,
  name: id,
  source: "manual",
  ...fields,
});
const used = (lastUsedAt: number) => ({ lastUsedAt, pathCount: 1, sessionCount: 1, totalSeconds: 60 });
const ids = (tags: readonly IntentionTag[]) => tags.map(({ id }) => id);

test("puts the last used tags first, then the newest, then the built-in ones in their order", () => {
  // The input is out of order so that each rule has to act: lastUsedAt 1 over 0, createdAt 5 over
  // 0, work before reading by rank, and the last two by Arabic name.
  const tags = [
    tag("b", { name: "تاريخ" }),
    tag("a", { name: "أدب" }),
    tag("reading"),
    tag("work"),
    tag("new", { createdAt: 5 }),
    tag("used", { usage: used(1) }),
  ];
  expect(ids(sortIntentionTags(tags))).toEqual(["used", "new", "work", "reading", "a", "b"]);
});

test("shows the chosen tag in place of the fifth", () => {
  const tags = ["1", "2", "3", "4", "5", "6", "7"].map((id) => tag(id));
  // Tag 7 lies outside the first five and takes the place of 5; tag 2 is already inside, so
  // nothing is replaced.
  expect(ids(getVisibleIntentionTags(tags, "7", false))).toEqual(["1", "2", "3", "4", "7"]);
  expect(ids(getVisibleIntentionTags(tags, "2", false))).toEqual(["1", "2", "3", "4", "5"]);
  expect(getVisibleIntentionTags(tags, "7", true)).toHaveLength(7);
});
