import { parseYouTubeId } from "@/cards/content/cardSource";
import { SOURCE_TEXT_LIMIT } from "@/companion/cards/cardRequests";
import type { DraftSource } from "@/companion/cards/cardsDrafter";
import { MAX_PDF_PAGES_PER_REQUEST, type PickedPdf, validPageRange } from "@/companion/cards/pdfPages";
import { wylaTools as texts } from "@/core/texts/app/wylaTools";

export const CARDS_SOURCES = ["text", "photo", "pdf", "youtube"] as const;
export type CardsSource = (typeof CARDS_SOURCES)[number];
export type CardsMaterial = DraftSource;

const LEAST_TEXT = 40;

export interface CardsTaskOptions {
  count?: number;
  /** A wish that goes to the service. */
  note?: string;
  /** The request whose drafts the new ones take the place of. */
  replacing?: string;
}

/** The one piece of material that is being prepared. */
export interface CardsTask {
  /** Another one at every change, so that a late answer can tell that it is not wanted. */
  id: number;
  /** The chat's last line when the task began. */
  after: string | null;
  source: CardsSource | null;
  /** The lesson, or the video's link. */
  text: string;
  material?: CardsMaterial;
  pdf?: PickedPdf;
  /** Pages, as typed. */
  from: string;
  to: string;
  options: CardsTaskOptions;
  error?: string;
  /** The user was told that cards were made from this before. */
  repeatConfirmed?: boolean;
  /** Extra credit would pay for what the day's limit has refused. */
  extraOffer?: boolean;
  videoShort?: { minutesNeeded: number; covered: number };
  /** The video has neither speech nor captions. */
  noText?: boolean;
  /** A request that may have been paid for. Until its answer is fetched the task is locked. */
  recoveryId?: string;
}

/** Such material is written in the composer's field. */
export function isTypedSource(source: CardsSource | null | undefined): source is "text" | "youtube" {
  return source === "text" || source === "youtube";
}

/** Nothing of the task can be changed just now. */
export function isLocked({ task, busy }: { task: CardsTask | null; busy: string | null }): boolean {
  return busy !== null || task?.recoveryId !== undefined;
}

/** The material as it can be sent, or what it lacks in the user's words. */
export function cardsTaskMaterial(
  task: Pick<CardsTask, "source" | "text" | "material" | "pdf" | "from" | "to">,
  pageLimit = MAX_PDF_PAGES_PER_REQUEST,
  textLimit = SOURCE_TEXT_LIMIT,
): CardsMaterial | string {
  const { source, text, material, pdf } = task;
  if (source === "text") {
    if (text.trim().length < LEAST_TEXT) return texts.shortText;
    return text.length > textLimit ? texts.longText(textLimit) : { kind: "text", text: text.trim() };
  }
  if (source === "youtube") {
    const videoId = parseYouTubeId(text);
    return videoId ? { kind: "video", videoId } : texts.invalidLink;
  }
  if (source === "pdf" && pdf) {
    const [from, to] = [Number(task.from), Number(task.to)];
    const isValid = validPageRange(from, to, pdf.pageCount, pageLimit);
    return isValid ? { kind: "pdf", pdf, from, to } : texts.invalidPages(pageLimit);
  }
  return source === "photo" && material?.kind === "image" ? material : texts.sourceNeeded;
}

/** The fields that give this material back. */
export function taskFieldsOf(material: CardsMaterial) {
  const plain = { material, text: "", from: "1", to: "" };
  if (material.kind === "text") return { ...plain, source: "text", text: material.text } as const;
  if (material.kind === "image") return { ...plain, source: "photo" } as const;
  if (material.kind === "video") {
    return {
      ...plain,
      source: "youtube",
      text: `https://www.youtube.com/watch?v=${material.videoId}`,
    } as const;
  }
  const { pdf, from, to } = material;
  return { ...plain, source: "pdf", pdf, from: String(from), to: String(to) } as const;
}

/** The same for the same material. */
export function materialKey(material: CardsMaterial): string {
  const { kind } = material;
  if (kind === "text") return JSON.stringify([kind, material.text]);
  if (kind === "video") return JSON.stringify([kind, material.videoId]);
  if (kind === "image") return JSON.stringify([kind, material.image]);
  return JSON.stringify([kind, material.pdf.name, material.pdf.pageCount, material.from, material.to]);
}
