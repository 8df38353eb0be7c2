/*
 * Holds the fixed wording of a running focus session, with two builders that turn a description,
 * and a time where there is one, into a single Arabic phrase.
 */
import { leftToRightIsolate } from "@/core/texts/direction";

/** The focus session that goes on while the user studies cards. */
export const sessionTimer = {
  title: "جلسة تركيزك",
  focus: "تركيز",
  openFocus: "تركيز مفتوح",
  break: "راحة",
  ready: "جولتك التالية جاهزة",
  paused: "متوقف مؤقتًا",
  ended: "انتهت الجلسة",
  remaining: "الوقت المتبقي",
  elapsed: "الوقت المنقضي",
  back: "العودة إلى البطاقات",
  open: (description: string, time: string, timeLabel: string) =>
    `${description}، ${timeLabel} ${leftToRightIsolate(time)}`,
  openWithoutTime: (description: string) => `جلسة التركيز: ${description}`,
};
