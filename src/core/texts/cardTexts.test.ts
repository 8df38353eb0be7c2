/*
 * Pins finished Arabic sentences for self tests, subjects and exams, and study cards, so a change
 * in a shared counting or phrase helper shows up here as a changed sentence. Three tables pair a
 * text, already built while the table is read, with the string it must equal. Because the calls
 * run at that moment, a builder that throws breaks the loading of the file and not one row. The
 * last test compares two groups of texts with each other instead of with a fixed string.
 */
import { cardsStrings } from "./cardsStrings";
import { cardSubjectsStrings } from "./cardSubjectsStrings";
import { selfTestStrings } from "./selfTestStrings";

const { hub, mistakes, results, row, run } = selfTestStrings;
const subjects = cardSubjectsStrings;
const { deck, demo, pack, recite, review, scopes, study } = cardsStrings;

// The minutes are cut down, not rounded: 2.9 reads as two minutes and 0.5 as less than one. In
// resumeLine a null leaves the time out, while 0 still prints it, so the two must not be merged.
// The month of historyDay counts from one, so 3 is March, and a null year is left out.
test.each([
  [row.pausedTimed(4, 20, 0.5), "توقفت عند السؤال 4 من 20 · بقي أقل من دقيقة"],
  [row.pausedTimed(4, 20, 2.9), "توقفت عند السؤال 4 من 20 · بقيت دقيقتان"],
  [row.pausedTimed(4, 20, 11), "توقفت عند السؤال 4 من 20 · بقي 11 دقيقة"],
  [row.resumeLine(3, 10, null), "سؤال 3/10"],
  [row.resumeLine(3, 10, 0), "سؤال 3/10\u00A0· بقي أقل من دقيقة"],
  [hub.timed(1, 2), "محاكاة بوقت · سؤال واحد · دقيقتان"],
  [hub.historyDay(5, 14, 3, null), "14 مارس"],
  [hub.historyDay(400, 14, 3, 2025), "14 مارس 2025"],
  [run.finishBody(0, 0, null), "أجبت عن كل الأسئلة."],
  [run.finishBody(2, 1, 3), "بقي سؤالان بلا جواب، و3 دقائق. وعلّمت سؤالًا واحدًا لترجع إليه."],
  [run.finishBody(11, 2, null), "بقي 11 سؤالًا بلا جواب. وعلّمت سؤالين لترجع إليهما."],
  [results.missedSplit(0, 5), "5 بلا جواب"],
  [results.missedSplit(12, 1), "12 خطأ · سؤال بلا جواب"],
  [results.saveScope(2, 1, true), "يشمل خطأين وسؤالًا واحدًا بلا جواب، وتختار الباقي في القائمة."],
  [results.saveScope(12, 0, false), "يشمل 12 خطأً فقط. وتختار ما تريد من الأسئلة بلا جواب في القائمة."],
  [results.saved(2, null), "حفظناهما في «أخطائي»، ويعودان إليك حتى يثبتا."],
  [mistakes.todayPart(12, 2), "12 خطأ، نراجع اثنين منها اليوم"],
])("self tests: %s", (text, expected) => expect(text).toBe(expected));

