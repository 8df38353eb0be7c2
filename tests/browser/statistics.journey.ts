import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Page } from "playwright-core";
import { testGoals, testHistory, TODAY } from "../../src/statistics/testHistory";
import { journey } from "./journey";
import { storeBeforeStart } from "./storedRecord";

const ZONE = "+02:00";
const now = `${TODAY}T09:00:00${ZONE}`;
const MINUTE = 60_000;
const AUTOMATIC_TAGGING = "دع أوستريل يختار وسوم نواياك";

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first().waitFor();
const hear = (page: Page, name: string) => page.getByRole("group", { name, exact: true }).waitFor();
const columns = (page: Page) => page.getByTestId("focus-chart-columns").getByRole("button");
/** Past a layer's way in, and the time in which a second tap counts as a slip. */
const settle = (page: Page) => page.clock.runFor(700);

async function press(
  page: Page,
  name: string | RegExp,
  role: "button" | "radio" | "checkbox" | "tab" | "switch" = "button",
) {
  await page.getByRole(role, { name, exact: true }).last().click();
  await settle(page);
}

/** With the clock held, so that a busy machine does not make two taps of it. */
async function doubleTap(page: Page, name: string) {
  await button(page, name).last().hover();
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 20_000);
  for (const _tap of [1, 2]) {
    await page.mouse.down();
    await page.mouse.up();
  }
  await page.clock.resume();
  await settle(page);
}

async function choosePeriod(page: Page, from: string, to: string) {
  await press(page, from);
  await press(page, to, "radio");
}

/** Shares what the open dialog shows; the dialog closes, and no temporary file remains. */
async function share(page: Page): Promise<Buffer> {
  const coming = page.waitForEvent("download");
  await press(page, "مشاركة");
  const download = await coming;
  if (process.env.OSTREL_SHOTS)
    await download.saveAs(join(process.env.OSTREL_SHOTS, download.suggestedFilename()));
  await button(page, "مشاركة").waitFor({ state: "detached" });
  const name = download.suggestedFilename();
  while ((await cachedFiles(page)).includes(name)) await page.clock.runFor(100);
  return readFileSync(await download.path());
}

function cachedFiles(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    const names: string[] = [];
    async function list(folder: FileSystemDirectoryHandle) {
      for await (const entry of (
        folder as unknown as { values(): AsyncIterable<FileSystemHandle> }
      ).values()) {
        if (entry.kind === "directory") await list(entry as FileSystemDirectoryHandle);
        else names.push(entry.name);
      }
    }
    await list(await navigator.storage.getDirectory());
    return names;
  });
}

async function sharePicture(page: Page) {
  const picture = await share(page);
  assert.equal(picture.toString("latin1", 1, 4), "PNG");
  assert.ok(picture.readUInt32BE(16) > 600);
}

