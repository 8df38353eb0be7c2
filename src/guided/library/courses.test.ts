/*
 * Tests how courses are built, ordered and resumed, and how lesson titles and outcomes are
 * cleaned. Progress is written as short strings that progressOf turns into the map the functions
 * take, so each case fits on one line.
 */
import { parseCourseMetadata } from "@/guided/catalog/lessonMetadata";
import { catalogOf, lesson, meditation } from "@/guided/catalog/sampleCatalog";
import { courseLessonGroups, numberedLessonTitle } from "./courseLessons";
import { buildCourses, courseAction, findResume, outcomeLines } from "./courses";

const [collection] = catalogOf([]).collections;
/**
 * Gives the lessons in the order of their ids here, without going through the sorting of
 * buildCourses.
 */
const courseOf = (id: string, lessonIds: string[]) => ({
  ...collection!,
  id,
  lessons: lessonIds.map((own) => lesson(own, "text")),
});

/** "a:5" was opened at 5, "a:5!" is completed too. */
function progressOf(entries: string) {
  // Ids are one character and times one digit, so "a:1! b:3" gives two records. An empty string
  // gives an empty map.
  const all = [...entries.matchAll(/(\w):(\d)(!?)/g)];
  return new Map(
    all.map(([, id, time, mark]) => [id!, { completed: mark === "!", lastOpenedAt: Number(time) }]),
  );
}

// The stray lesson names an unknown unit and so comes first, despite its sortOrder of 99. The unit
// without lessons gives no group, and the collection with nothing but a meditation gives no
// course.
test("lessons go by unit, then by order, then by the numbers in their ids", () => {
  const units = ["first", "empty", "second"].map((id) => ({ id, title: id }));
  const withUnits = { ...collection!, course: parseCourseMetadata({ version: 1, units }) };
  const courses = buildCourses(
    [{ ...collection!, id: "without-lessons" }, withUnits],
    [
      lesson("l-10", "text", { unitId: "second" }),
      lesson("l-2", "text", { unitId: "second" }),
      lesson("late", "text", { unitId: "first", sortOrder: 9 }),
      lesson("soon", "text", { unitId: "first", sortOrder: 8 }),
      lesson("stray", "text", { unitId: "unknown", sortOrder: 99 }),
      meditation("m", { collectionId: "without-lessons" }),
    ],
  );
  expect(courses).toHaveLength(1);
  const groups = courseLessonGroups(courses[0]!.lessons, withUnits);
  expect(groups.map(({ title, lessons }) => `${title}: ${lessons.map(({ id }) => id)}`)).toEqual([
    ": stray",
    "first: soon,late",
    "second: l-2,l-10",
  ]);
});

// In "b:2 c:2" the tie goes to the earlier lesson. In "b:1 c:2!" the latest lesson is finished, so
// the first unfinished one is offered, which is a and not b.
test.each([
  ["", "start a"],
  ["a:0!", "start b"],
  ["a:1 c:2", "resume c"],
  ["b:2 c:2", "resume b"],
  ["b:1 c:2!", "resume a"],
  ["a:1! b:3! c:2!", "review a"],
])("the progress %j offers %s", (entries, expected) => {
  const { kind, lesson: next } = courseAction(courseOf("one", ["a", "b", "c"]), progressOf(entries));
  expect(`${kind} ${next.id}`).toBe(expected);
});

// "a:0!" is completed but was never opened, so there is nothing to resume. In "a:1 x:2!" the
// course opened last is finished and the other one takes its place.
test.each([
  ["a:0!", undefined],
  ["a:1 x:2", "x"],
  ["a:1 x:2!", "a"],
  ["a:1! b:1! x:2!", undefined],
])("with %j the card resumes %s", (entries, id) => {
  expect(
    findResume([courseOf("one", ["a", "b"]), courseOf("two", ["x"])], progressOf(entries))?.lesson.id,
  ).toBe(id);
});

// "03" is not the text "3", the Arabic digit is not matched by 0-9, and in the last title the
// number stands beyond the first 16 characters.
test.each([
  [" الدرس 3: التركيز ", "الدرس 3: التركيز"],
  ["الدرس 03", "3. الدرس 03"],
  ["الدرس ٣", "3. الدرس ٣"],
  ["عنوان طويل وفي آخره 3", "3. عنوان طويل وفي آخره 3"],
])("the third lesson %j shows as %j", (title, shown) => {
  expect(numberedLessonTitle(title, 3)).toBe(shown);
});

test("outcomes lose their list marks, but not a number that belongs to them", () => {
  expect(outcomeLines("1) أولى\r\n- ثانية\n\n2026 سنة\n1.5 ساعة")).toEqual([
    "أولى",
    "ثانية",
    "2026 سنة",
    "1.5 ساعة",
  ]);
});
