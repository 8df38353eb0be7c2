/*
 * Supplies the Arabic wording for courses and lessons: browsing, progress, playback, attachments
 * and saved copies. Short summary lines are built as lists of parts from which the empty ones are
 * filtered before joining with a dot, so a missing length or state leaves no stray separator.
 */
import { countOf } from "@/core/texts/counts";
import { leftToRightIsolate } from "@/core/texts/direction";

const mediaNames = { audio: "صوت", video: "فيديو", text: "قراءة" };
/**
 * A new lesson has an empty label on purpose: lessonMeta drops empty parts, so the line ends after
 * the length.
 */
const lessonStates = { completed: "مكتمل", started: "بدأته", new: "" };

function length(minutes: number): string {
  return countOf(minutes, "minute");
}

/** "4 دروس · 32 دقيقة"; lessons without a length leave it out. */
function meta(lessons: number, minutes: number): string {
  // The comparison yields false for 0 minutes, and filter removes it. The lesson count is text and
  // stays even for 0.
  return [countOf(lessons, "lesson"), minutes > 0 && length(minutes)].filter(Boolean).join(" · ");
}

export const learning = {
  browseCourses: "الدورات",
  downloads: "المحفوظة",
  allTopics: "كل المواضيع",
  openCourse: (title: string) => `فتح دورة «${title}»`,
  continueLearning: "أكمل من حيث توقفت",
  continueLesson: (title: string) => `متابعة درس «${title}»`,
  courseMeta: meta,
  unitMeta: meta,
  // Only the total takes a noun, in the genitive after "من"; the completed count stays a bare
  // number.
  completedCount: (completed: number, total: number) =>
    `أكملت ${completed} من ${countOf(total, "lesson", "genitive")}`,
  courseProgressCount: (completed: number, total: number) => `${completed} / ${total}`,

  startCourse: "ابدأ الدورة",
  resumeCourse: "أكمل الدورة",
  reviewCourse: "راجع الدورة",
  courseOverview: "عن الدورة",
  courseCompleted: "أكملت الدورة",
  presentedBy: (name: string) => `يقدّمها ${name}`,
  outcomes: "ماذا ستتعلم؟",
  prerequisites: "قبل أن تبدأ",
  curriculum: "الدروس",
  readMore: "اقرأ المزيد",
  readLess: "عرض أقل",
  resumeHere: "أكمل من هنا",

  // The key types tie both arguments to the tables above, so a new medium or state needs a label
  // there first. Audio with 0 minutes in the new state gives just "صوت".
  lessonMeta: (mediaType: keyof typeof mediaNames, minutes: number, state: keyof typeof lessonStates) =>
    [mediaNames[mediaType], minutes > 0 && length(minutes), lessonStates[state]].filter(Boolean).join(" · "),
  // Prints the position as given, so pass 1 for the first lesson, not an array index of 0.
  lessonPosition: (position: number, total: number) =>
    `الدرس ${position} من ${countOf(total, "lesson", "genitive")}`,
  currentLesson: "الدرس الحالي",
  previousLesson: "الدرس السابق",
  nextLesson: "الدرس التالي",
  markCompleted: "أكملت الدرس",
  completed: "مكتمل",
  explanation: "الشرح",
  materials: "المرفقات",
  savedExplanation: "نسخة محفوظة من الشرح على جهازك.",
  savedRegionLesson: "لم يعد هذا الدرس متاحًا في بلدك، وبقيت نسختك المحفوظة.",
  regionUnavailable: "هذا المحتوى غير متاح في بلدك.",
  backToAvailable: "إلى المحتوى المتاح",
  backToTimer: "إلى المؤقت",

  loadingLesson: "جارٍ تحميل الدرس…",
  loadingVideo: "جارٍ تحميل الفيديو…",
  videoFailed: "تعذّر تشغيل الفيديو.",
  speed: (rate: number) => `سرعة التشغيل ${rate}`,
  // Isolated so that the number and the multiplication sign keep their left-to-right order inside
  // Arabic text.
  speedShort: (rate: number) => leftToRightIsolate(`${rate}×`),
  connectionFailed: "تعذّر الاتصال. تحقّق من الإنترنت وحاول مجددًا.",
  serviceFailed: "الدرس غير متاح الآن. حاول بعد قليل.",
  linkFailed: "تعذّر فتح المرفق. حاول مجددًا.",
  explanationSaveFailed: "تعذّر حفظ الشرح على جهازك.",
  progressSaveFailed: "تعذّر حفظ تقدمك. المس للمحاولة مجددًا.",
  settingsSaveFailed: "تعذّر حفظ السرعة. المس للمحاولة مجددًا.",
  retry: "إعادة المحاولة",

  // Takes text, so the caller decides how many decimals to show.
  fileSize: (megabytes: string) => `${megabytes} ميغابايت`,
  // Expects a finished size phrase, such as the result of fileSize or downloadSizeUnknown.
  downloadVideo: (size: string) => `تنزيل الفيديو · ${size}`,
  downloadedSize: (size: string) => `محفوظ على جهازك · ${size}`,
  downloadSizeUnknown: "الحجم غير معروف",
  deleteDownload: "حذف الفيديو من الجهاز",
  downloadStorageFailed: "لا تكفي مساحة جهازك لهذا الفيديو.",
  downloadSaveFailed: "اكتمل التنزيل، وتعذّر حفظ الملف.",
};
