/*
 * Tries to leave half-filled forms for cards, plans and tags, and expects the app to ask before
 * anything typed is lost. One helper goes through the ways out, keeps the text each time and
 * discards it at the end, so each form is closed when the next step begins. The question and its
 * two answers come from the app's own texts.
 */
import assert from "node:assert/strict";
import { common } from "@/core/texts/app/common";
import { journey } from "./journey";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

const { title: QUESTION, keep, discard } = common.unsavedChanges;

journey(
  "No way out of a half-written card or plan loses a line without a question",
  async ({ page, step }) => {
    const { press, see, seeButton, fill, shown, tap, text } = studySteps(page);
    const written = (field: string) => shown("textbox", field).inputValue();
    const closed = (field: string) =>
      page.getByRole("textbox", { name: field }).waitFor({ state: "detached" });

    // The ways are functions, so each starts only after the one before has been answered and the
    // form is back. The close button with `discard` comes last, which tests that way out even
    // where it is not in the list.
    async function leavesOnlyWhenTold(field: string, ...ways: (() => Promise<unknown>)[]) {
      const line = await written(field);
      for (const leave of ways) {
        await leave();
        await see(QUESTION);
        await press(keep);
        await text(QUESTION).waitFor({ state: "hidden" });
        assert.equal(await written(field), line);
      }
      await press("إغلاق", discard);
      await closed(field);
    }
    const escape = () => page.keyboard.press("Escape");
    async function tapBeside() {
      // A bare mouse click does not move the clock as `tap` does. The time equals `CONSIDERED_MS`
      // in `studySteps`, so change both together.
      await page.clock.fastForward(1600);
      await page.mouse.click(180, 12);
    }

    await step("a new card", async () => {
      await page.goto("/cards-paste");
      await fill("قائمتك", "عاصمة مصر = القاهرة");
      await press(/^احفظ/, "أضف بطاقة");
      await fill("الجواب", "نصف جواب");
      await leavesOnlyWhenTold("الجواب", () => press("إغلاق"), tapBeside, escape);
    });
    await step("a card that is not deleted after all", async () => {
      await tap(text("عاصمة مصر"));
      await fill("الجواب", "القاهرة الكبرى");
      // Refusing the deletion must lead back to the form with the edited answer, not to the stored
      // one.
      await press("حذف البطاقة", "إلغاء");
      await seeButton("حذف البطاقة");
      assert.equal(await written("الجواب"), "القاهرة الكبرى");
      await press(/^احفظ$/);
      await closed("الجواب");
      await see("القاهرة الكبرى");
    });
    await step("a plan", async () => {
      await visit(page, "/planning");
      await press("نية جديدة");
      await fill("نيتك", "قراءة");
      await leavesOnlyWhenTold("نيتك", tapBeside, escape);
    });
    await step("a plan's new tag", async () => {
      await press("نية جديدة", /^الوسم: /, "وسم جديد");
      await fill("اسم الوسم", "كيمياء");
      // The tag is written from within the plan's form, so the question has to come for this inner
      // field too.
      await tapBeside();
      await see(QUESTION);
      await press(discard);
      await closed("اسم الوسم");
    });
  },
  { now: "2027-03-10T10:00:00+02:00", window: "small", withoutServers: true },
);
