/*
 * Takes a guest's points through sign-in, refusals and a move to a second phone, while services
 * run by the test hold the balances. The wallet is set up before the page opens, so the page meets
 * it from the start. The steps press what a user sees, and the services are asked for what the
 * screen cannot tell, such as the balance left or the requests received. Some reloads come in the
 * middle of signing in or reading, so that what was under way has to be found again.
 */
import assert from "node:assert/strict";
import wylaCards, { CARDS_ROUTE } from "../servers/services/wylaCards";
import { COMMAND_ROUTE } from "../servers/services/wylaCommands";
import wylaWallets from "../servers/services/wylaWallets";
import { signIn } from "./accountSteps";
import { startWithConsent } from "./chatSteps";
import { journey } from "./journey";
import { studySteps } from "./studySteps";

const now = "2027-03-10T10:00:00+02:00";
const LESSON = "النواة جزء الخلية الأول. الغشاء جزء الخلية الثاني. الجدار جزء الخلية الثالث.";

journey(
  "A guest who lacks points is told so, signs in for a gift and goes on with the lesson, also after a reload",
  async ({ page, step, servers, reload }) => {
    const { press, see, fill, shown } = studySteps(page);
    const wallets = servers.service(wylaWallets);
    servers.service(wylaCards);
    // One point short of the price of 5. The gift makes it 4 + 20 = 24, and the cards then leave
    // the 19 checked at the end.
    wallets.issue("points", { balance: 4, gift: 20 });
    await startWithConsent(page, "/cards");
    await press(/^إضافة$/, /^أنشئ بطاقات/, "الصق درسك");
    await fill("نص الدرس", LESSON);
    await step("the price", () => see("جهّز البطاقات · 5 نقاط"));
    await press("جهّز البطاقات");
    await see("ثمن هذا 5 نقاط، ورصيدك 4 نقاط.");
    await step("what is short", () => see("سجّل الدخول، وتصلك 20 نقطة هدية."));
    await press(/^سجّل الدخول$/);
    await see("المتابعة بحساب Apple");
    await reload();
    await signIn(page);
    await see("salma@example.org");
    await press("رجوع");
    await step("back at the lesson", () => see("جهّز البطاقات · 5 نقاط"));
    assert.equal(await shown("textbox", "نص الدرس").inputValue(), LESSON);
    await press("جهّز البطاقات");
    await see("راجع ما كتبه وايلا");
    // The button was pressed twice, but the try without enough points must not have reached the
    // cards' route.
    assert.equal(servers.received(CARDS_ROUTE).length, 1);
    assert.equal(wallets.wallets[0]!.balance, 19);
  },
  { now },
);

journey(
  "The introduction ends, and points that cannot join the account are told of once",
  async ({ page, step, servers, reload }) => {
    const { press, see, fill, shown, text } = studySteps(page);
    const wallets = servers.service(wylaWallets);
    wallets.add({ owner: "apple:salma", kind: "points", balance: 7 });
    // The account already has a wallet with 7 points, and this guest has no message left. With
    // merges refused, the two balances have to stay apart, which is what the notice tells.
    wallets.issue("sample", { balance: 333, gift: 20, sample: { messagesLeft: 0, cardSetsLeft: 0 } });
    wallets.refuseMerges();
    await startWithConsent(page, "/cards");
    await press("تحدث مع وايلا");
    await fill("اكتب لوايلا", "اشرح لي النواة");
    await step("no messages left", () => see("انتهت رسائل تعارفنا."));
    await press("استخدام وايلا");
    await see("رسائل متبقية");
    await step("the gift", () => see("وتصلك 20 نقطة هدية"));
    await press(/^سجّل الدخول$/);
    await signIn(page);
    // A locator looks the notice up anew on each use, so this one still serves after the reloads.
    const told = text(/رصيدك السابق لم ينضم إلى حسابك/);
    await step("kept apart", () => told.waitFor());
    await page.goBack();
    await step("the chat has waited", () => shown("textbox", "اكتب لوايلا").waitFor());
    assert.equal(await shown("textbox", "اكتب لوايلا").inputValue(), "اشرح لي النواة");
    assert.deepEqual(servers.received(COMMAND_ROUTE), []);
    await reload();
    await step("still to be read", () => told.waitFor());
    await press("إغلاق");
    await told.waitFor({ state: "hidden" });
    await reload();
    // Waits for the page first, as the count below would also be zero while it is still loading.
    await see(/^بطاقات تعود إليك/);
    assert.equal(await told.count(), 0);
  },
  { now, window: "small", dark: true },
);

journey(
  "A sign-in from the chat leads back to it, also after a reload in its middle",
  async ({ page, step, servers, reload }) => {
    const { press, see, fill, shown } = studySteps(page);
    servers.service(wylaWallets).issue("points", { gift: 20 });
    await startWithConsent(page, "/cards");
    await press("تحدث مع وايلا");
    await fill("اكتب لوايلا", "اشرح لي النواة");
    await press("رصيد وايلا", /^سجّل الدخول$/);
    await see("المتابعة بحساب Apple");
    await reload();
    await signIn(page);
    await see("salma@example.org");
    await press("رجوع");
    // The reload has left the text in the storage, from where the field gets it a moment later.
    await step("the chat has waited", async () => {
      const field = await shown("textbox", "اكتب لوايلا").elementHandle();
      // Asks again and again until the field holds the text; reading its value once could come too
      // early and find it empty.
      await page.waitForFunction((area) => (area as HTMLTextAreaElement).value === "اشرح لي النواة", field);
    });
    assert.equal(new URL(page.url()).pathname, "/cards");
  },
  { now },
);

journey(
  "A guest's points come along to a new phone by their key",
  async ({ page, step, servers, addPerson }) => {
    const { press, see } = studySteps(page);
    const wallets = servers.service(wylaWallets);
    wallets.issue("points");
    await page.goto("/wyla-usage");
    await see("ما في رصيدك");
    // Changed at the service after the page has opened. When the second phone shows 123, it must
    // have got the number from there by the key.
    wallets.wallets[0]!.balance = 123;
    await press("مفتاح رصيدي");
    await step("the key", () => see(wallets.wallets[0]!.token));
    await press("انسخ المفتاح");
    await see("نُسخ المفتاح.");
    const key = await page.evaluate(() => navigator.clipboard.readText());
    assert.equal(key, wallets.wallets[0]!.token);

    const phone = await addPerson({ window: "small", dark: true });
    const steps = studySteps(phone.page);
    await phone.page.goto("/wyla-usage");
    await steps.press("لديّ مفتاح رصيد");
    await steps.fill("الصق المفتاح", key.slice(0, 20));
    await steps.press("استعد الرصيد");
    await phone.step("not a key", () => steps.see("هذا ليس مفتاح رصيد صالحًا"));
    // A copied key may bring spaces or a line break along. These are forgiven, while the first 20
    // characters alone were refused above.
    await steps.fill("الصق المفتاح", ` ${key}\n`);
    await steps.press("استعد الرصيد");
    await phone.step("the points are back", () => steps.see("123 نقطة"));
    await phone.reload();
    await steps.see("123 نقطة");
  },
  { now, permissions: ["clipboard-read", "clipboard-write"] },
);
