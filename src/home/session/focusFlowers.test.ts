/*
 * Lets rounds run, be skipped, paused and extended on a home under test, and checks which flowers
 * grow from them and with which marks. The last test asks whether a closed summary is still known
 * after a restart.
 */
import { UNCLASSIFIED_CATEGORY } from "@/intentions/records/categories";
import { MINUTE, openHome } from "./testHome";

test("a skipped round grows nothing, a paused one no dew, and a flower takes its intention's tag", async () => {
  const home = await openHome({ autoStartFocusRounds: true });
  const { phone, control } = home;
  await home.start("رياضيات");
  // One minute into round 2, after 25 of focus and 5 of break. The skip leaves no flower with
  // number 2.
  await phone.pass(31 * MINUTE);
  control.skip();
  control.dismissSkip();
  await phone.pass(6 * MINUTE);
  phone.timer.toggleTimer();
  phone.timer.toggleTimer();
  await phone.pass(26 * MINUTE);
  // Set in the break after round 3, so only flower 4 has a tag; the blanks around the name are
  // trimmed.
  home.overrides.getCategory = async () => ({
    ...UNCLASSIFIED_CATEGORY,
    id: "study",
    name: " دراسة ",
    color: "#112233",
  });
  await phone.pass(30 * MINUTE);

  const flowers = home.flowers().map(({ id, look, tagName }) => [id.split(":")[1], look.dew, tagName]);
  expect(flowers).toEqual([
    ["1", false, undefined],
    ["3", false, undefined],
    ["4", true, "دراسة"],
  ]);
  expect(home.flowers()[2]).toMatchObject({ intentionText: "رياضيات", tagColor: "#112233" });
});

test("a pause in a round that was taken up again costs the extra flower its dew", async () => {
  const home = await openHome();
  const { phone } = home;
  await home.start("رياضيات");
  await phone.pass(25 * MINUTE + 1000);
  phone.timer.extendCompletedFocusWithUndo(15);
  await phone.pass(MINUTE);
  phone.timer.toggleTimer();
  phone.timer.toggleTimer();
  await phone.pass(15 * MINUTE);
  // The extension grows a flower of its own, 15 × 60 = 900 seconds, and the pause leaves the first
  // one calm.
  expect(home.flowers().map(({ durationSeconds, calm }) => [durationSeconds, calm])).toEqual([
    [1500, true],
    [900, false],
  ]);
});

test("a summary that was closed is known as closed after a restart", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
  await home.start("رياضيات");
  await home.phone.pass(26 * MINUTE);
  const { cycleSeed } = home.phone.view;
  await home.summaries.decide({ dismiss: true });
  await home.reopenAfter(1000);
  // closedSeed lives in memory only, so after a restart the answer rests on the garden's
  // summaryDismissed mark.
  expect([cycleSeed, 5].map(home.summaries.wasClosed)).toEqual([true, false]);
});
