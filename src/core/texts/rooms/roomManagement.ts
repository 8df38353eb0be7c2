/*
 * Holds the Arabic wording with which a host runs a room: settings, code, lock, log, schedule,
 * session plan and goal. Nearly all of it is fixed text; the few functions only put a number into
 * words. The length helper serves both the lock and the schedule, so a span of time reads the same
 * in either place. The log's action names are typed as an open record, so a lookup can come back
 * undefined although the type says string, and otherAction is a general wording beside them.
 */
import { countOf } from "../counts";

/**
 * Whole hours are told in hours and everything else in minutes, with no mixed form: 120 becomes
 * two hours, while 90 stays ninety minutes. Zero divides evenly as well and so counts as zero
 * hours. The input should be whole minutes, because a fraction fails the remainder test and
 * reaches countOf as it is.
 */
function length(minutes: number): string {
  return minutes % 60 === 0 ? countOf(minutes / 60, "hour") : countOf(minutes, "minute");
}

/** How a host keeps a room. */
export const roomManagement = {
  hostsOnly: "إدارة الغرفة لمضيفها ومشرفيها فقط.",
  people: "من في الغرفة",
  inviting: "الدعوة والمشاركة",
  copyCode: "نسخ الرمز",
  codeCopied: "نُسخ الرمز",
  copyFailed: "تعذّر نسخ الرمز. حاول مجددًا.",
  settings: "إعدادات الغرفة",
  wordHint: "سطر قصير يقرؤه من يدخل الغرفة.",
  approval: "الدخول بموافقة",
  approvalHint: "لا يدخل أحد جديد حتى تقبل طلبه.",
  rotate: {
    title: "رمز جديد",
    description: "يتوقف الرمز والرابط الحاليان، ويجد الأعضاء الغرفة في «غرفي».",
    confirm: "غيّر الرمز",
  },
  archive: {
    title: "أرشفة الغرفة",
    description: "تُغلق الغرفة ويخرج من فيها. تجدها في «غرفي» إن أردت فتحها من جديد.",
    confirm: "أرشف الغرفة",
  },
  restore: {
    title: "إعادة فتح الغرفة",
    description: "تعود الغرفة برمزها وأعضائها.",
    confirm: "افتح الغرفة",
  },

  parts: "أقسام الإدارة",
  partOf: { people: "الناس والدعوة", settings: "الإعدادات" },

  lock: {
    title: "إقفال الدخول",
    hint: "لا يدخل أحد جديد لوقت تحدده.",
    locked: "الدخول مقفل الآن.",
    description: "يبقى من في الغرفة، ولا يدخل أحد جديد حتى ينتهي الوقت.",
    length,
    open: "افتح الدخول الآن",
  },
  log: {
    title: "سجل الإدارة",
    someone: "أحد الأعضاء",
    /** By the service's own words. */
    actions: {
      update: "تعديل الإعدادات",
      rotate: "تغيير الرمز",
      archive: "أرشفة الغرفة",
      restore: "إعادة فتح الغرفة",
      lock: "إقفال الدخول",
      unlock: "فتح الدخول",
      kick: "إخراج من الغرفة",
      promote: "تعيين مشرف",
      demote: "إلغاء الإشراف",
      transfer: "نقل الاستضافة",
      claim: "تولي الاستضافة",
      approve: "قبول طلب",
      decline: "رفض طلب",
    } as Record<string, string>,
    otherAction: "تغيير في الغرفة",
  },
  claim: {
    title: "تولَّ استضافة الغرفة",
    hint: "غادرها مضيفها، ولا أحد يديرها الآن.",
    description: "تصبح مضيفها، وتدير إعداداتها وأعضاءها.",
    confirm: "أتولاها",
  },

  results: "ما أنجزتموه",
  week: {
    title: "حصيلة الأسبوع",
    thisWeek: "هذا الأسبوع",
    lastWeek: "الأسبوع الماضي",
    members: "الأعضاء",
    bestNight: "أفضل ليلة",
    streak: "أسابيع متتالية",
    share: "شارك الحصيلة",
  },

  closingLine: "كلمة الختام",
  closingLineHint: "سطر يقرؤه من ينهي جلسته هنا.",
  light: "لون الأضواء",
  lightHint: "يظهر به ضوء كل من في الغرفة.",
  lightNames: ["عسلي", "عاجي", "برتقالي", "ليموني", "خوخي", "رملي", "نحاسي", "مشمشي"],

  planning: "الجلسات والهدف",
  schedule: {
    title: "موعد الجلسات",
    none: "بلا موعد. الغرفة مفتوحة في كل وقت.",
    kinds: { none: "بلا موعد", weekly: "كل أسبوع", interval: "كل مدة", once: "مرة واحدة" },
    day: "اليوم",
    time: "الساعة",
    every: "تتكرر كل",
    length,
    from: "ابتداءً من",
    noDays: "اختر يومًا واحدًا على الأقل.",
    past: "مضى هذا الوقت. اختر وقتًا قادمًا.",
  },
  plan: {
    title: "خطة الجلسة",
    focus: "التركيز",
    rest: "الراحة",
    rounds: "الجولات",
    minutes: "د",
    tooLong: "الجلسة أطول من المدة بين الجلسات. قصّرها أو غيّر الموعد.",
  },
  goal: "هدف الغرفة",
  goalHint: "ساعات كاملة من التركيز تجمعونها معًا.",
  // The hours go to countOf unrounded, so the caller passes a whole number, as the hint above
  // promises whole hours.
  goalHours: (hours: number) => countOf(hours, "hour"),
  intentions: "نوايا جاهزة",
  intentionsHint: "يختار منها الأعضاء ما يركّزون عليه.",
  // Prints the number as given. A caller that walks a list by index adds one first, or the first
  // intention would be labelled 0.
  intention: (number: number) => `النية ${number}`,

  entry: "الدخول إلى الغرفة",
  listed: "غرفة معلنة",
  listedHint: "يجدها كل من يبحث عن غرفة.",
};
