/*
 * Words the points balance: its screen title, badge, loading and failure notices, the monthly
 * rule, the price list and the first-use invitations. Functions that take `amount` expect finished
 * text, such as the result of `points`, while those that take numbers build the counted noun
 * themselves. The screen title and the spoken badge share one name from `wylaControls`, so they
 * change together.
 */
import { countOf } from "@/core/texts/counts";
import { wylaControls } from "./wylaNames";

export const wylaCredit = {
  screenTitle: wylaControls.balance,
  points: (points: number) => countOf(points, "point"),
  balance: (amount: string) => `رصيدك ${amount}`,
  badgeAccessibility: (amount: string) => `${wylaControls.balance}: ${amount}`,
  badgeLow: (amount: string) => `متبقٍ ${amount}`,
  balanceLoading: "جارٍ تحميل رصيدك…",
  balanceUnavailable: "تعذّر تحميل رصيدك. حاول مجددًا.",
  balanceUnknown: "لم يصلنا رصيدك بعد.",

  balanceDetailsLabel: "ما في رصيدك",
  allowanceBalanceLabel: "نقاط الشهر",
  permanentBalanceLabel: "نقاط تبقى حتى تستخدمها",
  // The two counts stand in different grammatical roles: `monthly` is the subject, in the default
  // case, and `cap` follows a preposition, hence the genitive.
  monthlyRule: (monthly: number, cap: number) =>
    `تصلك كل شهر ${countOf(monthly, "point")}، ويتجمع رصيدك حتى ${countOf(cap, "point", "genitive")}.`,

  costsLabel: "ثمن كل طلب",
  costs: {
    request: "رسالة",
    image: "سؤال مع صورة",
    voice: "محادثة صوتية",
    cards: "بطاقات من درسك",
    recite: "تسميع البطاقات",
    perMinute: (points: number) => `${countOf(points, "point")} لكل دقيقة`,
    // Equal ends collapse to one price, so 3 and 3 give just the counted points. With 2 and 5 the
    // low end is a bare digit and the noun follows the high end alone. Pass the lower value first,
    // as nothing here sorts them.
    range: (low: number, high: number) =>
      low === high ? countOf(low, "point") : `من ${low} إلى ${countOf(high, "point", "genitive")}`,
    perCards: (points: number, cards: number) =>
      `${countOf(points, "point")} لكل ${countOf(cards, "card", "genitive")}`,
  },

  consentAccept: "أوافق",
  activateNow: "فعّل وايلا",
  activateAgain: "فعّل وايلا من جديد",
  firstUse: {
    title: "لنبدأ معًا",
    /** By what the user was about to ask for. */
    tryTitle: {
      explain: "دعني أشرح لك البطاقة",
      similar: "دعني أقترح بطاقات مشابهة",
      refine: "دعني أحسّن صياغة البطاقة",
      recite: "سمّع لي بطاقاتك",
      question: "دعني أشرح لك السؤال",
      quickTest: "دعني أختبرك",
    },
  },

  hintCards: "أعطِ وايلا درسك، فيصنع منه بطاقاتك.",
  hintCardsAction: "جرّب ذلك",
  dismissHint: "إخفاء الاقتراح",
};
