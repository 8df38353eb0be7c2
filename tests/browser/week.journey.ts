/*
 * Plays one student's week from Sunday to Friday, with focus rounds, a habit, cards and a parked
 * thought, and then carries it into a second browser through a backup. Each step builds on what
 * earlier days stored, and the clock only moves forward. The same expected minutes are read before
 * the backup and after the restore, so a difference points to data lost on the way.
 */
import { statisticsStrings } from "@/core/texts/app/statistics";
import { appStrings } from "@/core/texts/appStrings";
import { pickBackup, saveBackup } from "./accountSteps";
import { endPhase } from "./endPhase";
import { journey } from "./journey";
import { onboardingSteps } from "./onboardingSteps";
import { add, day } from "./planningSteps";
import { type Minutes, weekSteps } from "./weekSteps";

const { breathing, common, mentalExercises, preferences } = appStrings;
const READING = "قراءة 10 صفحات";
const PHYSICS = "حل مسائل الفيزياء";
const THOUGHT = "تلخيص درس الخلية";
const HARD = /^بصعوبة/;
const KNOWN = /^عرفته/;
const PASSWORD = "كلمة سر آمنة";

/**
 * Adds up the four rounds below: 10 on Sunday, 25 on Monday and twice 25 on Friday make 85. Only
 * Friday's two count for `today`, so it has to be read on that day.
 */
const WEEK: Minutes = {
  today: 50,
  inAll: 85,
  intention: THOUGHT,
  flowers: { [READING]: [10], [PHYSICS]: [25], [THOUGHT]: [25, 25] },
};

