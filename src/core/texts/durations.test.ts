/*
 * Pins down how counts, durations and clock times are worded, and then the sentences built on
 * them. The first tables call the helpers in counts and durations directly; later ones go through
 * the string tables, so they also catch a sentence that uses the wrong case or rounding. Many rows
 * sit where the wording changes, such as 59 and 60 seconds or 10 and 11 sessions.
 */
import { appStrings } from "./appStrings";
import { countOf, countUpToTen } from "./counts";
import {
  compactDuration,
  formatConfiguredVererazuDuration,
  formatStatisticsDisplayDuration,
  formatTodayFocusDuration,
  studyDuration,
  timeAgo,
} from "./durations";
import { focusRoomsStrings } from "./focusRoomsStrings";
import { tomorrowAnchorStrings } from "./tomorrowAnchorStrings";

const belowOne = "\u2066< 1\u2069";

// countOf compares the whole number with 3 and 10, not its last two digits, so 103 takes the form
// of 11.
test.each([
  [0, "0 جلسة"],
  [1, "جلسة واحدة"],
  [2, "جلستان"],
  [3, "3 جلسات"],
  [10, "10 جلسات"],
  [11, "11 جلسة"],
  [100, "100 جلسة"],
  [102, "102 جلسة"],
  [103, "103 جلسة"],
])("%d sessions", (count, text) => expect(countOf(count, "session")).toBe(text));

// Only some nouns have an object form for one. "day" has it, so the accusative differs from the
// genitive, which falls back to the plain form.
test("the case of the sentence chooses the form of one and two", () => {
  expect(countOf(1, "day", "accusative")).toBe("يومًا واحدًا");
  expect(countOf(1, "day", "genitive")).toBe("يوم واحد");
  expect(countOf(2, "card", "genitive")).toBe("بطاقتين");
});

// countUpToTen words 0 itself with the plural, whatever the case, and passes 2 and 11 on to
// countOf.
test("some counts take the plural for none", () => {
  expect([0, 2, 11].map((count) => countUpToTen(count, "person", "genitive"))).toEqual([
    "0 أشخاص",
    "شخصين",
    "11 شخصًا",
  ]);
});

// Seconds are rounded down to minutes and the default case is the accusative: 7320 seconds are 122
// minutes, so both the 2 hours and the 2 minutes take the object form.
test.each([
  [-5, "0 دقيقة"],
  [59, "أقل من دقيقة"],
  [60, "دقيقة واحدة"],
  [660, "11 دقيقة"],
  [3600, "ساعة"],
  [7320, "ساعتين ودقيقتين"],
  [7500, "ساعتين و5 دقائق"],
  [39_600, "11 ساعة"],
])("focused time of %d seconds", (seconds, text) => expect(formatTodayFocusDuration(seconds)).toBe(text));

test("focused time as the subject of its sentence", () =>
  expect(formatTodayFocusDuration(7320, "nominative")).toBe("ساعتان ودقيقتان"));

// The length is rounded to whole seconds: 2.05 minutes become 123 seconds, told as 2 minutes and 3
// seconds. There is no hour part, so 103 minutes stay minutes.
test.each([
  [0, "0 ثانية"],
  [1 / 60, "ثانية واحدة"],
  [0.5, "30 ثانية"],
  [1.5, "دقيقة واحدة و30 ثانية"],
  [2.05, "دقيقتان و3 ثوانٍ"],
  [103, "103 دقيقة"],
])("a length set to %d minutes", (minutes, text) =>
  expect(formatConfiguredVererazuDuration(minutes)).toBe(text),
);

// 61 leaves a rest of 1, which is the bare "دقيقة" here; 120 leaves no rest, so the hours stand
// alone.
test("study time has short forms and no word for none", () => {
  expect(studyDuration(0)).toBe("");
  expect(studyDuration(61)).toBe("ساعة ودقيقة");
  expect(studyDuration(120, true)).toBe("ساعتين");
});

// 7260 seconds are 121 minutes. The numerals 2 and 1 stay written, where countOf would replace
// them with words.
test.each([
  [0, "0 دقيقة"],
  [30, `${belowOne} دقيقة`],
  [7260, "2 ساعة و1 دقيقة"],
  [12_000, "3 ساعات و20 دقيقة"],
])("the large figure of %d seconds keeps its numerals", (seconds, text) =>
  expect(formatStatisticsDisplayDuration(seconds)).toBe(text),
);

// Rounding comes before the split into hours: 59.6 minutes become 60, which must read as one hour
// and not as 60 minutes.
test.each([
  [0, "0 د"],
  [0.5, "أقل من د"],
  [59.6, "1 س"],
  [125, "2 س 5 د"],
])("%d minutes in a narrow place", (minutes, text) => expect(compactDuration(minutes)).toBe(text));

test.each([
  [0, "قبل لحظات"],
  [2, "قبل دقيقتين"],
  [59, "قبل 59 دقيقة"],
  [125, "قبل ساعتين"],
])("%d minutes ago", (minutes, text) => expect(timeAgo(minutes)).toBe(text));

// Midnight and noon both leave 0 after the division by 12 and must read 12. 785 is 13 hours and 5
// minutes, with the minute padded to two digits.
test.each([
  [0, "\u206612:00\u2069 ص"],
  [720, "\u206612:00\u2069 م"],
  [785, "\u20661:05\u2069 م"],
  [1439, "\u206611:59\u2069 م"],
])("minute %d of the day", (minute, text) => expect(tomorrowAnchorStrings.time(minute)).toBe(text));

