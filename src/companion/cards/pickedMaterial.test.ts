/*
 * Checks that picked PDFs and pictures become usable material or fail with a fixed code, and that
 * the picker's copy is gone from the cache either way. `picked` writes a fake cache file, which a
 * test puts into the `pickers` fake before it runs the real code and asks `files` what is left.
 * Page extraction is tested apart, on a document built in memory.
 */
import { PDFDocument, PDFName, PDFPageLeaf } from "@cantoo/pdf-lib";
import { files } from "@/platform/files.fake";
import { PickerError, pickers } from "@/platform/pickers.fake";
import { extractPages, pickPdf } from "./pdfPages";
import { captureStudyImage } from "./studyImages";

/**
 * `size` is only what the picker reports, not the length written, so the "too-large" case gets by
 * with four bytes.
 */
async function picked(content: string | Uint8Array, size: number | null = null) {
  const uri = files.uri("cache", "picked");
  await files.write(uri, content);
  return { uri, name: "درس.pdf", size, mimeType: null, width: 3000, height: 2000 };
}

async function lockedPdf() {
  const document = await PDFDocument.create();
  document.addPage();
  document.context.trailerInfo.Encrypt = document.context.register(
    document.context.obj({ Filter: "Standard" }),
  );
  return document.save({ useObjectStreams: false });
}

/** Two kilobytes with more ways to its one page than anybody could walk. */
async function endlessPdf() {
  const document = await PDFDocument.create();
  const { context, catalog } = document;
  let kid = document.addPage().ref;
  // Each level names the same child ten times, so twelve levels give 10^12 paths to one page while
  // adding only twelve objects.
  for (let level = 0; level < 12; level += 1)
    kid = context.register(context.obj({ Type: "Pages", Count: 1, Kids: Array(10).fill(kid) }));
  catalog.set(PDFName.of("Pages"), kid);
  return document.save({ useObjectStreams: false });
}

test.each([
  ["read-failed", () => picked("%PDF-1.7 nothing")],
  ["read-failed", async () => picked(await endlessPdf())],
  ["too-large", () => picked("%PDF", 31_457_281)],
  ["encrypted", async () => picked(await lockedPdf())],
])("a PDF fails with %s and leaves no copy", async (code, pick) => {
  const file = (pickers.document = await pick());
  await expect(pickPdf()).rejects.toMatchObject({ code });
  expect(await files.size(file.uri)).toBeNull();
});

test("a page that links to others leaves without them, and keeps the reader's own marks", async () => {
  const book = await PDFDocument.create();
  const [first, second, third] = [book.addPage(), book.addPage(), book.addPage()];
  for (const mark of [
    { Subtype: "Link", Dest: [second.ref, "Fit"] },
    { Subtype: "Link", A: { S: "GoTo", D: [third.ref, "Fit"] } },
    { Subtype: "Highlight" },
  ]) {
    first.node.addAnnot(book.context.register(book.context.obj(mark)));
  }
  const sent = await PDFDocument.load(await extractPages(book, 1, 1));
  // Looks through all objects of the file, not just its page tree: a page dragged along by a
  // link's reference would show up here although `getPageCount` leaves it out.
  const pages = sent.context.enumerateIndirectObjects().filter(([, object]) => object instanceof PDFPageLeaf);
  expect([pages.length, sent.getPage(0).node.Annots()?.size()]).toEqual([1, 1]);
});

// The prefix has 23 characters and "abc" becomes the four of "YWJj", so 27 is the smallest limit
// that fits.
test.each([
  [27, "data:image/jpeg;base64,YWJj"],
  [26, "image_size"],
])(
  "without the camera a picture of the gallery is fitted into %d, and no file stays",
  async (limit, outcome) => {
    pickers.photo = new PickerError("denied");
    pickers.pictures = [await picked("abc")];
    expect(await captureStudyImage(limit).catch((error: Error) => error.message)).toBe(outcome);
    expect(await files.list(files.uri("cache", "pictures"))).toEqual([]);
    expect(await files.size(files.uri("cache", "picked"))).toBeNull();
  },
);
