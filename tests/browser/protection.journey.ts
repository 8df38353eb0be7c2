/*
 * Walks through app blocking on a fake protection module, and checks that the app stays silent
 * about blocking where the module is absent. The main journey is registered once per scene and is
 * a single chain: picking apps, granting the permission, making a schedule, running a round,
 * committing to it, and then losing the service and the permission. Each stage relies on the state
 * left by the one before, so steps can't be reordered freely. The phone handle changes the
 * device's side, while the page is driven through its visible texts and buttons.
 */
import assert from "node:assert/strict";
import { installFakeProtection } from "../protection/installFakeProtection";
import protectionGuides from "../servers/services/protectionGuides";
import { journey, type JourneyOptions } from "./journey";
import { measureContrast } from "./measureContrast";
import { visit } from "./visit";

/** Longer than a page takes to open, and than two taps count as one. */
const MOMENT_MS = 900;

journey("Without the module nothing speaks of blocking", async ({ page, step }) => {
  await page.goto("/");
  await page.getByRole("button", { name: "فتح لوحة الجلسة" }).click();
  await page.getByText("جلستك ويومك").waitFor();
  // The count is taken at once, without waiting, so each call has to follow a wait for something
  // on the same page. On a page still loading it would pass for nothing.
  const assertSilent = async () =>
    assert.equal(await page.getByText(/حماية التركيز|أقفل ما يشتتك/).count(), 0);
  await assertSilent();
  await visit(page, "/settings-section?section=environment");
  await page.getByRole("switch", { name: "تبسيط شاشة التركيز" }).waitFor();
  await assertSilent();
  for (const path of ["/focus-protection-apps?listId=basic", "/focus-protection-schedule"]) {
    await visit(page, path);
    await step("unavailable", () => page.getByText("الحماية غير متاحة").waitFor());
    assert.equal(await page.getByRole("alert").count(), 0);
  }
});

const scenes: [string, JourneyOptions][] = [
  ["by day", {}],
  ["at night on a small phone", { dark: true, window: "small" }],
];

for (const [scene, options] of scenes) {
  journey(
    `From the invitation to a committed round ${scene}`,
    async ({ page, step, reload, servers }) => {
      // Installed before the first navigation, so the app finds the module when it starts.
      const phone = await installFakeProtection(page);
      const button = (name: string | RegExp) => page.getByRole("button", { name }).last();
      const see = (text: string | RegExp) => page.getByText(text).filter({ visible: true }).first().waitFor();
      // The button is awaited first and the clock moved after, so the pause counts from when the
      // button is there and the tap isn't joined to the previous one. Force skips Playwright's
      // check that nothing covers the button.
      async function press(name: string | RegExp, force = false) {
        await button(name).waitFor();
        await page.clock.runFor(MOMENT_MS);
        await button(name).click({ force });
      }
      const look = (name: string, text: string | RegExp) => step(name, () => see(text));

      await page.emulateMedia({ reducedMotion: "reduce" });
      await page.goto("/");
      await look("invitation", "أقفل ما يشتتك");
      // 4.5 to 1 is the WCAG AA minimum for text of normal size.
      assert.ok((await measureContrast(page.getByText("أقفل ما يشتتك").last())) >= 4.5);
      await press("اختيار التطبيقات التي نقفلها");
      await page.getByRole("checkbox", { name: "إقفال Blip Box أثناء" }).click();
      // Typed with a bare alef, while the app's name has a hamza and a vowel mark, so the search
      // must treat the spellings as equal.
      await page.getByLabel("ابحث عن تطبيق").fill("اخبار");
      await page.getByRole("checkbox", { name: "إقفال أَخبار الحي أثناء" }).click();
      await look("picker", "المختار: 2");
      await press(/^تم$/);
      await look("guide", "اسمح بإقفال التطبيقات");

      // Spoils one answer from the video service, so the first attempt shows the error and the
      // retry gets a film that plays.
      servers.service(protectionGuides).damageNext("wrong");
      await press("شاهد الخطوات");
      await see("تعذّر تحميل الفيديو.");
      await press("إعادة المحاولة");
      // Controls alone would also show on a film that failed to start; a current time above zero
      // means it is playing.
      await step("film", () =>
        page.waitForFunction(() =>
          [...document.querySelectorAll("video")].some((v) => v.controls && v.currentTime > 0),
        ),
      );
      // Compares the film's bottom edge with the button's top. A film at y 100 and 200 high needs
      // the button at 300 or lower.
      const box = (await page.locator("video[controls]").boundingBox())!;
      const accept = (await button("أوافق، افتح").boundingBox())!;
      assert.ok(box.y + box.height <= accept.y, "the film shows whole");
      await press("أوافق، افتح الإعدادات");
      await phone((it) => it.grant());
      await press(/^تم$/);
      await look("activated", "صار تركيزك محميًا");

      await press("الجداول ومنع الإيقاف");
      await press("أضف جدولًا");
      // Arabic digits here and a one-digit hour below must both be understood, since the saved
      // schedule reads 22:00 to 06:00. It also runs across midnight.
      await page.getByLabel("من", { exact: true }).fill("٢٢:٠٠");
      await step("editor", () => page.getByLabel("إلى", { exact: true }).fill("6:00"));
      await press("احفظ الجدول");
      // Deleting and undoing must bring back the same schedule, which the next look confirms.
      await press("حذف الجدول");
      await press("تراجع");
      await look("schedule", "من 22:00 إلى 06:00");

      await press("ابدأ التركيز الآن");
      await press("ابدأ بلا تنبيه");
      // Quiet focus lays a surface over the dial, which hands the tap on.
      await press("تطبيقاتك مقفلة الآن", true);
      await look("details", /مقفلة حتى \d\d:\d\d/);
      // Two, for the two apps ticked in the picker.
      assert.equal((await phone((it) => it.blocked())).length, 2);
      await press(/^تم$/);

      // Ends the 25-minute round, which brings the offer. The five minutes further down pass the
      // break, so that the second round can be started.
      await page.clock.fastForward(25 * 60_000);
      await look("offer", "هل تمنع إيقاف الحماية");
      await button(/^فعّل$/).click();
      await page.clock.fastForward(5 * 60_000);
      await press("ابدأ الجولة 2");
      await button("ولا يمكن إيقاف الحماية الآن").waitFor();
      // Empties the log, so the check below covers just what is sent after this point. Opening the
      // app anew during a committed round must not send an inactive session, even briefly; an
      // empty log passes too.
      await phone((it) => it.change({ sessionsSent: [] }));
      await page.goto("/focus-protection-apps?listId=basic");
      await look("locked", "منعت إيقاف الحماية");
      await visit(page, "/");
      await button("ولا يمكن إيقاف الحماية الآن").waitFor();
      assert.ok(await phone((it) => it.device.sessionsSent.every(({ active }) => active)));

      await visit(page, "/focus-protection");
      // A stopped service and a withdrawn permission are told apart: the first shows its own
      // message on the open page, the second leads back to the permission steps after a reload.
      await phone((it) => it.change({ serviceConnected: false }));
      await look("disconnected", "أوقف هاتفك خدمة الحماية");
      await phone((it) => it.withdraw());
      await reload();
      await look("withdrawn", "اعرض خطوات الإذن");
    },
    { now: "2026-03-02T09:00:00", ...options },
  );
}