test("59 seconds read differently in each place", () => {
  const { statistics } = appStrings.intentions;
  expect(statistics.tagDuration(59)).toBe(`${belowOne} د`);
  expect(statistics.compactDuration(59)).toBe("أقل من د");
  expect(appStrings.focusGoal.compactFocusedToday(59)).toBe("اليوم: 0 د تركيز");
  expect(appStrings.focusGoal.balance(59, null)).toBe("صفحة اليوم بيضاء");
});

test("what the named sessions tell is counted in the case of its sentence", () => {
  const { intentionNamingInsight, intentionNamingEvidence } = appStrings.intentions.reflection;
  // The same two minutes take both forms within one sentence, first as a subject and then after
  // the verb.
  expect(intentionNamingInsight(2, 2, 1)).toContain("مدتها دقيقتان، استمر تركيزك عادةً دقيقتين،");
  expect(intentionNamingEvidence(6)).toContain("6 جلسات محفوظة");
});

test("a timer plan is short in sight, and whole where it is heard or read", () => {
  const { compactSessionPlan, sessionPlanAccessibility, planSummary } = appStrings.vererazu;
  expect(compactSessionPlan(0.5, 2)).toBe("جولتان × 30 ث");
  expect(sessionPlanAccessibility("متوازن", 25, 4, 5)).toBe(
    "متوازن، 4 جولات تركيز، 25 دقيقة لكل جولة، استراحة 5 دقائق بين الجولات",
  );
  // A single round has no gap to fill, so the break of 5 minutes is passed in but left untold.
  expect(sessionPlanAccessibility("هادئ", 1.5, 1, 5)).toBe(
    "هادئ، جولة تركيز واحدة، دقيقة واحدة و30 ثانية لكل جولة",
  );
  // A last break of 0 is said outright as no break, and one round again drops the break between
  // rounds.
  expect(planSummary(2, 1, 5, 0)).toBe("جولة تركيز واحدة لمدة دقيقتين، بدون راحة بعد آخر جولة.");
  expect(planSummary(25, 4, 5, 15)).toBe(
    "4 جولات تركيز، كل جولة 25 دقيقة، بينها راحة 5 دقائق، وبعد آخر جولة راحة 15 دقيقة.",
  );
});

// 62 days hold 8 full weeks, while 63 are already told in months. Sessions and seconds stay fixed,
// so only the span varies.
test.each([
  [2, "يومين"],
  [13, "13 يومًا"],
  [14, "أسبوعين"],
  [62, "8 أسابيع"],
  [63, "شهرين"],
  [330, "11 شهرًا"],
])("a journey over %d days", (days, span) =>
  expect(appStrings.intentions.closure.reward.acrossDays(2, days, 3600)).toBe(
    `جلستان على مدى ${span} · ساعة من التركيز`,
  ),
);

// Unlike countOf, this wording takes 103 like 3, with the plural noun and its verb, and gives 100
// a bare singular.
test.each([
  [3, "3 تطبيقات ستُقفل"],
  [11, "11 تطبيقًا سيُقفل"],
  [100, "100 تطبيق سيُقفل"],
  [103, "103 تطبيقات ستُقفل"],
])("%d locked apps are judged by their last two digits", (count, text) =>
  expect(appStrings.focusProtection.dial.appsWillLock(count)).toBe(text),
);

// Noun, verb and pronoun change together at 1, 2 and 3. At 11 the noun turns singular while the
// verb stays plural.
test.each([
  [1, "شخص واحد يركّز حولك الآن… نكمل معه قليلًا؟", "شخص بدأ معك"],
  [2, "اثنان يركّزان حولك الآن… نكمل معهما قليلًا؟", "شخصين بدآ معك"],
  [3, "3 أشخاص يركّزون حولك الآن… نكمل معهم قليلًا؟", "3 أشخاص بدؤوا معك"],
  [11, "11 شخصًا يركّزون حولك الآن… نكمل معهم قليلًا؟", "11 شخصًا بدؤوا معك"],
])("the verbs agree with %d people who focus, too", (count, around, begun) => {
  expect(focusRoomsStrings.stopWithOthers(count)).toBe(around);
  expect(focusRoomsStrings.youHereWith(count)).toBe(`أنت هنا · مع ${begun}`);
});

test("a price names its cards", () => {
  expect(appStrings.wylaCredit.costs.perCards(3, 2)).toBe("3 نقاط لكل بطاقتين");
});

test("the chat counts new cards by the noun's place in the sentence", () => {
  const { made, more, pace } = appStrings.smartWyla.chat.cards;
  // map also passes the index, so a second parameter added to made or more would receive it.
  expect([1, 2, 3, 11].map(made)).toEqual(
    ["بطاقة واحدة", "بطاقتين", "3 بطاقات", "11 بطاقة"].map((cards) => `صنعتُ لك ${cards}`),
  );
  expect([1, 2, 3].map(more)).toEqual(
    ["بطاقة واحدة أخرى", "بطاقتان أخريان", "3 بطاقات أخرى"].map((cards) => `ومعها ${cards}`),
  );
  // Only the text before the first Arabic comma is compared, so the rest of the sentence may
  // change freely.
  expect([1, 2, 3].map((today) => pace(today, 9, 5).split("،")[0])).toEqual(
    ["بواحدة", "باثنتين", "بـ3"].map((cards) => `نبدأ اليوم ${cards} منها على دفعات من 5`),
  );
  expect(appStrings.smartWyla.andMore("مراجعة", 2)).toBe("مراجعة، واثنتان غيرها");
});
