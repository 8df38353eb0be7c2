/*
 * Walks through the app's everyday presses in a fixed order and hands each to `press` with a name,
 * the element to press and the element that shows its outcome. How a press is made or measured is
 * up to the caller. Each step starts on the screen that the one before it left, so steps cannot be
 * moved or dropped singly. The ways back between screens are taken here and not handed over.
 */
import type { Locator, Page } from "playwright-core";

export type Press = (name: string, target: Locator, outcome: Locator) => Promise<void>;

/** What a student presses every day, from home and with ten years of data. It leaves a round running. */
export async function walkMainPresses(page: Page, press: Press): Promise<void> {
  // Hidden elements are left out; otherwise `first` could pick a button of a screen that is in the
  // document but not shown.
  const all = (role: Parameters<Page["getByRole"]>[0], name: string | RegExp) =>
    page.getByRole(role, { name }).filter({ visible: true });
  const button = (name: string | RegExp) => all("button", name).first();
  // A tab's accessible name must begin with its label and an Arabic comma, so a label inside some
  // other name does not match.
  const tab = (name: string) => all("tab", new RegExp(`^${name}،`));
  // A locator looks for its element at each use, so this means whichever box is first in that
  // state at that moment.
  const box = (checked: boolean) => page.getByRole("checkbox", { checked }).first();
  // It goes on with one that was left.
  const review = button(/(ابدأ|واصل) المراجعة/);
  const tabs: [name: string, label: string, content: Locator][] = [
    ["plan", "التخطيط", button(/^إعادة فتح/)],
    ["habits", "العادات", box(false)],
    ["cards", "البطاقات", review],
    ["readiness", "الاستعداد", all("heading", "الاستعداد").first()],
    ["timer", "المؤقت", button("ابدأ التركيز")],
  ];
  async function goBack(to: Locator) {
    // Pauses before leaving, and then waits for `to`, so that the next press does not come while
    // the old screen is still there.
    await page.waitForTimeout(800);
    await page.goBack();
    await to.waitFor();
  }

  for (const [name, label, content] of tabs) await press(`tab: ${name}, first time`, tab(label), content);
  await press("tab: plan, again", tab("التخطيط"), button(/^إعادة فتح/));
  // This press and the next undo each other: the outcome of one is the target of the other, and
  // the plan ends as done as it began.
  await press("reopen a plan", button("إعادة فتح «مراجعة الفصل 0»"), button("أنجزت «مراجعة الفصل 0»"));
  await press("tick a plan", button("أنجزت «مراجعة الفصل 0»"), button("إعادة فتح «مراجعة الفصل 0»"));
  await press("tab: habits, again", tab("العادات"), box(false));
  await press("record a habit", box(false), box(true));
  await press("take it back", box(true), box(false));

  await press("tab: cards, again", tab("البطاقات"), review);
  await press("open the chat", button("تحدث مع وايلا"), page.getByTestId("chat-sheet"));
  await goBack(review);
  await press("begin a review", review, button("اعرض الجواب"));
  await press("turn a card", button("اعرض الجواب"), button(/^عرفته/));
  await press("grade a card", button(/^عرفته/), button("اعرض الجواب"));
  await goBack(tab("المؤقت"));

  await press("tab: timer, again", tab("المؤقت"), button("ابدأ التركيز"));
  await press("open the statistics", button(/^إحصائياتك/), page.getByTestId("focus-chart-columns"));
  await goBack(button("ابدأ التركيز"));
  await press("open the session's sheet", button("فتح لوحة الجلسة"), button(/^حديقتي/));
  await press("open the garden", button(/^حديقتي/), all("tab", "الدفتر"));
  // The first way back leads from the garden to the session's sheet, the second from the sheet to
  // the timer.
  await goBack(button(/^حديقتي/));
  await goBack(button("ابدأ التركيز"));
  await press("start, with the question about alerts", button("ابدأ التركيز"), button("ابدأ بلا تنبيه"));
  // Either button proves that a round is running, whether or not its tools are showing.
  const round = button(/إظهار أدوات الجلسة|إيقاف مؤقت/);
  await press("start the round", button("ابدأ بلا تنبيه"), round);
  await press("show the session's buttons", button("إظهار أدوات الجلسة"), button("إيقاف مؤقت"));
  // Only a round that is no slip of the finger is asked about.
  const confirm = button("أنهِ الجلسة");
  // Ending may lead straight to the start button or to a question first. Without `first`,
  // Playwright would refuse a locator that matches both at once.
  await press("end the session", button("إنهاء الجلسة"), button("ابدأ التركيز").or(confirm).first());
  if (await confirm.isVisible()) await confirm.click();
  await press("start a round, with nothing to ask", button("ابدأ التركيز"), round);
}