journey(
  "A student's week without any server reads the same everywhere, also after a restore in an empty browser",
  async ({ page, step, addPerson }) => {
    const student = weekSteps(page);
    const { press, see, seeButton, fill, shown, tap, study } = student;
    const { openTab, waitUntil, pressStart, endSession } = student;
    // Leaves the app in the short break. The caller then either ends the session or lets the break
    // run out for another round.
    async function focusFromPlan() {
      await openTab("التخطيط");
      await press("ركّز عليها الآن");
      await see("25:00");
      await pressStart();
      await endPhase(page, "focus");
      await see("راحة قصيرة");
    }
    // `days` is the total so far, not the days added: 1 on Sunday, then 2 on Monday.
    async function keepHabit(days: number) {
      await openTab("العادات");
      await tap(page.getByRole("checkbox", { checked: false }));
      await seeButton(`رصيدك ${days} من 30`);
    }
    // `due` is the Arabic wording for the number of cards, singular or dual, and has to agree with
    // `count`.
    async function review(due: string, count: number, grade: RegExp) {
      await openTab("البطاقات");
      await press(`مصطلحات. درست 2 من 2. ${due} لليوم`, /^راجع/);
      await study(count, grade);
      await see("أنهيت هذه الدفعة");
    }
    await page.emulateMedia({ reducedMotion: "reduce" });

    await step("Sunday: the first meeting", async () => {
      const { enter, tick, passStory } = onboardingSteps(page);
      await page.goto("/");
      await passStory();
      await enter("لنبدأ");
      await tick("أركّز بلا مشتتات");
      for (const name of ["التالي", READING, "التالي", "إقفال التطبيقات التي تشتتك"]) await press(name);
      await page.getByLabel("هكذا يبتعد عنك").waitFor();
      await press("التالي", "أعد نفسي بذلك", "ابدأ بلا تنبيه");
    });
    await step("the first flower", async () => {
      await endPhase(page, "focus");
      await page.getByLabel("أزهار مكتسبة: 1").waitFor();
      await press(/^أنجزتها/, /^متابعة$/);
    });
    await step("a plan for tomorrow", async () => {
      await openTab("التخطيط");
      await tap(day(page, 2));
      await add(page, PHYSICS);
      await day(page, 2, "بقيت نية واحدة").waitFor();
    });
    await step("a habit", async () => {
      await openTab("العادات");
      await press(READING, "ابدأ الرحلة");
      await keepHabit(1);
    });
    await step("a pasted deck", async () => {
      await openTab("البطاقات");
      await press("أنشئ بطاقاتك بنفسك", "الصق قائمة");
      await fill("قائمتك", "cell - خلية\ntissue - نسيج");
      await fill("اسم المجموعة", "مصطلحات");
      await press("احفظ بطاقتين", /^ادرس/);
      // A hard card comes back tomorrow, a known one in two to four days.
      await study(1, HARD);
      // The two grades pull the cards apart, so that Monday has one card due and Friday has both.
      await study(1, KNOWN);
      await see("أنهيت هذه الدفعة");
      await press("ليس الآن");
    });

    await step("Monday: the planned round", async () => {
      await page.clock.setSystemTime("2026-03-02T19:00:00+02:00");
      // Opens the app anew on the next day, so Sunday's plan has to come from what was stored.
      await page.goto("/");
      await focusFromPlan();
      await endSession();
    });
    await step("a parked thought", async () => {
      await openTab("الاستعداد");
      await press(/^تفريغ الذهن/);
      await page.getByLabel("ما يشغلك الآن").fill(THOUGHT);
      await press("احفظها لما بعد الجلسة");
      await seeButton("خزنة ما بعد الجلسة: فكرة واحدة");
      await press(mentalExercises.back);
      await keepHabit(2);
    });

    await step("the hard card", async () => {
      await review("بطاقة واحدة", 1, HARD);
      await press("فهمت", /^تم$/, /^رجوع$/);
    });

    await step("Wednesday: breathing", async () => {
      await waitUntil("2026-03-04T16:00:00+02:00");
      await openTab("الاستعداد");
      await press(/^تمارين التنفس/, breathing.screen.startExercise(breathing.exercises.reset.title));
      await press(breathing.session.start);
      // `isVisible` replies at once, so the loop moves on by six seconds until the end is shown
      // and need not know how long the exercise takes.
      while (!(await student.text(breathing.session.complete).isVisible()))
        await page.clock.fastForward(6000);
      await press("العودة إلى التمارين", /^رجوع$/);
    });

    await step("Friday: both cards", async () => {
      await waitUntil("2026-03-06T16:00:00+02:00");
      // Graded hard on Monday, the first card is due again on Tuesday. The other, known on Sunday,
      // is due by Thursday at the latest, so both are waiting on Friday.
      await review("بطاقتان", 2, KNOWN);
      await press(/^تم$/, /^رجوع$/);
    });
    await step("the thought is planned", async () => {
      await openTab("الاستعداد");
      // Moves the thought parked on Monday into the plan, where the next step finds it as the
      // intention to focus on.
      await press(/^تفريغ الذهن/, "خزنة ما بعد الجلسة: فكرة واحدة", "إلى خطتي");
      await see("انتقلت الفكرة إلى خطتك.");
      await press(/^تم$/, mentalExercises.back);
    });
    await step("two rounds on it", async () => {
      await focusFromPlan();
      // The break has to run out before the second round can begin. Both rounds belong to the same
      // intention, hence its two flowers of 25.
      await endPhase(page, "shortBreak");
      await press("ابدأ الجولة 2");
      await endPhase(page, "focus");
      await see("راحة قصيرة");
      await endSession();
      await see("هل تريد موعدًا ثابتًا للتركيز؟");
      await press("ليس الآن");
    });
    await step("the same minutes", () => student.readMinutes(WEEK));

    // Declared outside the steps because it is filled in one and used by the second person after
    // the first page is closed.
    let backup = "";
    await step("a backup under a password", async () => {
      const texts = preferences.backup;
      await press("فتح الإعدادات", "الخصوصية والبيانات", texts.exportTitle);
      await tap(shown("checkbox", texts.encryptLabel));
      for (const label of [texts.passwordLabel, texts.passwordConfirmationLabel]) {
        // `getByLabel` otherwise matches parts of a label too, and the labels of the password and
        // its confirmation may overlap.
        await page.getByLabel(label, { exact: true }).last().fill(PASSWORD);
      }
      backup = await saveBackup(page);
    });
    await page.close();

    // Still the same Friday, a few hours later. On another day the 50 minutes of `today` would no
    // longer hold.
    const other = await addPerson({ freshInstall: false, now: "2026-03-06T20:00:00+02:00" });
    const again = weekSteps(other.page);
    // Media settings belong to a single page, so the new one needs its own.
    await other.page.emulateMedia({ reducedMotion: "reduce" });
    await other.step("restored", async () => {
      const texts = preferences.backup;
      await other.page.goto("/");
      await again.press("فتح الإعدادات", "الخصوصية والبيانات");
      await pickBackup(other.page, backup);
      await other.page.getByLabel(texts.passwordLabel, { exact: true }).last().fill(PASSWORD);
      await again.press(texts.unlock, texts.importConfirm);
      await again.see(texts.importSuccessTitle);
      await again.press(common.done, /^رجوع$/, /^رجوع$/);
    });
    await other.step("the same minutes again", () => again.readMinutes(WEEK));
    // Checks what `readMinutes` is not given in `WEEK`: the habit's two days, the deck with both
    // cards studied, and the calm time.
    await other.step("and all the rest", async () => {
      await again.openTab("العادات");
      await again.seeButton("رصيدك 2 من 30");
      await again.openTab("البطاقات");
      await again.seeButton(/^مصطلحات\. درست 2 من 2/);
      await again.openTab("المؤقت");
      await again.press(/^إحصائياتك/);
      await again.hear(`${statisticsStrings.calm}: ${statisticsStrings.duration(30)}`);
    });
  },
  { now: "2026-03-01T18:05:00+02:00", freshInstall: true, withoutServers: true, isLong: true },
);
