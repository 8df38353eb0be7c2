import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { timerOnce } from "./endPhase";
import { journey } from "./journey";
import { openEditor, title } from "./planningSteps";

journey(
  "a second tab says that the app is open already, and works once the first is closed",
  async ({ page, step, reload, openTab }) => {
    const start = { name: "ابدأ التركيز" };
    await step("open", () => page.goto("/"));
    await page.getByRole("button", start).waitFor();
    await reload();
    await page.getByRole("button", start).waitFor();
    const second = await openTab();
    const retry = second.getByRole("button", { name: "إعادة المحاولة" });
    await retry.waitFor();
    await second.getByText("مفتوح في نافذة أخرى").waitFor();
    await page.close();
    await retry.click();
    await retry.waitFor({ state: "detached" });
    await second.getByRole("button", start).waitFor();
  },
);

journey(
  "A round goes on and ends while the app is reloaded on another tab",
  async ({ page, step }) => {
    await page.goto("/");
    await page.getByRole("button", { name: "ابدأ التركيز" }).click();
    await page.getByRole("button", { name: "ابدأ بلا تنبيه" }).click();
    await timerOnce(page, ({ status }) => status === "running");
    await page.goto("/planning");
    await step("card", () => page.getByRole("button", { name: "إنهاء الجلسة" }).waitFor());
    await page.clock.fastForward(25 * 60_000);
    await step("break", () => page.getByText("بعد الجولة 1").filter({ visible: true }).waitFor());
  },
  { now: "2026-03-10T10:00:00+02:00" },
);

journey("The databases open once the page before has let go of their files", async ({ page, openTab }) => {
  await page.goto("/");
  await page.getByRole("button", { name: "ابدأ التركيز" }).waitFor();
  await page.route("**/holder", (route) => route.fulfill({ contentType: "text/html", body: "" }));
  await page.goto("/holder");
  await page.evaluate(holdOneDatabaseFile);

  const second = await openTab();
  const message = second.getByText("مفتوح في نافذة أخرى");
  await message.waitFor();
  await page.close();
  await second.getByRole("button", { name: "إعادة المحاولة" }).click();
  await second.getByText("تعذّر فتح نواياك").waitFor({ state: "detached" });
});

journey(
  "The timer runs though the databases never answer, and unread settings say so",
  async ({ page, step }) => {
    await page.addInitScript(() => (Worker.prototype.postMessage = () => undefined));
    await page.goto("/");
    await page.getByRole("button", { name: "ابدأ التركيز" }).click();
    await page.getByRole("button", { name: "ابدأ بلا تنبيه" }).click();
    await step("runs", () => page.getByRole("tab").first().waitFor({ state: "detached" }));

    await page.addInitScript(() => (indexedDB.open = () => ({}) as IDBOpenDBRequest));
    await page.reload();
    await step("unread", () => page.getByText("تعذّر فتح بياناتك").waitFor());
  },
);

journey(
  "On a slow line the start waits for the fonts and the databases' code, and nothing has failed",
  async ({ page, step }) => {
    const sendFonts = await holdBack(page, /Tajawal-Bold.*\.ttf$/);
    const sendDatabases = await holdBack(page, /sqlite3\.wasm$/);
    // The page counts as loaded only with its fonts.
    await page.goto("/", { waitUntil: "commit" });
    await page.locator("#root svg").first().waitFor();
    await passSeconds(page, 30);
    sendFonts();
    await page.evaluate(() => document.fonts.ready.then(() => undefined));
    await passSeconds(page, 30);
    await step("preparing", () => page.getByText("نجهّز مساحة تركيزك…").waitFor());
    sendDatabases();
    await step("home", () => page.getByRole("button", { name: "ابدأ التركيز" }).waitFor());
    assert.equal(await page.getByText("تعذّر فتح نواياك").count(), 0);
  },
  { now: "2026-03-10T10:00:00+02:00" },
);

journey(
  "Code that broke off on its way is fetched again: the app's by itself, the databases' by a retry",
  async ({ page, step }) => {
    // The page asks for it ahead, and then when it runs it.
    await page.route(/\/main-.*\.js$/, (route) => route.abort(), { times: 2 });
    let isCut = true;
    await page.route(/sqlite/, (route) => (isCut ? route.abort() : route.continue()));
    await page.goto("/");
    const failure = page.getByText("تعذّر فتح نواياك");
    await step("failure", () => failure.waitFor());
    isCut = false;
    await page.getByRole("button", { name: "إعادة المحاولة" }).click();
    await step("home", () => failure.waitFor({ state: "detached" }));
  },
  { expectedErrors: /Failed to (load|fetch)/ },
);

journey(
  "Fonts, icons and the shared code come by themselves after the line was gone",
  async ({ page, step }) => {
    let isCut = true;
    await page.route(/(Tajawal-Bold|MaterialCommunityIcons).*\.ttf$|__common-.*\.js$/, (route) =>
      isCut ? route.abort() : route.continue(),
    );
    await page.goto("/");
    // The app's code is here, and has asked for them in vain.
    await page.locator("#root > *").first().waitFor({ state: "attached" });
    await passSeconds(page, 10);
    isCut = false;
    await passSeconds(page, 30);
    await step("home", () => page.getByRole("button", { name: "ابدأ التركيز" }).waitFor());
    const hasIcons = () =>
      [...document.fonts].some(
        ({ family, status }) => family === "material-community" && status === "loaded",
      );
    assert.ok(await page.evaluate(hasIcons));
    await page.getByRole("tab", { name: /^التخطيط/ }).click();
    await openEditor(page);
    await page.getByRole("button", { name: "تحدث مع وايلا" }).last().click();
    await step("chat", () => page.getByRole("button", { name: "إغلاق المحادثة" }).waitFor());
  },
  { now: "2026-03-10T10:00:00+02:00", expectedErrors: /Failed to (load|fetch)/ },
);

