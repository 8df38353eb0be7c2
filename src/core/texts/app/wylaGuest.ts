/*
 * Words the balance of a user without an account: the sign-in gift, copying the key that carries
 * the balance, and restoring a balance from such a key. Restore failures are grouped by cause
 * under `restoreIssues`, with `other` as the general wording. Apart from the gift, the texts are
 * fixed strings.
 */
import { countOf } from "@/core/texts/counts";

/** The wallet of someone who has no account. */
export const wylaGuest = {
  // The number of points comes from the caller, so the gift's size is not fixed in the text.
  gift: (points: number) => `سجّل الدخول، وتصلك ${countOf(points, "point")} هدية.`,
  signIn: "سجّل الدخول",
  pointsKept: "رصيدك السابق لم ينضم إلى حسابك. بقي على هذا الجهاز، وتجده حين تسجّل الخروج.",

  keyGroup: "رصيدك بلا حساب",
  keyFooter: "احفظ المفتاح، وتجد رصيدك على هاتف جديد من غير حساب.",
  key: "مفتاح رصيدي",
  keyWarning: "من يملك هذا المفتاح يستخدم رصيدك. احفظه حيث لا يراه غيرك.",
  keyUnreadable: "تعذّرت قراءة المفتاح. حاول مجددًا.",
  copyKey: "انسخ المفتاح",
  keyCopied: "نُسخ المفتاح.",
  copyFailed: "تعذّر النسخ. انسخ المفتاح بيدك.",

  useKey: "لديّ مفتاح رصيد",
  useKeyNote: "يحل رصيد المفتاح محل رصيدك على هذا الجهاز. احفظ مفتاح رصيدك الحالي أولًا إن أردت العودة إليه.",
  keyField: "الصق المفتاح",
  restore: "استعد الرصيد",
  restored: "عاد رصيدك.",
  restoreIssues: {
    identity: "هذا ليس مفتاح رصيد صالحًا. انسخه كاملًا، ثم الصقه هنا.",
    connection: "لم يصلنا اتصالك. تحقّق من الإنترنت، ثم حاول مجددًا.",
    other: "تعذّرت استعادة الرصيد الآن. حاول بعد قليل.",
  },
};
