/*
 * Runs the readiness exercises through the whole app: emptying the mind into a saved thought, and
 * the stillness that a hold begins. The doubles for notifications, speech and sound let a test act
 * as the phone and look at what the app did with it. Only the meditation needs a server, for its
 * content.
 */
import { appStrings } from "@/core/texts/appStrings";
import guidedContent from "@tests/servers/services/guidedContent";
import { startStandIn } from "@tests/servers/standIn";
import { speaker } from "./device/audio";
import { tray } from "./device/notifications";
import { recogniser } from "./device/speech";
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
  // The tap comes after the restart, so the review can only show what was stored.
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
  // The stillness must still be running when the phone is locked, so nothing may pass time between
  // these steps without need.
  await app.leave();
  await app.comeBack();
  await app.see("انقطع السكون");
});

test("a dictated thought may be longer than an intention, and stays in the field when its save fails", async () => {
  const app = await openApp();
  // Five characters fifty times make 250. With the typed word and a space in front they are 254,
  // of which the field keeps the first 200.
  const spoken = "فكرة ".repeat(50);
  await app.go("/readiness/mind-dump");
  await app.type("ما يشغلك الآن", "أول");
  await app.press(appStrings.intentions.voice.open);
  // The recogniser has its options once listening has begun; words sent earlier would have no one
  // to hear them.
  await app.until(() => recogniser.options);
  await app.does(() => recogniser.hear(spoken, true));
  // Finds the field anew for each reading, so the value is the one drawn at that time.
  const written = async () => (await app.see("ما يشغلك الآن")).props.value;
  const thought = `أول ${spoken}`.slice(0, 200);
  expect(await written()).toBe(thought);

  // Required after the start, so that it is the app's own copy. A spy on an imported one would
  // leave the app's writes alone.
  const { keyValueStore } = require("@/platform/keyValue");
  const write = jest.spyOn(keyValueStore, "setItem").mockRejectedValue(new Error("Disk full"));
  await app.press("احفظها لما بعد الجلسة");
  await app.see(/^تعذّر حفظ فكرتك/);
  expect(await written()).toBe(thought);
  // With writing restored, the same press has to succeed without the thought being entered again.
  write.mockRestore();
  await app.press("احفظها لما بعد الجلسة");
  await app.see("خزنة ما بعد الجلسة: فكرة واحدة");
});

test("getting ready for the stillness pauses a meditation", async () => {
  const servers = await startStandIn();
  try {
    servers.service(guidedContent).publish();
    const app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
    await app.press(/^التأملات، /);
    await app.press("فتح «استراحة تحت المطر»");
    await app.press("تشغيل");
    await app.back();
    await app.go("/readiness/disconnect");
    await app.see("كم تريد من السكون؟");
    const isHeard = () => speaker.heard().some(({ address }) => address?.includes("guided-media"));
    // Opening the page leaves the meditation playing; only the press that follows pauses it.
    expect(isHeard()).toBe(true);
    await app.press("أنا جاهز");
    expect(isHeard()).toBe(false);
  } finally {
    await servers.close();
  }
});
