/*
 * Makes up answers for the card modes out of what was sent, so a test can recognise its own input
 * in the result. Each function in `CARD_RESULTS` takes the request's JSON and gives a plain
 * object, or a refusal where it checks the input. The `drafts` mode picks one source, with a file
 * before a video, and then shapes its cards through the helper of the same name.
 */
import { PDFDocument } from "@cantoo/pdf-lib";
import { refuse } from "../reply";
import type { Received } from "../route";

type Asked = Received["json"];

/** The id of a video without text. */
export const SILENT_VIDEO = "noCaptions0";

/** What each mode gives, made from what was sent; or a refusal. */
export const CARD_RESULTS: Record<string, (asked: Asked) => unknown> = {
  async drafts(asked) {
    if (asked.file) {
      const pages = (await PDFDocument.load(asked.file)).getPageCount();
      const { from, to } = asked.pages;
      // The file must hold just the chosen pages, not the whole document: from 4 to 6 needs a PDF
      // of 3 pages, and its cards then name source pages 4, 5 and 6.
      if (pages > 10 || pages !== to - from + 1) return refuse(400, "pdf_pages");
      return drafts("ملخص الملف", asked, pages, (place) => ({
        front: `ما أهم ما في الصفحة ${from + place}؟`,
        back: "الفكرة التي تفتتح بها الصفحة.",
        sourcePage: from + place,
      }));
    }
    if (asked.video === SILENT_VIDEO) return refuse(422, "video_no_captions");
    if (asked.video) {
      return drafts("درس الفيديو", asked, 2, (place) => ({
        front: `ماذا شرح المعلم في الدقيقة ${place + 1}؟`,
        back: "مثالًا على القاعدة.",
        sourceSeconds: place * 60,
      }));
    }
    // Pictures count only when `text` is missing; a single `image` is treated as a list of one.
    if (asked.text === undefined) {
      const images: string[] = asked.images ?? [asked.image];
      if (!images.every(isPicture)) return refuse(400, "invalid");
      return drafts("درس مصوّر", asked, images.length, (place) => ({
        front: `ما موضوع الصورة ${place + 1}؟`,
        back: "درس من كتابك.",
      }));
    }
    // A piece needs at least three words to become a card. "Cells divide fast. Yes." gives one,
    // which asks about "Cells" and has "divide fast" on its back.
    const sentences = (asked.text as string).split(/[.\n]/).map((line) => line.trim().split(" "));
    const facts = sentences.filter((words) => words.length > 2);
    return drafts(facts[0]?.[0] ?? "", asked, facts.length, (place) => ({
      front: `ماذا تعرف عن ${facts[place]![0]}؟`,
      back: facts[place]!.slice(1).join(" "),
    }));
  },
  // The first line is the front and the second the back; further lines are dropped.
  refine({ text }) {
    const [front, back = ""] = text.split("\n");
    return { batches: [{ title: "صياغة أوضح", cards: [{ front: `باختصار: ${front}`, back }] }] };
  },
  explain: ({ text, question }) => ({
    explanation: `اربط السؤال بجوابه هكذا: ${question ? question.options[question.correct] : text.split("\n").at(-1)}`,
  }),
  similar: ({ card }) => ({
    question: `بصيغة أخرى: ${card.front.split("\n")[0]}`,
    choices: ["ما قلته أول مرة", "ما في بطاقتك", "لا هذا ولا ذاك"],
    answer: 1,
    trap: 0,
    why: "الفكرة واحدة وإن تغيّرت الكلمات.",
  }),
  // One word of three or more characters found anywhere in the back is enough, even inside a
  // longer word: "cat" passes for "concatenate".
  grade: ({ text, card }) =>
    text.split(" ").some((word: string) => word.length > 2 && card.back.includes(word))
      ? { verdict: "good", explanation: "أحسنت، هذا هو الجواب." }
      : { verdict: "again", explanation: `ليس هذا. الجواب: ${card.back}` },
  mistake({ image }) {
    if (!isPicture(image)) return refuse(400, "invalid");
    return {
      card: {
        front: "ما مساحة المثلث الذي في الشكل؟",
        back: "الجواب الصحيح: 6",
        wylaNote: "نصف القاعدة في الارتفاع.",
      },
      explanation: "المساحة نصف حاصل الضرب.",
      trap: "نسيان القسمة على اثنين",
      figure: { left: 100, top: 100, right: 900, bottom: 900 },
    };
  },
};

/**
 * The declared type and the first characters of the data must agree, so a PNG labelled as JPEG
 * fails. The rest is not decoded. `String` lets a missing value fail the test instead of throwing.
 */
function isPicture(value: unknown): boolean {
  return /^data:image\/(jpeg;base64,\/9j\/|png;base64,iVBOR)/.test(String(value));
}

/**
 * `count` can only lower the number: 5 asked with 2 found gives 2 cards, and without it all found
 * are used. No cards means no batch at all, not an empty one.
 */
function drafts(title: string, { count }: Asked, found: number, card: (place: number) => object) {
  const cards = Array.from({ length: Math.min(found, count ?? found) }, (_, place) => card(place));
  return { title, batches: cards.length > 0 ? [{ title, cards }] : [], explanation: "هذا كل ما في الدرس." };
}
