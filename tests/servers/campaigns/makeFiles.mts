/** Paints the pictures of the stand-in's campaigns and banners: `npx tsx makeFiles.mts`. */
import { readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { chromium } from "playwright-core";
import { findBrowser } from "../../../tools/findBrowser";

/** The sky above and below, the sun, far and near hills, and the words. */
const MOODS = {
  dawn: ["#FBD9B5", "#FFF3E0", "#FEB34D", "#85B09D", "#326B57", "#1D4436"],
  noon: ["#BFE3E6", "#F1FAF3", "#FFE08A", "#8CC3A5", "#3E8368", "#16402F"],
  dusk: ["#6A4C7C", "#E8987A", "#FFD9A0", "#5B4A72", "#2F3050", "#FFF6EA"],
  night: ["#10283A", "#28565C", "#F6EFD2", "#1F4A4C", "#112E30", "#F6EFD2"],
} as const;

const WIDE = [1080, 360] as const;
/**
 * An entry without a title and a line is painted as a bare scene.
 */
const PICTURES: [
  name: string,
  size: readonly [number, number],
  mood: keyof typeof MOODS,
  title?: string,
  line?: string,
][] = [
  ["exams", [1080, 600], "dawn"],
  ["film", [960, 540], "night"],
  ["week", [880, 1100], "dusk", "أسبوع التركيز", "سبعة أيام، وجولة كل يوم"],
  ["library", WIDE, "noon", "مكتبة الحي", "قاعات هادئة حتى منتصف الليل"],
  ["garden", WIDE, "dawn", "كم ركّزت هذا الشهر؟", "أرقامك كلها في صفحة واحدة"],
  ["course", WIDE, "dusk", "ذاكر بذكاء", "دورة جديدة في المكتبة"],
  ["rain", WIDE, "night", "استراحة تحت المطر", "ثلاث دقائق تصفّي ذهنك"],
  ["offer", WIDE, "dawn", "موسم الامتحانات", "خطة جاهزة لأسابيعك الأخيرة"],
];

function scene(width: number, height: number, mood: keyof typeof MOODS): string {
  const [top, low, sun, far, near] = MOODS[mood];
  // A hundredth of the shorter side. Sun, flowers and waves are measured in it and keep their
  // shape in any format: it is 3.6 pixels at 1080 by 360, and 8.8 at 880 by 1100.
  const unit = Math.min(width, height) / 100;
  // The ridge's distance from the top at `x`, so a larger value lies lower. A wave of 7 units
  // rides on a slope that sinks 14 units from left to right. At 1080 by 360, level 0.82 and phase
  // 0.4 lead from about 305 at the left edge to 326 at the right.
  const ridge = (x: number, level: number, phase: number) =>
    height * level + unit * (7 * Math.sin((x / width) * 5 + phase) + 14 * (x / width));
  const hill = (level: number, phase: number, fill: string, opacity = 1) => {
    // Sixty straight pieces make the curve, each 18 pixels long at a width of 1080. The two bottom
    // corners then close the shape.
    const points = Array.from(
      { length: 61 },
      (_, i) => `${(i * width) / 60},${ridge((i * width) / 60, level, phase)}`,
    );
    return `<polygon points="0,${height} ${points.join(" ")} ${width},${height}" fill="${fill}" opacity="${opacity}"/>`;
  };
  const flowers = [0.05, 0.11, 0.18, 0.26, 0.33].map((share, index) => {
    const x = share * width;
    // The foot lies 2 units below the near ridge, whose hill is painted later and hides the end of
    // the stalk. Level and phase must match that hill's, 0.82 and 0.4, or the flowers leave the
    // ground.
    const foot = ridge(x, 0.82, 0.4) + 2 * unit;
    // The remainder varies the heights without chance, so every run paints the same stalks: 13,
    // 20, 17, 14 and 21 units.
    const head = foot - unit * (13 + ((index * 7) % 10));
    const petals = [0, 60, 120, 180, 240, 300].map(
      (turn) =>
        `<ellipse cy="${-2.8 * unit}" rx="${1.6 * unit}" ry="${2.6 * unit}" transform="rotate(${turn + index * 17})"/>`,
    );
    return `<path d="M${x} ${foot}Q${x + 3 * unit} ${(foot + head) / 2} ${x} ${head}" stroke="${near}" stroke-width="${unit}" fill="none"/>
      <g transform="translate(${x} ${head})" fill="${index % 2 ? "#FFF8EC" : "#F7B9A1"}">${petals.join("")}<circle r="${1.5 * unit}" fill="#F2A93B"/></g>`;
  });
  const disc = (radius: number, opacity: number) =>
    `<circle cx="${width * 0.22}" cy="${height * 0.52}" r="${radius * unit}" fill="${sun}" opacity="${opacity}"/>`;
  // Later shapes cover earlier ones, so the order runs from back to front: two faint discs as a
  // glow, the sun, the far hills, the flowers and the near hill.
  return `<svg width="${width}" height="${height}" style="background:linear-gradient(${top},${low} 80%)">
    ${disc(40, 0.12)}${disc(29, 0.2)}${disc(19, 1)}
    ${hill(0.64, 2.2, far, 0.5)}${hill(0.73, 4, far)}${flowers.join("")}${hill(0.82, 0.4, near)}</svg>`;
}

/**
 * The font travels inside the page as data, so the page has no file to load.
 */
const font = readFileSync(new URL("../../../assets/fonts/Tajawal-Bold.ttf", import.meta.url), "base64");
const browser = await chromium.launch(findBrowser());
for (const [name, [width, height], mood, title = "", line = ""] of PICTURES) {
  const page = await browser.newPage({ viewport: { width, height } });
  // A banner's close button lies in its top right corner.
  const place =
    width > height
      ? "right:140px;top:50px;font-size:68px"
      : "inset:170px 0 auto;text-align:center;font-size:112px";
  await page.setContent(`<style>@font-face{font-family:T;src:url(data:font/ttf;base64,${font})}body{margin:0}svg{display:block}</style>
    ${scene(width, height, mood)}
    <div dir="rtl" style="position:absolute;font-family:T;line-height:1.45;color:${MOODS[mood][5]};${place}">${title}<div style="font-size:.55em">${line}</div></div>`);
  // Without this wait the picture could be taken before the font is ready, with the words missing
  // or in another typeface.
  await page.evaluate(() => document.fonts.ready);
  await page.screenshot({ path: fileURLToPath(new URL(`files/${name}.jpg`, import.meta.url)), quality: 80 });
}
await browser.close();