/** In steps, between which the app gets time to do what it can. */
async function passSeconds(page: Page, seconds: number): Promise<void> {
  for (let second = 0; second < seconds; second += 1) await page.clock.runFor(1000);
}

/** What it answers lets the files through. */
async function holdBack(page: Page, files: RegExp): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route(files, (route) => released.then(() => route.continue()));
  return release;
}

journey("A private window that keeps nothing says so before anything is done in it", async ({ page }) => {
  // Firefox gives such a window files, and opens them for nobody. Any other may fail once.
  let refusals = 1;
  await page.route("**/database.js", async (route) => {
    const response = await route.fetch();
    const refuse = `{
      const { getDirectory } = StorageManager.prototype;
      let left = ${refusals};
      StorageManager.prototype.getDirectory = function () {
        return (left -= 1) < 0 ? getDirectory.call(this) : Promise.reject(new DOMException("", "SecurityError"));
      };
    }`;
    await route.fulfill({ response, body: refuse + (await response.text()) });
  });
  await page.goto("/");
  await page.getByRole("button", { name: "ابدأ التركيز" }).waitFor();
  refusals = Infinity;
  await page.reload();
  await page.getByText("هذه النافذة لا تحفظ شيئًا").waitFor();

  // An old browser has no such files at all.
  await page.route("**/database.js", async (route) => {
    const response = await route.fetch();
    const body = `delete StorageManager.prototype.getDirectory; ${await response.text()}`;
    await route.fulfill({ response, body });
  });
  await page.reload();
  await page.getByText("هذه النافذة لا تحفظ شيئًا").waitFor();
});

/** As a worker does that has given back its lock and is not quite gone. */
function holdOneDatabaseFile(): Promise<unknown> {
  const code = `navigator.locks.request("ostrel-databases", async () => {
    const pool = await (await navigator.storage.getDirectory()).getDirectoryHandle("databases");
    const { value: file } = await (await pool.getDirectoryHandle(".opaque")).values().next();
    while (!(self.held = await file.createSyncAccessHandle().catch(() => null)));
    postMessage("held");
  })`;
  const worker = new Worker(URL.createObjectURL(new Blob([code], { type: "text/javascript" })));
  Object.assign(globalThis, { worker });
  return new Promise((resolve) => (worker.onmessage = () => resolve(null)));
}

journey(
  "A screen's code is fetched when it is first opened, and once more when that failed",
  async ({ page, step }) => {
    const code = /FocusAtmospheresScreen-.*\.js$/;
    let attempts = 0;
    await page.route(code, (route) => ((attempts += 1) <= 2 ? route.abort() : route.continue()));
    const sheet = page.getByRole("button", { name: "فتح لوحة الجلسة" });
    async function open() {
      await sheet.click();
      await page.getByRole("button", { name: /^الأجواء/ }).click();
    }
    const retry = page.getByRole("button", { name: "إعادة المحاولة" });
    await page.goto("/");
    await sheet.waitFor();
    assert.equal(attempts, 0);

    await open();
    await step("failed", () => retry.waitFor());
    await page.getByRole("button", { name: "رجوع" }).click();
    await open();
    await retry.click();
    await step("loaded", () => page.getByRole("heading", { name: "أجواء التركيز" }).waitFor());
    assert.equal(attempts, 3);
  },
  { expectedErrors: /Failed to load resource/ },
);

journey(
  "After an update a retry opens the screen in the new version, and the intention still stands there",
  async ({ page, step }) => {
    await page.goto("/");
    await page.evaluate(() => Object.assign(globalThis, { isOldVersion: true }));
    await page.route(/CardsHomeScreen-.*\.js$/, async (route) =>
      (await page.evaluate(() => "isOldVersion" in globalThis)) ? route.abort() : route.continue(),
    );
    const field = page.getByLabel("نية التركيز");
    await field.fill("أكتب تقرير الفيزياء");
    await page.getByRole("tab", { name: "البطاقات" }).click();
    await page.getByRole("button", { name: "إعادة المحاولة" }).click();
    await step("cards", () => page.getByRole("heading", { name: "البطاقات" }).waitFor());
    await page.getByRole("tab", { name: "المؤقت" }).click();
    await step("home", () => page.getByText("أكتب تقرير الفيزياء").waitFor());
  },
  { expectedErrors: /Failed to load resource/ },
);

journey(
  "After an update a retry of the chat leaves the plan's form, from which it was opened, as it is",
  async ({ page }) => {
    let misses = 0;
    await page.route(/SmartWylaHost-.*\.js$/, async (route) => {
      await route.abort();
      misses += 1;
    });
    await page.goto("/planning");
    await openEditor(page);
    await title(page).fill("أكتب تقرير الفيزياء");
    await page.getByRole("button", { name: "تحدث مع وايلا" }).last().click();
    const retry = page.getByRole("button", { name: "إعادة المحاولة" });
    await retry.click();
    while (misses < 2) await page.evaluate(() => new Promise(requestAnimationFrame));
    await retry.waitFor();
    assert.equal(await title(page).inputValue(), "أكتب تقرير الفيزياء");
  },
  { expectedErrors: /Failed to load resource/ },
);

journey("A dialog whose code the screens share opens from home before any of them", async ({ page }) => {
  await page.goto("/?focusReminder=open");
  await page.getByRole("button", { name: "احفظ الموعد" }).waitFor();
});
