/*
 * Holds the Arabic wording for playing and downloading guided lessons and meditations. Fixed
 * strings cover the player's states and failures, while the functions insert titles, times and
 * progress, and hand counted units to countOf so that the noun agrees with its number.
 */
import { countOf } from "@/core/texts/counts";

export const guidedContent = {
  back: "رجوع",
  retry: "إعادة المحاولة",
  open: (title: string) => `فتح «${title}»`,
  durationMinutes: (minutes: number) => countOf(minutes, "minute"),
  preview: "معاينة",
  empty: "لا يوجد محتوى متاح الآن.",
  unavailable: "هذا المحتوى غير متاح الآن.",
  refreshFailed: "تعذّر التحديث. تحقّق من الإنترنت وحاول مجددًا.",

  play: "تشغيل",
  pause: "إيقاف مؤقت",
  replay: "إعادة من البداية",
  playWhenReady: "شغّله حين يجهز",
  pendingPlay: "سيبدأ حين يجهز…",
  cancelPendingPlay: "إلغاء التشغيل",
  stopAndClosePlayer: "إيقاف المشغّل وإغلاقه",
  // Genitive, because the counted seconds follow the noun "تأخير"; skipForward does the same.
  skipBack: (seconds: number) => `تأخير ${countOf(seconds, "second", "genitive")}`,
  skipForward: (seconds: number) => `تقديم ${countOf(seconds, "second", "genitive")}`,
  seekBar: "موضع التشغيل",
  // Both values arrive as formatted text, not seconds.
  seekBarValue: (position: string, duration: string) => `${position} من ${duration}`,
  preparingAudio: "جارٍ تجهيز الصوت…",
  buffering: "جارٍ التحميل…",
  playbackDelayed: "التحميل أبطأ من المعتاد.",
  playbackFailedShort: "تعذّر التشغيل.",
  retryPlayback: "إعادة التشغيل",
  // Only the exact value "meditation" gets the meditation wording; anything else reads as a
  // lesson.
  completed: (kind: string) => (kind === "meditation" ? "اكتمل التأمل" : "اكتمل الدرس"),

  download: "تنزيل",
  downloaded: "محفوظ على جهازك",
  // Tests the type rather than truthiness, so 0 shows "0%" while null or undefined leaves the
  // figure out. The percentage isn't rounded here.
  downloading: (percent?: number | null) =>
    typeof percent === "number" ? `جارٍ التنزيل، ${percent}%` : "جارٍ التنزيل…",
  cancelDownload: "إلغاء التنزيل",
  downloadFailed: "تعذّر التنزيل. حاول مجددًا.",
  activitySaveFailed: "أكملت التأمل، وتعذّر حفظه في سجلك.",
  retryActivitySave: "احفظه الآن",
};
