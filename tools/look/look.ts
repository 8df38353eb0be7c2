/**
 * Shows the app's screens side by side: a student's life of some weeks, and an app that is still empty.
 * After `npm run build:test`:
 *
 *     node --import tsx --test --test-name-pattern="student: home" tools/look/look.ts
 *
 * leaves pictures and a contact sheet for each window in `OSTREL_SHOTS`. Without a pattern it takes all.
 * "student: readme" draws the README's strip anew.
 */
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import type { Page } from "playwright-core";
import { asPlainFile } from "../../tests/account/fullBackup";
import { closeBrowser, type Journey, journey, journeysEnd, WINDOWS } from "../../tests/browser/journey";
import { studySteps } from "../../tests/browser/studySteps";
import campaigns from "../../tests/servers/services/campaigns";
import guidedContent from "../../tests/servers/services/guidedContent";
import { NOW, studentLife } from "./studentLife";
import { VIEWS } from "./views";

const FOLDER = process.env.OSTREL_SHOTS ?? "/tmp/look";
const LOOKS = {
  light: { window: "phone", colorScheme: "light" },
  dark: { window: "phone", colorScheme: "dark" },
  small: { window: "small", colorScheme: "light" },
  tablet: { window: "tablet", colorScheme: "light" },
  desktop: { window: "desktop", colorScheme: "light" },
} as const;

for (const life of ["student", "newcomer"] as const) {
  for (const [group, views] of Object.entries(VIEWS)) {
    journey(
      `${life}: ${group}`,
      async (world) => {
        const { page, servers } = world;
        const folder = join(FOLDER, life, group);
        rmSync(folder, { recursive: true, force: true });
        servers.service(guidedContent).publish();
        if (life === "student") await live(world);
        for (const [name, [path, ...presses]] of Object.entries(views)) {
          await page.setViewportSize(WINDOWS.phone);
          await page.goto(path);
          // The launch screen hides them from every role.
          await page.getByRole("button").first().waitFor();
          try {
            for (const press of presses) await follow(page, press);
          } catch {
            // An empty app does not lead everywhere.
            console.log(`${life}: ${group}: ${name} cannot be reached.`);
            continue;
          }
          await shoot(page, folder, name);
        }
        await makeSheets(page, folder, Object.keys(views));
        if (group === "readme" && life === "student") await makeStrip(page, folder, Object.keys(views));
      },
      { now: NOW, isLong: true, permissions: ["notifications"], expectedErrors: /./ },
    );
  }
}

void journeysEnd().then(closeBrowser);

async function live({ page, servers }: Journey) {
  const { press, pickFile, see } = studySteps(page);
  servers.service(campaigns);
  await page.goto("/settings-section?section=privacy-data");
  const buffer = Buffer.from(asPlainFile(studentLife()));
  await pickFile("استيراد نسخة", { name: "a.ostrel", mimeType: "application/json", buffer });
  await press("استعد النسخة");
  await see("عادت بياناتك");
  await page.goto("/cards-pack?id=cp-1");
  await press(/^أضف إلى/);
  await page.goto("/readiness/mind-dump");
  for (const thought of ["أتصل بخالتي", "أعيد كتاب المكتبة"]) {
    await page.getByLabel("ما يشغلك الآن").fill(thought);
    await press("احفظها لما بعد الجلسة");
  }
}

async function follow(page: Page, name: string | RegExp) {
  const target = page
    .getByRole("button", { name })
    .or(page.getByRole("tab", { name }))
    .or(page.getByRole("radio", { name }))
    .filter({ visible: true })
    .last();
  await target.waitFor({ timeout: 15_000 });
  // Longer than the guards against a double tap and against opening a page twice.
  await page.clock.fastForward(1600);
  await target.click({ force: true, timeout: 15_000 });
}

async function shoot(page: Page, folder: string, name: string) {
  // Wyla and the late parts of a page come after what was waited for.
  await page.waitForTimeout(2000);
  for (const [look, { window, colorScheme }] of Object.entries(LOOKS)) {
    await page.setViewportSize(WINDOWS[window]);
    await page.emulateMedia({ colorScheme });
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    await page.waitForLoadState("networkidle");
    await page.clock.fastForward(1500);
    await page.waitForTimeout(300);
    mkdirSync(join(folder, look), { recursive: true });
    await page.screenshot({ path: join(folder, look, `${name}.png`) });
  }
  await page.emulateMedia({ colorScheme: "light" });
}

async function makeSheets(page: Page, folder: string, names: string[]) {
  for (const look of Object.keys(LOOKS)) {
    const pictures = names
      .map((name) => ({ name, path: join(folder, look, `${name}.png`) }))
      .filter(({ path }) => existsSync(path));
    const width = LOOKS[look as keyof typeof LOOKS].window === "desktop" ? 640 : 390;
    const figures = pictures.map(
      ({ name, path }) =>
        `<figure style="margin:0"><img src="${asAddress(path)}" width="${width}"><figcaption>${name}</figcaption></figure>`,
    );
    const sheet = await page.context().newPage();
    await sheet.setViewportSize({ width: 6 * (width + 24) + 24, height: 400 });
    await sheet.setContent(
      `<body style="background:#888;display:flex;flex-wrap:wrap;font:20px Tajawal,sans-serif;gap:24px;margin:24px">${figures.join("")}`,
    );
    await sheet.screenshot({ path: `${join(folder, look)}.png`, fullPage: true });
    await sheet.close();
  }
}

async function makeStrip(page: Page, folder: string, names: string[]) {
  const addresses = names.map((name) => asAddress(join(folder, "light", `${name}.png`)));
  const strip = await page.evaluate(async (sources) => {
    const [width, gap] = [260, 8];
    const pictures = await Promise.all(
      sources.map(async (source) => {
        const picture = new Image();
        picture.src = source;
        await picture.decode();
        return picture;
      }),
    );
    const height = Math.max(...pictures.map((picture) => (width * picture.height) / picture.width));
    const canvas = document.createElement("canvas");
    canvas.width = pictures.length * (width + 2 * gap);
    canvas.height = height;
    const context = canvas.getContext("2d")!;
    context.imageSmoothingQuality = "high";
    pictures.forEach((picture, index) =>
      context.drawImage(picture, gap + index * (width + 2 * gap), 0, width, height),
    );
    return canvas.toDataURL("image/webp", 0.82);
  }, addresses);
  mkdirSync("docs", { recursive: true });
  writeFileSync("docs/screens.webp", Buffer.from(strip.replace(/^.*,/, ""), "base64"));
}

function asAddress(path: string): string {
  return `data:image/png;base64,${readFileSync(path, "base64")}`;
}