journey(
  "A newcomer sets a goal, focuses, and sees the gain and the first milestone once",
  async ({ page, step }) => {
    await page.goto("/");
    await step("empty", async () => {
      await press(page, "إحصائياتك");
      await see(page, "هنا يكبر تركيزك");
    });
    assert.equal(await page.getByText("تركيزك منذ البداية").count(), 0);
    assert.equal(await button(page, AUTOMATIC_TAGGING).count(), 0);
    await press(page, "رجوع");

    await press(page, "فتح لوحة الجلسة");
    await step("goal", async () => {
      await press(page, /^هدف تركيزك اليومي/);
      await hear(page, "هدفك ساعتان في اليوم");
      await settle(page);
    });
    await step("no-weekday", async () => {
      await press(page, "أيام أختارها", "tab");
      await press(page, "حدّد الهدف");
      await see(page, "اختر يومًا واحدًا على الأقل.");
    });
    await press(page, "الاثنين", "checkbox");
    await press(page, "حدّد الهدف");
    await press(page, /0 د من ساعتين$/);
    await press(page, "أوقف الهدف");
    await press(page, /حدّد هدفك$/);
    await press(page, "إنقاص ساعة");
    await press(page, "استأنف الهدف");
    await step("back-in-the-sheet", () => button(page, /0 د من ساعة$/).waitFor());
    await press(page, "إغلاق لوحة الجلسة");

    await button(page, "ابدأ التركيز").click();
    await press(page, "ابدأ بلا تنبيه");
    const pass = (minutes: number) =>
      page.clock.fastForward(minutes * MINUTE - 2000).then(() => page.clock.runFor(3000));
    for (const round of [2, 3, 4]) {
      await pass(25);
      await pass(5);
      await press(page, `ابدأ الجولة ${round}`);
    }
    await step("summary", async () => {
      await pass(25);
      await see(page, "حققت هدفك اليوم");
      await page.clock.runFor(2500);
    });
    await press(page, "متابعة");

    await step("news", async () => {
      await press(page, "إحصائياتك");
      await see(page, /^زدت ساعة و40\sدقيقة/);
      await see(page, "محطة جديدة في رحلتك");
      await page.clock.runFor(1000);
      await see(page, /^1\sساعة و40\sدقيقة$/);
    });
    await step("milestone", () => press(page, "شاركها"));
    await sharePicture(page);
    await page.getByTestId(`goal-marker-${TODAY}`).waitFor();

    // The page's own back button comes to stand where the log's was.
    await doubleTap(page, "سجل الجلسات");
    await doubleTap(page, "العودة إلى الإحصائيات");
    await see(page, /^زدت/);
    await press(page, "رجوع");
    await press(page, "إحصائياتك");
    await hear(page, "تركيزك منذ البداية: ساعة و40 دقيقة");
    assert.equal(await page.getByText(/^زدت|محطة جديدة/).count(), 0);
  },
  { now, window: "small", withoutServers: true },
);

journey(
  "Periods and the chart's choices are kept, and the analysis takes the mark off the button",
  async ({ page, step, reload }) => {
    await storeBeforeStart(page, testHistory(365, ZONE), testGoals({ "2026-02-01": 1, "2026-02-28": 2 }));
    await page.goto("/");
    await step("marked", () => button(page, "إحصائياتك، لديك ملاحظة جديدة").waitFor());
    await step("journey", async () => {
      await press(page, "إحصائياتك، لديك ملاحظة جديدة");
      await hear(page, "التركيز: 10 ساعات و20 دقيقة");
    });
    await step("day", async () => {
      await press(page, /^28 فبراير 2026: /);
      await see(page, /كان بينك وبين هدفك 20\sدقيقة/);
      await button(page, "عرض الجلسات").scrollIntoViewIfNeeded();
    });
    const [first, last] = [
      await columns(page).first().boundingBox(),
      await columns(page).last().boundingBox(),
    ];
    assert.ok(first!.x > last!.x, "the earliest day stands at the right");

    let shown = "آخر 7 أيام";
    for (const [period, count] of [
      ["اليوم", 1],
      ["هذا الأسبوع", 3],
      ["هذا الشهر", 2],
      ["منذ البداية", 13],
    ] as const) {
      await choosePeriod(page, shown, period);
      await columns(page)
        .nth(count - 1)
        .waitFor();
      assert.equal(await columns(page).count(), count);
      shown = period;
    }
    await step("months-by-tag", () => press(page, "حسب الوسوم", "tab"));
    await step("options", async () => {
      await press(page, "خيارات الرسم");
      await press(page, "يومًا", "radio");
      await press(page, "إظهار الهدف اليومي", "switch");
    });
    await press(page, "إغلاق");

    await reload();
    await step("a-year-of-days", async () => {
      await press(page, "أظهر هدفي على الرسم");
      await page.getByTestId("tag-bar-2026-03-01").waitFor();
    });
    assert.equal(await columns(page).count(), 366);
    const today = await columns(page).last().boundingBox();
    assert.ok(today!.x > 0 && today!.x < 100, "a long chart opens on its latest days");

    await choosePeriod(page, "منذ البداية", "آخر 7 أيام");
    await step("calendar", async () => {
      await choosePeriod(page, "آخر 7 أيام", "فترة أختارها");
      await press(page, "اختيار 23 فبراير 2026");
    });
    await press(page, "اختيار 28 فبراير 2026");
    await hear(page, "التركيز: 9 ساعات و50 دقيقة");
    await step("picture", () => press(page, "شارك الفترة في صورة"));
    await sharePicture(page);

    await step("analysis", async () => {
      await press(page, "قراءة أعمق");
      await hear(page, "أيام حققت فيها هدفك: 5 من 6");
    });
    await step("lifetime", async () => {
      await press(page, "منذ البداية");
      await page.getByText("% من جلساتك بدأت صباحًا").scrollIntoViewIfNeeded();
    });
    await step("help", async () => {
      await press(page, "كيف تقرأ هذه الأرقام؟");
      await press(page, "تفاصيل الحساب");
    });
    await press(page, "إغلاق");
    await press(page, "العودة إلى الإحصائيات");
    await press(page, "رجوع");
    await button(page, "إحصائياتك").waitFor();
  },
  { now },
);