// The month of finishAll counts from zero, so 2 is March, unlike historyDay above; it shows only
// in the row that also passes a year. studyCount caps the first number at the total, so 3 of 1
// reads as 1 of 1. whichSubjects gives the same question whether or not the name already starts
// with «مواد». Array.from with String yields twelve equal words, enough because only their number
// reaches the text.
test.each([
  [subjects.dateLine(1), "امتحانك غدًا"],
  [subjects.dateLine(14), "باقي 14 يومًا"],
  [subjects.rowDays(0), "الامتحان اليوم"],
  [subjects.spread(1, false), null],
  [subjects.spread(1, true), "موزعة على مادة واحدة ودراسة حرة"],
  [subjects.spread(2, true), "موزعة على مادتين ودراسة حرة"],
  [subjects.todayWords(2), "بطاقتان لليوم"],
  [subjects.todaySplit(0, 2), "جديدتان"],
  [subjects.todaySplit(2, 11), "2 للتثبيت\u00A0· 11 جديدة"],
  [subjects.learnNew(2), "ابدأ بطاقتين جديدتين"],
  [subjects.studyMore(2), "ادرس بطاقتين إضافيتين"],
  [subjects.studyMore(7), "ادرس 7 إضافية"],
  [subjects.studyCount(3, 1), "1 من 1 مجموعة"],
  [subjects.studyCount(1, 2), "1 من مجموعتين"],
  [subjects.deckLine(0, 12), "0 من 12\u00A0· لم تبدأ بعد"],
  [subjects.examAdded(["أحياء", "كيمياء"]), "أُضيفت مادتان إلى موادك"],
  [subjects.examAdded(Array.from({ length: 12 }, String)), "أُضيفت 12 مادة إلى موادك"],
  [subjects.whichSubjects("مواد التوجيهي"), "أي مواد التوجيهي تدرس؟"],
  [subjects.whichSubjects("التوجيهي"), "أي مواد التوجيهي تدرس؟"],
  [subjects.paceDay(7), "نحو 5 دقائق يوميًا مع المراجعات"],
  [subjects.paceDay(68), "نحو ساعة و15 دقيقة يوميًا مع المراجعات"],
  [subjects.finishAll(0, 2), "تنهي كل الفصول غدًا"],
  [subjects.finishAll(2, 2), "تنهي كل الفصول خلال يومين"],
  [subjects.finishAll(13, 2), "تنهي كل الفصول خلال 13 يومًا"],
  [subjects.finishAll(40, 2, 2027), "تنهي كل الفصول في مارس 2027"],
  [subjects.coverage(2, 5), "أضفت مجموعتين من 5 جاهزة لامتحانك، وكل مجموعة تضيفها تُحسب تلقائيًا."],
])("subjects and exams: %s", (text, expected) => expect(text).toBe(expected));

// Parts with nothing to say disappear: study.today(0, 3, 0, false) keeps just the reviews, and
// pack.updated(0, 0) is an empty string. recite.cost is different and prints its zero.
test.each([
  [
    cardsStrings.examPace(1, 1, true),
    "بقيت بطاقة جديدة واحدة؛ تعرض مراجعة اليوم نحو 1 منها كل يوم لتراها كلها قبل الامتحان بيومين.",
  ],
  [
    cardsStrings.examPace(40, 12, false),
    "بقيت 40 بطاقة جديدة، أكثر مما تتسع له الأيام قبل الامتحان؛ تعرض مراجعة اليوم 12 منها كل يوم، فابدأ بالأهم.",
  ],
  [scopes.progress(0, 2), "بطاقتان"],
  [scopes.progress(1, 2), "درست 1 من بطاقتين"],
  [deck.examUnitApplied(2), "وضبطنا الموعد نفسه لمجموعتين أخريين من الامتحان نفسه."],
  [deck.examUnitApplied(11), "وضبطنا الموعد نفسه لـ11 مجموعة أخرى من الامتحان نفسه."],
  [study.today(2, 0, 25, true), "خطة اليوم: بطاقتان جديدتان · نحو 25 دقيقة · من الفصول المختارة"],
  [study.today(0, 3, 0, false), "خطة اليوم: 3 مراجعات"],
  [recite.cost(0, 5), "0 نقطة لكل 5 بطاقات · خذ وقتك في التفكير بلا عدّاد"],
  [recite.saved(2), "حُفظت تقييمات بطاقتين."],
  [pack.updated(0, 0), ""],
  [pack.updated(2, 0), "وصلت إلى المجموعة بطاقتان جديدتان."],
  [pack.updated(0, 2), "أُزيلت من المجموعة بطاقتان، فتوقفت مراجعتهما."],
])("study cards: %s", (text, expected) => expect(text).toBe(expected));

// The demo card spells the grade labels out by hand, so renaming a button in review without
// editing that card fails here. The good grade must sit inside the double braces that mark the
// hidden words, the other one in plain quotes. If the third card is gone, lesson is undefined and
// the test fails too.
test("the demo deck names the grades as their buttons do", () => {
  const [, , lesson] = demo.cards;
  expect(lesson?.front).toContain(`«{{${review.good}}}»`);
  expect(lesson?.front).toContain(`«${review.again}»`);
});
