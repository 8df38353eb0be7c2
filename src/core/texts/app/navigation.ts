/*
 * Gives the app's pages their Arabic titles, each with a longer wording that starts with the same
 * title and adds what the page holds or what is waiting there.
 */
import { countOf } from "@/core/texts/counts";

export const navigation = {
  home: "المؤقت",
  homeAccessibility: "المؤقت، الصفحة الرئيسية",
  homeWithActiveSession: "المؤقت، لديك جلسة جارية",
  planning: "التخطيط",
  planningAccessibility: "التخطيط، نواياك لليوم والأيام القادمة",
  // The noun comes from countOf because its form in Arabic changes with the number.
  planningWithRemaining: (remaining: number) => `التخطيط، بقيت اليوم ${countOf(remaining, "intention")}`,
  cards: "البطاقات",
  cardsAccessibility: "البطاقات، موادك ومراجعاتك",
  habits: "العادات",
  habitsAccessibility: "العادات، متابعة عاداتك",
  readiness: "الاستعداد",
  readinessAccessibility: "الاستعداد، تمارين قصيرة قبل التركيز",
  meditations: "التأملات",
  meditationsAccessibility: "التأملات، جلسات صوتية هادئة",
  library: "المكتبة",
  libraryAccessibility: "المكتبة، دروس ودورات",
  achievements: "إحصائياتك",
  achievementsWithInsight: "إحصائياتك، لديك ملاحظة جديدة",
};
