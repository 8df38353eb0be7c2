/*
 * The contrast is measured on a picture of the page, so gradients and images behind the text count
 * as they are drawn. The text is made transparent, photographed and shown again; then its colour
 * is compared with each pixel of the picture.
 */
import type { Locator } from "playwright-core";

/** A text's colour against what is really drawn behind it; the worst tenth of those pixels decides. */
export async function measureContrast(text: Locator): Promise<number> {
  const { color, clip } = await text.evaluate((element: HTMLElement) => {
    const range = document.createRange();
    range.selectNodeContents(element);
    const { x, y, width, height } = range.getBoundingClientRect();
    // The fill hides the letters but leaves the computed colour as it was, so that can still be
    // read.
    element.style.webkitTextFillColor = "transparent";
    return { color: getComputedStyle(element).color, clip: { x, y, width, height } };
  });
  const picture = (await text.page().screenshot({ clip })).toString("base64");
  const pixels = await text.evaluate(async (element: HTMLElement, png) => {
    element.style.webkitTextFillColor = "";
    const bytes = Uint8Array.from(atob(png), (character) => character.charCodeAt(0));
    const image = await createImageBitmap(new Blob([bytes]));
    const canvas = new OffscreenCanvas(image.width, image.height).getContext("2d")!;
    canvas.drawImage(image, 0, 0);
    return [...canvas.getImageData(0, 0, image.width, image.height).data];
  }, picture);

  const ink = luminance(color.match(/[\d.]+/g)!.map(Number));
  const ratios: number[] = [];
  // Each pixel takes four bytes, and the fourth, its opacity, is skipped.
  for (let at = 0; at < pixels.length; at += 4) {
    const behind = luminance(pixels.slice(at, at + 3));
    ratios.push((Math.max(ink, behind) + 0.05) / (Math.min(ink, behind) + 0.05));
  }
  // From 500 sorted ratios this takes the one at index 50; with fewer than ten, the lowest.
  return ratios.sort((a, b) => a - b)[Math.floor(ratios.length / 10)]!;
}

/**
 * Black gives 0 and white 1, so white on black comes to 1.05 / 0.05 = 21.
 */
function luminance(channels: number[]): number {
  const [red = 0, green = 0, blue = 0] = channels
    .map((channel) => channel / 255)
    .map((share) => (share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
