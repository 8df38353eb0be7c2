import assert from "node:assert/strict";
import type { Locator, Page } from "playwright-core";
import appUpdates, { UPDATES_ROUTE } from "../servers/services/appUpdates";
import friends, { FRIENDS_ROUTE } from "../servers/services/friends";
import { inOneMoment } from "./doubleTap";
import { journey } from "./journey";
import { storeBeforeStart, storedRecord } from "./storedRecord";
import { visit } from "./visit";

const MINUTE = 60_000;
const now = "2026-03-02T09:00:00+02:00";

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last();
const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).last().waitFor();

/** Lets a sheet finish moving, and so much time pass that the next press is no double tap. */
const settle = (page: Page) => page.clock.runFor(1600);

async function press(
  page: Page,
  name: string | RegExp,
  role: "button" | "radio" | "switch" | "checkbox" = "button",
) {
  await page.getByRole(role, { name }).last().click();
  await settle(page);
}

async function openSection(page: Page, section: string, title: string) {
  await visit(page, `/settings-section?section=${section}`);
  await page.getByRole("heading", { name: title, exact: true }).waitFor();
  await settle(page);
}

async function openTimerSheet(page: Page) {
  await press(page, "فتح الإعدادات");
  await press(page, /^المؤقت والهدف/);
  await press(page, /^إعدادات المؤقت/);
  await page.getByRole("radio", { name: "متوازن" }).waitFor();
  await settle(page);
}

/** One notch of a mouse's wheel; answers the value that it came to rest on. */
async function turnWheel(page: Page, name: string): Promise<number> {
  await press(page, name);
  const wheel = page.getByRole("slider", { name });
  const before = await wheel.getAttribute("aria-valuenow");
  await wheel.hover();
  await page.mouse.wheel(0, 100);
  await page.waitForFunction(([view, value]) => view!.ariaValueNow !== value, [
    await wheel.elementHandle(),
    before,
  ] as const);
  await settle(page);
  await press(page, /^تم$/);
  return Number.parseInt((await button(page, name).getAttribute("aria-valuetext"))!);
}

journey(
  "A preset, a timer of one's own and the open timer are each run by home",
  async ({ page, step }) => {
    await page.goto("/");
    await step("preset", async () => {
      await openTimerSheet(page);
      await press(page, "كسر الجليد", "radio");
      await see(page, /34\sدقيقة · تنتهي عند .9:3\d/);
    });
    await step("running", async () => {
      await press(page, "ابدأ التركيز");
      await press(page, "ابدأ بلا تنبيه");
      await see(page, /^09:\d\d$/);
    });
    // The quiet screen has no way to the settings, but an address has.
    await visit(page, "/settings-section?section=environment");
    await press(page, "تبسيط شاشة التركيز", "switch");
    await see(page, /حُفظ التغيير|يُحفظ كل تغيير/);
    await visit(page, "/");

    let minutes = 0;
    await step("own", async () => {
      await openTimerSheet(page);
      await see(page, /لديك جلسة جارية/);
      await press(page, "مدة الجولة");
      await page.keyboard.press("Escape");
      await settle(page);
      await page.getByRole("slider", { name: "مدة الجولة" }).waitFor({ state: "detached" });
      minutes = await turnWheel(page, "مدة الجولة");
      assert.ok(minutes > 10);
      await page.getByRole("radio", { name: "إيقاعك الخاص", checked: true }).waitFor();
      await page.keyboard.press("Escape");
      await settle(page);
      await press(page, "رجوع");
    });
    await step("dark-under-a-round", async () => {
      await press(page, /^المظهر/);
      await press(page, "داكن", "radio");
      await press(page, "رجوع");
      await press(page, "رجوع");
      await button(page, "إيقاف مؤقت").waitFor();
      await see(page, /^0[5-9]:\d\d$/);
    });

    await step("next-cycle", async () => {
      await press(page, "إنهاء الجلسة");
      await press(page, "أنهِ الجلسة");
      await page.getByTestId("modal-backdrop").waitFor();
      await page.keyboard.press("Escape");
      await settle(page);
      await see(page, `${minutes}:00`);
    });
    await step("open-timer", async () => {
      await openTimerSheet(page);
      await press(page, "المؤقت المفتوح", "radio");
      await press(page, "ابدأ التركيز");
      await page.clock.fastForward(30 * MINUTE);
      await see(page, /^30:\d\d$/);
    });
  },
  { now },
);

