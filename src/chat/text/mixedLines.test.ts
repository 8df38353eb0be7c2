/*
 * Sends lines of mixed Arabic and Latin through richText, spokenText and isolateLatin, and
 * compares where isolates and no-break spaces fall. The expected strings hold visible signs, which
 * shown puts in place of the invisible characters before comparing. A row's third string concerns
 * the isolateLatin path alone and defaults to the second. A separate test follows splitAtLinks,
 * which cuts a line into pieces and gives links their address.
 */
import { westernDigits } from "@/core/texts/westernDigits";
import { isolateLatin } from "./isolateLatin";
import { splitAtLinks } from "./literals";
import { richText } from "./richText";
import { spokenText } from "./spokenText";

/** ⟦ ⟧ stand for an isolate, ~ for a no-break space. */
const shown = (text: string) =>
  text.replaceAll("\u2066", "⟦").replaceAll("\u2069", "⟧").replaceAll("\u00A0", "~");

/** As written; as an answer draws it; as a message and a receipt do where they differ, since they read no markup. */
test.each<[string, string, string?]>([
  [
    "الدرس: https://example.com/lesson_1.pdf، وفيه حل.",
    "الدرس: ⟦https://example.com/lesson_1.pdf⟧، وفيه حل.",
  ],
  [
    "شاهد https://www.youtube.com/watch?v=ab_12cd&t=90s الآن.",
    "شاهد ⟦https://www.youtube.com/watch?v=ab_12cd&t=90s⟧ الآن.",
  ],
  [
    "افتح youtu.be/ab_12 أو (www.example.com/a_(b)_2).",
    "افتح ⟦youtu.be/ab_12⟧ أو (⟦www.example.com/a_(b)_2⟧).",
  ],
  ["المقالة https://example.com/قانون_أوم_1 مفيدة", "المقالة ⟦https://example.com/قانون_أوم_1⟧ مفيدة"],
  ["**https://example.com/a_1** مهم", "⟦https://example.com/a_1⟧ مهم", "**⟦https://example.com/a_1⟧** مهم"],
  ["https://example.com/a_1", "https://example.com/a_1", "⟦https://example.com/a_1⟧"],
  ["See https://example.com/a_1 now", "See https://example.com/a_1 now", "⟦See https://example.com/a_1 now⟧"],
  [
    "البريد info@example.com أو a_1@mail.example.org.",
    "البريد ⟦info@example.com⟧ أو ⟦a_1@mail.example.org⟧.",
  ],
  ["راجع Unit 3, see info@example.com today ثم نم", "راجع ⟦Unit 3, see info@example.com today⟧ ثم نم"],
  ["تابع @ahmed_1 ووسم #study_2", "تابع ⟦@ahmed_1⟧ ووسم ⟦#study_2⟧"],
  ["حمّل report_3.docx وnotes.txt ثم اقرأ", "حمّل ⟦report_3.docx⟧ و~⟦notes.txt⟧ ثم اقرأ"],
  ["الملف src/app/main_2.ts والملف درس_1.pdf", "الملف ⟦src/app/main_2.ts⟧ والملف درس_⟦1.pdf⟧"],
  ["احفظ C:\\docs\\file_1.txt في student_id_2", "احفظ ⟦C:\\docs\\file_1.txt⟧ في ⟦student_id_2⟧"],
  ["قسم R&D وركن Q&A وكتاب Salt & Pepper", "قسم ⟦R&D⟧ وركن ⟦Q&A⟧ وكتاب ⟦Salt & Pepper⟧"],
  ["اتصل على 010-123-4567 أو +20 100 123 4567 غدًا", "اتصل على ⟦010-123-4567⟧ أو ⟦+20 100 123 4567⟧ غدًا"],
  ["الهاتف (02) 2345 6789 يعمل صباحًا", "الهاتف ⟦(02) 2345 6789⟧ يعمل صباحًا"],
  ["٠١٠-١٢٣-٤٥٦٧", "⟦010-123-4567⟧"],
  ["الصفحات 10-20 و1 2 3 في العام 2024", "الصفحات 10-20 و1 2 3 في العام 2024"],
  [
    "الموعد 2026-12-27 من 5:00-6:30",
    "الموعد ⟦2026-12-27⟧ من 5:00 إلى 6:30",
    "الموعد ⟦2026-12-27⟧ من 5:00-6:30",
  ],
  ["100-200-300 = 50", "100-200-300 = 50", "⟦100-200-300~=~50⟧"],
  ["إذا كان |x| = 5 فإن y = |x|", "إذا كان ⟦|x|~=~5⟧ فإن ⟦y~=~|x|⟧"],
  ["الماء H_2O والمسافة x^2", "الماء ⟦H₂O⟧ والمسافة ⟦x²⟧", "الماء ⟦H_2O⟧ والمسافة ⟦x^2⟧"],
  [
    "الطاقة $E = mc^2$ في file_2.pdf",
    "الطاقة ⟦E~=~mc²⟧ في ⟦file_2.pdf⟧",
    "الطاقة $⟦E~=~mc^2⟧$ في ⟦file_2.pdf⟧",
  ],
  ["السرعة 10 m/s والكتلة 5 kg والوزن <10 kg", "السرعة ⟦10~m/s⟧ والكتلة ⟦5 kg⟧ والوزن ⟦<10~kg⟧"],
  ["سعره 5$ أو 10% والنسبة 3:1", "سعره 5$ أو 10% والنسبة 3:1"],
  ['اكتب `a_1 = "x"` في C++', 'اكتب ⟦a_1 = "x"⟧ في ⟦C++⟧', 'اكتب `⟦a_1~=~"x"⟧` في ⟦C++⟧'],
  ["اضغط Ctrl+S في Node.js", "اضغط ⟦Ctrl+S⟧ في ⟦Node.js⟧"],
  ["استعمل f(3, 2) = 5 والدرجة 18/20", "استعمل ⟦f(3,~2)~=~5⟧ والدرجة ⟦18/20⟧"],
  ["انتقل من A→B (مثل API) ثم √x", "انتقل من ⟦A→B⟧ (مثل ⟦API⟧) ثم ⟦√x⟧"],
  ["الإصدار v2.1_3 والفصل 3.2", "الإصدار ⟦v2.1_3⟧ والفصل 3.2"],
  ["- **Is** she 5?", "Is she 5?", "- **⟦Is**~she~5⟧?"],
  ["أضفتُ «What’s your name?» وقلت (OK.) مع API.", "أضفتُ «⟦What’s your name?⟧» وقلت (⟦OK.⟧) مع ⟦API⟧."],
  ["النقطة (3, -2) والفترة [0, 5]", "النقطة ⟦(3, -2)⟧ والفترة ⟦[0, 5]⟧"],
])("%s", (line, answer, message = answer) => {
  // One answer serves the drawn and the spoken check: without isolates and with plain spaces,
  // "⟦E~=~mc²⟧" is expected aloud as "E = mc²".
  const plain = (text: string) => text.replaceAll(/[⟦⟧]/g, "").replaceAll("~", " ");
  // A block carries either text or spans. Kind, marker and boldness are left out of the string, so
  // "- **Is** she 5?" is expected as "Is she 5?".
  const drawn = richText(line).map((block) =>
    "text" in block ? block.text : block.spans.map(({ text }) => text).join(""),
  );
  // No expected answer has a line break, so a row whose line falls into two blocks fails here.
  expect(shown(drawn.join("\n"))).toBe(answer);
  expect(spokenText(line)).toBe(plain(answer));
  // richText converts the digits itself; this path does it by an explicit call before isolating.
  // Markup stays in the result, which is why "x^2" keeps its caret here and is "x²" in the answer.
  expect(shown(isolateLatin(westernDigits(line)))).toBe(message);
});

test("an address on the web is a link, without the sentence's punctuation", () => {
  const line = "راجع (https://example.com/a_(b)?c=1)، ثم example.org. واكتب إلى me@example.com عن notes.txt";
  // Pieces without an address are passed over. The mail address and "notes.txt" are literals too,
  // but of the kind "name", so they must not turn up in this list.
  expect(splitAtLinks(line).flatMap(({ text, address }) => (address ? [[text, address]] : []))).toEqual([
    ["https://example.com/a_(b)?c=1", "https://example.com/a_(b)?c=1"],
    ["example.org", "https://example.org"],
  ]);
});
