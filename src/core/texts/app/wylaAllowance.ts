/*
 * Words the daily allowance for messages, images, card sets and video minutes, together with the
 * extra points that can pay beyond it. Fixed labels stand beside small functions that put a number
 * or a ready text into a sentence. Counted nouns go through `countOf`, which picks the Arabic form
 * for the number and the grammatical case. No state is kept, so each result depends on the
 * arguments and, for dates, on the device's time zone.
 */
import { gregorianMonths } from "@/core/texts/calendar";
import { countOf } from "@/core/texts/counts";
import { wylaControls } from "./wylaNames";

/**
 * One and two points are written as words without a digit, as Arabic does for singular and dual.
 * Other values, zero included, get the prefix "بـ" and the counted noun, so 5 goes through
 * `countOf(5, "point")`.
 */
function priced(what: string, points: number): string {
  if (points === 1) return `${what} بنقطة`;
  return points === 2 ? `${what} بنقطتين` : `${what} بـ${countOf(points, "point")}`;
}

export const wylaAllowance = {
  usage: wylaControls.usage,
  figures: {
    video: "دقائق الفيديو",
    saved: "دقائق محفوظة",
    sample: "رسائل متبقية",
    extra: "نقاط إضافية",
  },
  usageMinutes: (minutes: number) => countOf(minutes, "minute"),
  joined: (first: string, second: string) => `${first} · ${second}`,
  date: (time: string) => {
    // Day and month are read in local time, so a moment near midnight can show a different day in
    // another time zone. `getMonth` counts from 0, which matches the January-first table. The text
    // must be one `Date` can parse, otherwise "NaN undefined" is printed.
    const day = new Date(time);
    return `${day.getDate()} ${gregorianMonths[day.getMonth()]}`;
  },
  renewsOn: (date: string) => `تتجدد في ${date}`,
  renewsWithPlan: "تتجدد مع حصتك",

  today: "اليوم",
  bars: { chat: "الرسائل", cards: "مجموعات البطاقات" },
  barAccessibility: (label: string, percent: number) => `${label}، استخدمت ${percent}%`,
  fairUse: "لكل يوم حدّ، ويبدأ العدّ من جديد غدًا.",

  extraLabel: "ثمن الطلب من النقاط الإضافية",
  prices: {
    message: "رسالة",
    image: "صورة",
    cardSet: "مجموعة بطاقات",
    videoMinute: "دقيقة فيديو",
  },
  extraRule: "لا تُخصم النقاط الإضافية إلا بعد بلوغ حدّك.",
  autoExtraTitle: "المتابعة بالنقاط الإضافية تلقائيًا",
  autoExtraHint: "إن أوقفتها نسألك قبل أن نخصم منها.",

  eachMessage: (points: number) => priced("كل رسالة", points),
  eachCardSet: (points: number) => priced("كل مجموعة بطاقات", points),

  videoLeft: (minutes: number) =>
    minutes > 0 ? `متبقٍ من الفيديو ${countOf(minutes, "minute")}` : "نفدت دقائق الفيديو",
  videoLength: (minutes: number) => `مدة الفيديو: ${countOf(minutes, "minute")}`,
  videoSaved: (minutes: number) => `محفوظ لك من قبل: ${countOf(minutes, "minute")}`,
  videoExtra: (points: number) => `نقاطك الإضافية: ${points}`,
  // Minutes are the object of the verb here, hence the accusative. Zero or less takes the other
  // sentence, which names no number.
  videoShort: (minutes: number) =>
    minutes > 0
      ? `الفيديو أطول مما بقي لك. يكفي رصيدك ${countOf(minutes, "minute", "accusative")}.`
      : "لم يبقَ في رصيدك ما يكفي لهذا الفيديو.",
  videoPerMinute: (points: number) => `${countOf(points, "point")} لكل دقيقة`,
  addMinutes: "إضافة دقائق",

  // Two messages need the dual noun without a digit, so that sentence is written out. Other counts
  // go through `countOf`.
  sampleLeft: (messages: number) =>
    `${messages === 2 ? "بقيت رسالتان" : `بقيت ${countOf(messages, "message")}`} في تعارفنا`,
  sampleEnded: "انتهت رسائل تعارفنا.",
  near: "اقتربت من حدّ رسائلك لهذا اليوم.",
  extraLine: "بلغت حدّ النقاط الإضافية لهذا اليوم.",
  chatLine: "بلغت حدّ رسائلك لهذا اليوم، ويبدأ العدّ من جديد غدًا.",
  imagesLine: "بلغت حدّ الصور لهذا اليوم.",
  extra: "نقاطك الإضافية",
  extraQuestion: "بلغت حدّك من وايلا لهذا اليوم. هل تكمل بنقاطك الإضافية؟",
  useExtra: "أكمل بالنقاط الإضافية",
  extraNow: "بلغت حدّك اليوم، ونكمل من نقاطك الإضافية.",
  reviewCards: "راجع بطاقات اليوم",
  consentCost: "كل طلب يُحسب من حصتك، وترى ما بقي منها متى شئت.",
};
