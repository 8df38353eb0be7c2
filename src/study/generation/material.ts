import { parseYouTubeId } from "@/cards/content/cardSource";
import { parseTranscript, transcriptForWyla } from "@/cards/content/transcript";
import type { GenerationOrigin } from "@/cards/drafts/generatedBatches";
import { SOURCE_TEXT_LIMIT } from "@/companion/cards/cardRequests";
import {
  extractPages,
  MAX_PDF_PAGES_PER_REQUEST,
  type PickedPdf,
  validPageRange,
} from "@/companion/cards/pdfPages";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { cardsDraftPoints, pdfPoints } from "@/companion/wallet/pointCosts";

export const GENERATION_WAYS = ["photo", "pdf", "youtube", "text"] as const;
export type GenerationWay = (typeof GENERATION_WAYS)[number];

/** What the user has gathered for the companion, in all four ways. */
export interface Material {
  /** JPEG data URLs. */
  photos: readonly string[];
  pdf: PickedPdf | null;
  /** What the wallet allows in one request, and whether it reads the pages' text only. */
  pageLimit: number;
  textOnly: boolean;
  firstPage: string;
  lastPage: string;
  link: string;
  transcript: string;
  /** Whether the service reads a video by its link alone; null until it has said. */
  takesLinks: boolean | null;
  text: string;
  /** Null leaves it to the companion. */
  count: number | null;
  keepWording: boolean;
  note: string;
}

export const NO_MATERIAL: Material = {
  photos: [],
  pdf: null,
  pageLimit: MAX_PDF_PAGES_PER_REQUEST,
  textOnly: false,
  firstPage: "",
  lastPage: "",
  link: "",
  transcript: "",
  takesLinks: null,
  text: "",
  count: null,
  keepWording: false,
  note: "",
};

/** What is cleared once cards were made in that way. */
export const SPENT_MATERIAL: Record<GenerationWay, Partial<Material>> = {
  photo: { photos: [] },
  pdf: { pdf: null },
  youtube: { link: "", transcript: "" },
  text: { text: "" },
};

export function isComplete(way: GenerationWay, material: Material): boolean {
  const { photos, pdf, firstPage, lastPage, link, takesLinks, transcript, text } = material;
  if (way === "photo") return photos.length > 0;
  if (way === "pdf")
    return (
      pdf !== null && validPageRange(Number(firstPage), Number(lastPage), pdf.pageCount, material.pageLimit)
    );
  if (way === "youtube")
    return parseYouTubeId(link) !== null && (takesLinks === true || transcript.trim() !== "");
  return text.trim() !== "";
}

/** The request's part for complete material. Cutting a PDF may fail with a `PdfPagesError`. */
export async function materialFields(
  way: GenerationWay,
  material: Material,
): Promise<{ fields: object; origin: GenerationOrigin | null }> {
  const { photos, pdf } = material;
  const videoId = parseYouTubeId(material.link);
  if (way === "pdf" && pdf) {
    const pages = { from: Number(material.firstPage), to: Number(material.lastPage) };
    const file = await extractPages(pdf.document, pages.from, pages.to);
    return { fields: { file, pages }, origin: { kind: "pdf", label: pdf.name } };
  }
  if (way === "youtube" && videoId) {
    const text = transcriptForWyla(parseTranscript(material.transcript), SOURCE_TEXT_LIMIT);
    return { fields: { ...(text && { text }), video: videoId }, origin: { kind: "youtube", videoId } };
  }
  if (way === "photo")
    return { fields: photos.length > 1 ? { images: photos } : { image: photos[0] }, origin: null };
  return { fields: { text: material.text.trim() }, origin: null };
}

export function materialCost(
  way: GenerationWay,
  { transcript, firstPage, lastPage }: Material,
  { points, pdf }: Pick<WylaGate, "points" | "pdf">,
): number {
  if (way === "pdf") return pdfPoints(pdf, Number(lastPage) - Number(firstPage) + 1);
  return cardsDraftPoints(way === "youtube" && !transcript.trim() ? "video" : "text", points);
}
