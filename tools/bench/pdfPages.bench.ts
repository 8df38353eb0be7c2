import { PDFDocument } from "@cantoo/pdf-lib";
import { randomBytes } from "node:crypto";
import { rmSync } from "node:fs";
import { extractPages, pickPdf } from "@/companion/cards/pdfPages";
import { FILES_FOLDER, files } from "@/platform/files.fake";
import { pickers } from "@/platform/pickers.fake";
import { print, time } from "./figures";

const PAGES = 600;

// Like a scanned book: each page holds 50 kB that cannot be packed.
const book = await PDFDocument.create();
for (let page = 0; page < PAGES; page += 1) {
  // Random bytes do not compress, so 600 times 51,000 bytes stay about 29 MiB.
  book.addPage().node.addContentStream(book.context.register(book.context.stream(randomBytes(51_000))));
}
const bytes = await book.save();

async function open() {
  const uri = files.uri("cache", "book.pdf");
  await files.write(uri, bytes);
  pickers.document = { uri, name: "book.pdf", size: bytes.length, mimeType: null };
  return (await pickPdf())!;
}

const opening = await time(3, open);
const { document } = await open();
const cutting = await time(3, () => extractPages(document, 301, 310));
rmSync(FILES_FOLDER, { recursive: true });

console.log(`\nA PDF of ${PAGES} pages, ${(bytes.length / 2 ** 20).toFixed(0)} MiB`);
print("opening it (aim: under 2,000 ms)", `${opening.toFixed(0)} ms`);
print("cutting out ten pages", `${cutting.toFixed(0)} ms`);
