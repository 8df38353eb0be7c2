import { MINUTE, openHome } from "./testHome";

test.each([
  [10, { asked: false, status: "idle" }],
  [12, { asked: true, status: "paused" }],
])("ended after %d seconds", async (seconds, { asked, status }) => {
  const home = await openHome();
  await home.start("رياضيات");
  await home.phone.pass(seconds * 1000);
  home.control.requestEnd();
  expect(home.control.state.get().isStopAsked).toBe(asked);
  expect(home.phone.state.status).toBe(status);
});

test("a skip that is undone brings the small view back, too", async () => {
  const home = await openHome();
  home.app.focusDisplay.isFocusSessionMinimized = true;
  await home.start("رياضيات");
  await home.phone.pass(5 * MINUTE);
  home.control.skip();
  expect(home.control.state.get().skip?.destination).toBe("break");
  home.control.undoSkip();
  expect(home.phone.state).toMatchObject({ phase: "focus", status: "running" });
  expect(home.app.focusDisplay.minimizeFocusSession).toHaveBeenCalled();
});

test("a double tap skips one phase, and a later tap the next", async () => {
  const home = await openHome();
  await home.start("رياضيات");
  await home.phone.pass(5 * MINUTE);
  home.control.skip();
  await home.phone.pass(150);
  home.control.skip();
  expect(home.phone.state.phase).toBe("shortBreak");
  await home.phone.pass(1000);
  home.control.skip();
  expect(home.phone.state).toMatchObject({ phase: "focus", currentRound: 2 });
});

test("nothing offers to undo what can't be undone any more", async () => {
  const home = await openHome();
  await home.start("رياضيات");
  home.control.extend(5);
  home.control.requestEnd();
  expect(home.control.state.get().extension).toBeNull();

  await home.start("رياضيات");
  await home.phone.pass(5 * MINUTE);
  home.control.skip();
  home.starting.press();
  expect(home.control.state.get().skip).toBeNull();
});
