import type { PDFDocument, PDFPage } from "@cantoo/pdf-lib";
import { MAX_SOURCE_LABEL } from "@/cards/content/cardSource";
import { NATIVE_PICKER_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { asInteger } from "@/core/parse";
import type { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";
import { files } from "@/platform/files";
import { pickDocument } from "@/platform/pickers";
import { removeCachedCopy } from "./removeCachedCopy";

export const MAX_PDF_SOURCE_BYTES = 31_457_280;
export const MAX_PDF_PAGES_PER_REQUEST = 10;
export const MAX_PDF_EXTRACT_CHARS = 1_450_000;

export interface PickedPdf {
  name: string;
  pageCount: number;
  document: PDFDocument;
}

export class PdfPagesError extends Error {
  override name = "PdfPagesError";
  constructor(readonly code: keyof typeof cardsStrings.generate.pdfErrors) {
    super(code);
  }
}

const loadLibrary = async () => (await import("@cantoo/pdf-lib")).PDFDocument;

export async function pickPdf(): Promise<PickedPdf | null> {
  const file = await waitForNativeOperation(pickDocument("application/pdf"), {
    timeoutMs: NATIVE_PICKER_TIMEOUT_MS,
  });
  if (!file) return null;
  try {
    const size = Math.max(file.size ?? 0, (await files.size(file.uri)) ?? 0);
    if (size > MAX_PDF_SOURCE_BYTES) throw new PdfPagesError("too-large");
    const document = await (
      await loadLibrary()
    ).load(await files.readBytes(file.uri), { updateMetadata: false });
    await refuseSharedBranches(document);
    // A damaged file may open, and fail only here.
    const pageCount = document.getPageCount();
    if (pageCount === 0) throw new PdfPagesError("read-failed");
    return { name: cutText(file.name.replace(/\.pdf$/i, ""), MAX_SOURCE_LABEL), pageCount, document };
  } catch (error) {
    if (error instanceof PdfPagesError) throw error;
    const isEncrypted = /encrypt/i.test((error as Error | null)?.message ?? "");
    throw new PdfPagesError(isEncrypted ? "encrypted" : "read-failed");
  } finally {
    await removeCachedCopy(file.uri);
  }
}

/** The library walks every way to a page: a small file whose branches share others has more than it could ever end. */
async function refuseSharedBranches({ catalog }: PDFDocument): Promise<void> {
  const { PDFPageTree } = await import("@cantoo/pdf-lib");
  const walked = new Set<unknown>();
  const ahead: unknown[] = [catalog.Pages()];
  while (ahead.length > 0) {
    const branch = ahead.pop();
    if (!(branch instanceof PDFPageTree)) continue;
    const kids = branch.Kids();
    if (walked.has(kids)) throw new PdfPagesError("read-failed");
    walked.add(kids);
    for (let place = 0; place < kids.size(); place += 1) ahead.push(kids.lookup(place));
  }
}

export function validPageRange(
  first: number,
  last: number,
  pageCount: number,
  most = MAX_PDF_PAGES_PER_REQUEST,
) {
  const isWithin = asInteger(first, 1) !== null && asInteger(last, first, pageCount) !== null;
  return isWithin && last - first < most;
}

/** Those pages alone, as a data URI: the rest of the file never leaves the device. */
export async function extractPages(document: PDFDocument, first: number, last: number): Promise<string> {
  const uri = await copyPages(document, first, last).catch(() =>
    Promise.reject(new PdfPagesError("read-failed")),
  );
  if (uri.length > MAX_PDF_EXTRACT_CHARS) throw new PdfPagesError("pages-too-large");
  return uri;
}

async function copyPages(document: PDFDocument, first: number, last: number): Promise<string> {
  const extract = await (await loadLibrary()).create();
  const places = Array.from({ length: last - first + 1 }, (_, index) => first - 1 + index);
  const pages = document.getPages();
  for (const place of places) await dropLinks(pages[place]!);
  for (const page of await extract.copyPages(document, places)) extract.addPage(page);
  return extract.saveAsBase64({ dataUri: true });
}

/** Copying follows whatever a page points to: a table of contents would take the whole book along. */
async function dropLinks({ node }: PDFPage): Promise<void> {
  const { PDFDict, PDFName } = await import("@cantoo/pdf-lib");
  const leadsAway = (mark: unknown) =>
    !(mark instanceof PDFDict) || ["Dest", "A", "AA", "Parent"].some((key) => mark.has(PDFName.of(key)));
  const marks = node.Annots();
  for (let place = (marks?.size() ?? 0) - 1; place >= 0; place -= 1) {
    if (leadsAway(marks!.lookup(place))) marks!.remove(place);
  }
  // The threads of an article run on through other pages.
  node.delete(PDFName.of("B"));
}