journey(
  "Every choice outlasts a reload",
  async ({ page, step, reload }) => {
    const isChosen = (role: "switch" | "radio", name: string) =>
      page.getByRole(role, { name, checked: true }).waitFor();
    await page.goto("/settings");
    await button(page, "المظهر").waitFor();
    await step("double-tap", async () => {
      const doubleTap = async (name: string | RegExp, beneath: Locator) => {
        await inOneMoment(page, async () => {
          const { x, y, width, height } = (await button(page, name).last().boundingBox())!;
          await button(page, name).click();
          await beneath.waitFor();
          await page.mouse.click(x + width / 2, y + height / 2);
        });
        await settle(page);
      };
      await doubleTap(/^بيئة التركيز/, page.getByRole("switch", { name: "إبقاء الشاشة مضاءة" }));
      await isChosen("switch", "إبقاء الشاشة مضاءة");
      await doubleTap("رجوع", button(page, "المظهر"));
      await press(page, /^المظهر/);
      await press(page, "رجوع");
    });
    await step("goal-and-week", async () => {
      await openSection(page, "no-such-section", "المؤقت والهدف");
      await press(page, /^هدف تركيزك اليومي/);
      await press(page, "حدّد الهدف");
      await press(page, /^بداية الأسبوع/);
      await press(page, "الاثنين", "radio");
    });
    await step("appearance", async () => {
      await openSection(page, "appearance", "المظهر");
      await press(page, "داكن", "radio");
      await press(page, "توفير الطاقة", "switch");
    });
    await step("environment", async () => {
      await openSection(page, "environment", "بيئة التركيز");
      await press(page, "تشغيل الأصوات أثناء التركيز فقط", "switch");
    });
    await step("alerts", async () => {
      await openSection(page, "notifications", "التنبيهات");
      await press(page, "تذكير أسبوعي بموعد التركيز", "switch");
      await press(page, "احفظ الموعد");
      await press(page, "بدون تنبيه", "radio");
      await reload();
      await isChosen("radio", "بدون تنبيه");
      await isChosen("switch", "تذكير أسبوعي");
    });
    await step("environment-kept", async () => {
      await openSection(page, "environment", "بيئة التركيز");
      await isChosen("switch", "تشغيل الأصوات أثناء التركيز فقط");
    });
    await step("appearance-kept", async () => {
      await openSection(page, "appearance", "المظهر");
      await isChosen("radio", "داكن");
      await visit(page, "/settings");
      await button(page, "المظهر. داكن · توفير الطاقة").waitFor();
    });
    await step("goal-and-week-kept", async () => {
      await openSection(page, "no-such-section", "المؤقت والهدف");
      await button(page, /هدف تركيزك اليومي.*كل يوم/).waitFor();
      await button(page, "بداية الأسبوع. الاثنين").waitFor();
    });
    await step("tagging", async () => {
      await openSection(page, "automatic-tagging", "وسوم النوايا");
      await press(page, /وسم النوايا تلقائيًا/, "switch");
      await see(page, "لا جلسات سابقة تحتاج إلى وسم.");
    });
    await step("support-code", async () => {
      await openSection(page, "support", "المساعدة والتواصل");
      await button(page, "رمز الدعم").click();
      await see(page, "نُسخ رمز الدعم.");
      assert.match(await page.evaluate(() => navigator.clipboard.readText()), /^[\w-]{16,}$/);
    });
  },
  { now, permissions: ["notifications", "clipboard-read", "clipboard-write"] },
);

journey(
  "Past sessions are tagged once tagging is switched on",
  async ({ page, step }) => {
    await page.goto("/");
    await page.getByLabel("نية التركيز").fill("مراجعة درس الكيمياء");
    await button(page, "ابدأ التركيز").click();
    await settle(page);
    await press(page, "ابدأ بلا تنبيه");
    await page.clock.fastForward(25 * MINUTE);
    await see(page, "راحة قصيرة");
    await settle(page);
    await page.clock.fastForward(24 * 60 * MINUTE);
    await step("tagged", async () => {
      await openSection(page, "automatic-tagging", "وسوم النوايا");
      await press(page, /وسم النوايا تلقائيًا/, "switch");
      await see(page, /^اكتمل الوسم/);
    });
  },
  { now },
);

