/*
 * Words the daily reminder: its settings, the offer to turn it on, and the notifications
 * themselves. timeValue is the shared twelveHourClock under another name, so a change there also
 * changes the time shown here. The policy text promises one reminder a day and a stop after a week
 * away, so it has to change whenever that behaviour does.
 */
import { common } from "@/core/texts/app/common";
import { twelveHourClock } from "@/core/texts/durations";

/** One notification a day while cards wait for their review. */
export const reminder = {
  /** Also names the notifications in the phone's settings. */
  title: "تذكير البطاقات",
  dailyTitle: "تذكير يومي",
  scope: "في الأيام التي لديك فيها مراجعة",
  enabled: "ذكّرني كل يوم",
  time: "وقت التذكير",
  timeValue: twelveHourClock,
  off: "متوقف",
  paused: "ينتظر نهاية جلستك",
  policy: "يصلك مرة في اليوم حين تنتظرك بطاقات للمراجعة، ولا يقاطع تركيزك. وإن غبت أسبوعًا توقف حتى تعود.",
  denied: "إشعارات أوستريل ممنوعة في هاتفك.",
  deniedInBrowser: "إشعارات أوستريل ممنوعة في متصفحك. اسمح بها من إعدادات الموقع.",
  openSettings: "افتح إعدادات الهاتف",
  failed: "تعذّر ضبط التذكير. حاول مجددًا.",
  retry: common.retry,

  offerTitle: "هل نذكّرك ببطاقاتك؟",
  offerBody: "اختر وقتًا يناسبك، ونذكّرك حين تنتظرك مراجعة.",
  enable: "ذكّرني",
  later: "ليس الآن",

  notificationTitle: "بطاقات اليوم تنتظرك",
  examTitle: (deck: string) => `اقترب امتحان «${deck}»`,
  notificationBody: "راجعها في دقائق قبل أن تنساها.",
  pausedTitle: "نوقف التذكير حتى تعود",
  pausedBody: "بطاقاتك محفوظة. افتحها متى شئت، ونعود إلى تذكيرك.",
};