journey(
  "The log is filtered, retagged, exported, and left layer by layer",
  async ({ page, step }) => {
    await storeBeforeStart(page, testHistory(40, ZONE));
    await page.goto("/");
    await press(page, /^إحصائياتك/);
    const sessions = button(page, /\. \d\d:\d\d · /);

    await press(page, /^1 مارس 2026: /);
    await step("a-day", () => press(page, "عرض الجلسات"));
    await sessions.nth(4).waitFor();
    await step("export", async () => {
      await press(page, "تصدير الجلسات");
      await see(page, /أول 3\sمن 5\sجلسات/);
    });
    const plain = (await share(page)).toString();
    assert.match(
      plain,
      /^\uFEFF"اليوم",.*"الحالة"\r\n"2026-03-01","20:00","1200","0","تركيز عام","غير مكتملة"\r\n/,
    );
    assert.doesNotMatch(plain, /الفيزياء/);
    await press(page, "تصدير الجلسات");
    await press(page, "تضمين نص نواياك", "switch");
    assert.match((await share(page)).toString(), /,"'=حل ""تمارين"" الجبر"\r\n/);
    await press(page, "العودة إلى الإحصائيات");

    await step("tags", () => button(page, "سجل الجلسات").scrollIntoViewIfNeeded());
    await press(page, /^دراسة\. /);
    await choosePeriod(page, "آخر 7 أيام", "منذ البداية");
    await step("tag-filter", async () => {
      await press(page, "دراسة");
      await press(page, "تركيز عام", "checkbox");
      await page.getByRole("checkbox", { name: "قراءة" }).waitFor();
    });
    await step("log", () => press(page, "عرض الجلسات"));
    await press(page, "عرض المزيد");
    await button(page, "عرض المزيد").waitFor({ state: "detached" });
    await step("details", () => press(page, /^مراجعة الفيزياء/));
    await step("intention", async () => {
      await press(page, "رحلة هذه النية");
      await hear(page, "الجلسات: 40");
    });
    await page.goBack();
    await press(page, /^مراجعة الفيزياء/);
    await step("choice", async () => {
      await press(page, "تغيير الوسم");
      await see(page, "إبداع");
    });
    await page.getByText("عمل", { exact: true }).last().click();
    await button(page, /^مراجعة الفيزياء/)
      .first()
      .waitFor({ state: "detached" });
    await settle(page);
    await page.goBack();
    const work = button(page, /^عمل\. 5 ساعات و20 دقيقة/);
    await work.waitFor();
    const place = await work.boundingBox();
    assert.ok(place!.y > 0 && place!.y < 800, "the page stands where it was left");

    await step("review", () => press(page, "أضف وسومًا لجلساتك التي بلا وسم"));
    for (const title of [/^تلخيص المحاضرة/, /تمارين/]) {
      await press(page, title);
      await page.getByText("دراسة", { exact: true }).last().click();
      await button(page, title).waitFor({ state: "detached" });
    }
    await step("reviewed", () => see(page, "كل جلساتك تحمل وسمًا"));
    await press(page, "العودة إلى الإحصائيات");
    await button(page, /^دراسة\. 50 دقيقة/).waitFor();
    assert.equal(await button(page, "أضف وسومًا لجلساتك التي بلا وسم").count(), 0);

    await press(page, AUTOMATIC_TAGGING);
    await see(page, "وسوم النوايا");
  },
  { now, dark: true },
);