journey(
  "Prayer reminders get their place from the list of cities or from the position",
  async ({ page, step, reload }) => {
    await page.goto("/settings");
    await button(page, "المظهر").waitFor();
    await openSection(page, "wyla-companion", "وايلا");
    await press(page, "ذكّرني بالصلاة", "switch");
    await step("refused", async () => {
      await press(page, "استخدم موقعي الحالي");
      await see(page, /^تعذّر تحديد موقعك/);
    });
    await step("position", async () => {
      await page.context().grantPermissions(["geolocation", "notifications"]);
      await page.context().setGeolocation({ latitude: 33.57, longitude: -7.59 });
      await press(page, "إعادة المحاولة");
      await button(page, "المكان. موقعي الحالي").waitFor();
      await see(page, /الظهر، .12:4\d/);
    });
    await step("cities", async () => {
      await press(page, /^المكان/);
      await press(page, /^تنزيل قائمة المدن/);
      await page.getByLabel("ابحث عن مدينة").fill("الرياض");
      await page
        .getByRole("radio", { name: /^الرياض · / })
        .first()
        .click();
      await see(page, /الظهر، .12:0\d/);
      await settle(page);
    });
    await step("options", async () => {
      await press(page, "خيارات المواقيت");
      await press(page, /^الصلوات/);
      await press(page, "الظهر", "checkbox");
      await page.keyboard.press("Escape");
      await settle(page);
      await press(page, "ضبط الأوقات");
      await turnWheel(page, "ضبط الأوقات: العصر");
      await see(page, /^يتأخر/);
      await press(page, /^تم$/);
      await press(page, /^تم$/);
      await see(page, /الصلاة القادمة: العصر/);
    });
    await step("notifications", async () => {
      await press(page, "إشعارات الصلاة", "switch");
      await reload();
      await see(page, /^الإشعارات جاهزة حتى/);
    });
    await step("target", async () => {
      await page.setViewportSize({ width: 360, height: 360 });
      await openSection(page, "rhythm&cycleActive=true&target=vererazu-modes", "المؤقت والهدف");
      await page.waitForFunction(() =>
        [...document.querySelectorAll("div")].some(({ scrollTop }) => scrollTop > 40),
      );
    });
  },
  { now, window: "small", dark: true },
);

journey(
  "Updates and friends come from the server, and say so when it is gone",
  async ({ page, step, reload, servers }) => {
    servers.service(appUpdates).recommend();
    await step("card", async () => {
      await page.goto("/");
      await see(page, "تحديث جديد لأوستريل");
    });
    await press(page, "إخفاء التحديث الآن");
    await reload();
    await servers.waitFor(UPDATES_ROUTE, 2);
    await button(page, "فتح الإعدادات").waitFor();
    await settle(page);
    assert.equal(await page.getByText("تحديث جديد لأوستريل").count(), 0);

    await step("friends", async () => {
      await press(page, "فتح الإعدادات");
      await servers.waitFor(FRIENDS_ROUTE);
      await settle(page);
      servers.service(friends).add("حلقة المذاكرة", "instagram");
      await press(page, "أصدقاء أوستريل");
      await press(page, "عرض القائمة الجديدة");
      await see(page, "حلقة المذاكرة");
    });
    await step("gate", async () => {
      servers.service(appUpdates).require();
      await reload();
      await see(page, "حدّث أوستريل لتتابع");
      await settle(page);
    });
    await press(page, "تابع بلا خدمات متصلة");
    await press(page, "رجوع");

    servers.stop();
    await step("friends-offline", async () => {
      await press(page, "أصدقاء أوستريل");
      await see(page, /^ترى آخر قائمة محفوظة/);
      await see(page, "حلقة المذاكرة");
    });
    await step("check-failed", async () => {
      await press(page, "رجوع");
      await press(page, /^عن التطبيق/);
      await press(page, /^البحث عن تحديث/);
      await see(page, /^تعذّر البحث عن تحديث/);
    });
  },
  { now },
);

journey(
  "After an update home tells once what is new",
  async ({ page, step }) => {
    const seen = "@vererazu/whats-new-seen-v1";
    await storeBeforeStart(page, [seen, "122"]);
    await page.goto("/");
    await step("news", () => see(page, "بطاقاتك مرتبة حسب المادة"));
    await press(page, "متابعة");
    await button(page, "متابعة").waitFor({ state: "detached" });
    await settle(page);
    assert.equal(await storedRecord(page, seen), "125");
  },
  { now, withoutServers: true },
);

journey(
  "Without any settings, what needs a server is left out or says so",
  async ({ page, step }) => {
    const count = (text: string) => page.getByText(text, { exact: true }).count();
    await step("home", async () => {
      await page.goto("/settings");
      await button(page, /^عن التطبيق/).waitFor();
      assert.equal(await count("أصدقاء أوستريل"), 0);
    });
    await step("double-click", async () => {
      await button(page, /^المؤقت والهدف/).dblclick();
      await button(page, /^بداية الأسبوع/).waitFor();
      assert.equal(await page.evaluate(() => String(getSelection())), "");
    });
    for (const [section, title, ...missing] of [
      ["about", "عن التطبيق", "البحث عن تحديث"],
      ["support", "المساعدة والتواصل", "قيّم أوستريل", "تواصل معنا"],
      ["privacy-data", "الخصوصية والبيانات", "وثائق الخصوصية"],
    ] as const) {
      await step(section, () => openSection(page, section, title));
      for (const text of missing) assert.equal(await count(text), 0, text);
    }
    await step("tagging", async () => {
      await openSection(page, "automatic-tagging", "وسوم النوايا");
      await see(page, /^الوسم التلقائي غير متاح/);
    });
    await step("cities", async () => {
      await openSection(page, "wyla-companion", "وايلا");
      await press(page, "ذكّرني بالصلاة", "switch");
      await press(page, "اختر مدينتك");
      await see(page, /^قائمة المدن غير متاحة/);
    });
  },
  { now, withoutServers: true },
);
