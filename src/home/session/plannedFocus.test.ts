/*
 * Follows a planned intention through the draft, the timer and the cycle summary, and checks that
 * its card in the plan and its path in the intentions stay in step. openWithPlan creates one card
 * for today and offers it to the draft, and startPrepared starts the timer with what stands there.
 * The tests then rename, move, retype or switch the intention and read both sides again.
 */
import { listPlanningOccurrences } from "@/planning/model/occurrences";
import { input } from "@/planning/model/testPlan";
import { createScreenStore } from "@/planning/screen/screenStore";
import { focusRequestFor } from "@/timer/session/focusStartRequest";
import { MINUTE, openHome } from "./testHome";

const TODAY = "2026-03-02";

async function openWithPlan() {
  // With one round to a cycle, the cycle's summary can be decided as soon as that round is over.
  const home = await openHome({ roundsBeforeLongBreak: 1 });
  const planning = home.plan.get();
  const created = await home.app.intentions.createCategory("فيزياء", "#376D63");
  const categoryId = created.status === "created" ? created.category.id : "";
  await planning.createIntention(input("مراجعة الفصل", TODAY, { categoryId }));
  // Reads the plan anew at each call, since the tests change it between calls.
  const cards = () => listPlanningOccurrences(planning.getLatestData(), TODAY, "2026-03-09");
  async function startPrepared() {
    // Uses the timer directly instead of home.start with a text, so that the draft's planned
    // intention is what begins.
    home.phone.timer.toggleTimer();
    await home.phone.pass(MINUTE);
  }
  // Nothing has been typed yet, so the draft takes the card at once instead of holding it as a
  // replacement to be confirmed.
  home.draft.offerPlanned(focusRequestFor(cards()[0]!));
  return { home, planning, categoryId, cards, startPrepared };
}

test("from the card to the timer and back there is one card, and it agrees with the path", async () => {
  const { home, planning, categoryId, cards, startPrepared } = await openWithPlan();
  // Card and path name the undone state differently: open on the card is undecided on the path.
  // The 1500 seconds must survive each change of status.
  async function expectBoth(card: string, path: string) {
    await home.phone.pass(50);
    const title = "مراجعة الفصل الأول";
    expect(cards()).toMatchObject([{ title, status: card }]);
    const activity = await home.app.intentions.getIntentionPathActivity(cards()[0]!.linkedPathId!);
    expect(activity).toMatchObject({ path: { title, status: path, categoryId }, totalFocusSeconds: 25 * 60 });
  }

  await startPrepared();
  home.draft.write("مراجعة الفصل الأول");
  home.records.commitIntention();
  await home.phone.pass(25 * MINUTE);
  await home.summaries.decide({ outcome: "completed", dismiss: true });
  await expectBoth("completed", "completed");
  await home.summaries.undoClosed();
  await expectBoth("open", "undecided");
  await createScreenStore(planning, home.app.intentions).toggleIntention(cards()[0]!);
  await expectBoth("completed", "completed");
});

test("an intention that was moved after it was prepared stays where it is, and the text counts as typed", async () => {
  const { planning, cards, startPrepared } = await openWithPlan();
  // The draft still holds the card as it was today. The start therefore makes a new linked card
  // for today and leaves the moved one without a path.
  await planning.moveOccurrence(cards()[0]!, "2026-03-05");
  await startPrepared();
  expect(cards()).toMatchObject([
    { occurrenceDate: TODAY, linkedPathId: expect.any(String) },
    { occurrenceDate: "2026-03-05", linkedPathId: null },
  ]);
});

test("typing a planned title again goes on with its path", async () => {
  const { home, cards, startPrepared } = await openWithPlan();
  await startPrepared();
  home.control.end();
  await home.start("مراجعة الفصل");
  await home.phone.pass(MINUTE);
  const pathId = cards()[0]!.linkedPathId;
  expect(cards()).toHaveLength(1);
  expect(await home.readSessions("intention_path_id AS pathId")).toEqual([{ pathId }, { pathId }]);
});

test("an intention that is taken up again during a cycle stays one, with all its time", async () => {
  const { home, planning, cards } = await openWithPlan();
  // It has no day, so it is not among the cards listed for the week.
  await planning.createIntention(input("حل المسائل", null));
  async function change(text: string) {
    home.draft.write(text);
    home.records.commitIntention();
    await home.phone.pass(5 * MINUTE);
  }
  await home.start("مراجعة الفصل");
  await home.phone.pass(10 * MINUTE);
  await change("حل المسائل");
  await change("مراجعة الفصل");
  home.control.end();
  await home.summaries.decide({ outcome: "completed", dismiss: true });
  await home.phone.pass(50);
  expect(cards()).toMatchObject([{ title: "مراجعة الفصل", status: "completed" }]);
  // The path gets the first 10 minutes and the last 5, together 900 seconds. The 5 minutes in
  // between belong to the other intention.
  const activity = await home.app.intentions.getIntentionPathActivity(cards()[0]!.linkedPathId!);
  expect(activity).toMatchObject({ path: { status: "completed" }, totalFocusSeconds: 15 * 60 });
});
