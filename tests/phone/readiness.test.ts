import { tray } from "./device/notifications";
import { openApp } from "./openApp";

const REMINDER = "thought-vault-reminder-v1";

test("a saved thought outlasts a restart, and its reminder opens the review", async () => {
  const app = await openApp({ now: "2026-03-02T09:00" });
  await app.go("/readiness");
  await app.press(/^تفريغ الذهن/);
  await app.type("ما يشغلك الآن", "ضجيج");
  await app.press("دعها تذهب");
  await app.press("فرقعة الفقاعة");
  await app.see("أخف الآن، أليس كذلك؟");
  await app.type("ما يشغلك الآن", "أتصل بأمي");
  await app.press("احفظها لما بعد الجلسة");
  await app.until(() => tray.planned.has(REMINDER));

  await app.restart();
  await app.does(() => tray.tap(REMINDER));
  await app.press("إلى خطتي");
  await app.see("انتقلت الفكرة إلى خطتك.");
  await app.press("تم");
  await app.go("/planning");
  await app.see(/أتصل بأمي/);
});

test("a screen reader's activation runs the whole hold, and locking the phone breaks the stillness off", async () => {
  const app = await openApp({ now: "2026-03-02T09:00" });
  await app.go("/readiness/disconnect");
  await app.see("كم تريد من السكون؟");
  await app.press("أنا جاهز");
  await app.fire("ابدأ السكون", "accessibilityAction", { nativeEvent: { actionName: "activate" } });
  await app.see("تقدّم السكون");
  await app.leave();
  await app.comeBack();
  await app.see("انقطع السكون");
});
