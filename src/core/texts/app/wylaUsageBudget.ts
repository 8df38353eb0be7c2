/*
 * Words the share of use that each request draws from: approval of large requests, what is left,
 * renewal, rollover, extra balance and the history of requests. Amounts are shown as percentages,
 * which callers pass ready to print, since nothing here rounds or limits them. The kinds in
 * `shares` are the common key: `shareOf`, `planTitle` and `near` each carry the same four, so a
 * new kind must be added to all of them.
 */
import { countOf } from "@/core/texts/counts";
import { wylaControls } from "./wylaNames";

/** By the kind of share: one that renews monthly, or one that is given once. */
const shares = {
  none: "حصتك",
  monthly: "حصتك هذا الشهر",
  taste: "حصة تعارفنا",
  welcome: "حصتك الترحيبية",
};

/**
 * `Partial` makes a lookup possibly undefined, so the type checker keeps reminding readers of this
 * table that a feature may have no name here.
 */
const activities: Partial<Record<string, string>> = {
  wyla_workflow: "رسالة إلى وايلا",
  wyla_cards: "بطاقات صنعها وايلا",
};

/**
 * In `planTitle` the spread comes first and `none` after it, because the later key wins. In the
 * other order the title for a user without a share would fall back to "حصتك".
 */
export const wylaUsageBudget = {
  title: wylaControls.usage,
  description: "تُحسب حصتك بحجم ما يعمله وايلا، لا بعدد الرسائل.",
  operationRule: "كل طلب يأخذ من حصتك بقدر حجمه، ونسألك قبل الطلبات الكبيرة.",

  approveTitle: "هذا طلب كبير",
  // `share` is a finished phrase, such as an entry of `shareOf`. For 30 and the monthly kind the
  // sentence ends "30% من حصتك هذا الشهر".
  approveBody: (percent: number, share: string) => `قد يأخذ حتى ${percent}% من ${share}.`,
  approveAction: "أكمل الطلب",
  shareOf: shares,

  planTitle: { ...shares, none: "لا حصة لديك الآن" },
  // Zero or less says that not even one message fits. Above zero the count is introduced as
  // approximate, and "نحو" puts the noun in the genitive.
  messagesLeft: (messages: number) =>
    messages > 0 ? `تكفي نحو ${countOf(messages, "message", "genitive")}` : "لا تكفي لرسالة أخرى",
  messagesEstimate: (percent: number) => `تقدير من رسائلك الأخيرة · متبقٍ ${percent}%`,
  left: "متبقٍ",
  remaining: (percent: number) => `متبقٍ ${percent}% من حصتك`,
  renews: (date: string) => `تتجدد حصتك في ${date}`,
  rollover: (percent: number, date: string) => `ومعها ${percent}% من شهر سابق، تبقى حتى ${date}`,
  rolloverAmount: (percent: number) => `ومعها ${percent}% من شهر سابق`,
  rolloverRule: "ما يبقى منها ينتقل إلى الشهر التالي لمدة محدودة.",

  near: {
    none: "قاربت حصتك على النفاد.",
    monthly: "قاربت حصتك هذا الشهر على النفاد.",
    taste: "قاربت حصة تعارفنا على النفاد.",
    welcome: "قاربت حصتك الترحيبية على النفاد.",
  },
  exhausted: "نفدت حصتك من وايلا.",
  tasteEnded: "انتهت حصة تعارفنا.",
  signIn: "سجّل الدخول",
  signInTaste: "سجّل الدخول لنكمل حديثنا.",

  extra: "رصيدك الإضافي",
  extraLine: "نفدت حصتك هذا الشهر. هل تكمل من رصيدك الإضافي؟",
  extraLineNoMonth: "نفدت حصتك. هل تكمل من رصيدك الإضافي؟",
  useExtra: "أكمل منه",
  extraNow: "نفدت حصتك هذا الشهر، ونكمل من رصيدك الإضافي.",
  extraNowNoMonth: "نفدت حصتك، ونكمل من رصيدك الإضافي.",
  extraLeft: (percent: number) => `يعادل ${percent}% من حصة كاملة`,
  extraRule: "لا نستخدمه إلا بعد أن تنفد حصتك.",
  autoExtraTitle: "المتابعة منه تلقائيًا",
  autoExtraHint: "إن أوقفتها نسألك قبل أن نستخدمه، مرة واحدة في اليوم.",

  history: "آخر الطلبات",
  // A feature without an entry gets the general name, so a request of an unknown kind still has a
  // label in the history.
  activity: (feature: string) => activities[feature] ?? "طلب من وايلا",
  entry: (date: string, consumed: string) => `${date} · ${consumed}`,
  consumed: (percent: number, share: string) => `${percent}% من ${share}`,
  emptyHistory: "لا طلبات بعد.",
};
