/*
 * Plays the scene on a stopped clock and checks what is shown, what is announced and what its
 * owner is told. The three cases cover the way from the file, the start with a given card, and
 * removal in the middle of a flight.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { AccessibilityInfo } from "react-native";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import type { CardDemoPreset } from "./cardDemoModel";
import { SceneCardsDemo } from "./SceneCardsDemo";

const PRESET = { question: "سؤال", answer: "جواب", label: "من درسك" };

/**
 * The setting is mocked and the clock stopped before the render, so both already hold when the
 * scene mounts. The setting arrives through a promise, and the advance by 0 lets it settle before
 * the first press.
 */
async function openScene(preset?: CardDemoPreset, reduced = false) {
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(reduced);
  const clock = stopClock("2026-03-02T09:00");
  // Callbacks are kept in the order they come; a grade is recorded under its own name.
  const told: string[] = [];
  const tell = (what: string) => void told.push(what);
  renderScreen(
    <SceneCardsDemo
      onFlip={() => tell("flip")}
      onGrade={tell}
      onUpload={() => tell("upload")}
      preset={preset}
    />,
  );
  await clock.advance(0);
  return { clock, told };
}

const press = (text: string) => fireEvent.press(screen.getByText(text));

test.each([false, true])(
  "the file is read in its own time and announced; reduced motion: %s",
  async (reduced) => {
    // A method that is already spied on gives back the same mock, so the calls of the previous
    // case are cleared.
    const announce = jest.spyOn(AccessibilityInfo, "announceForAccessibility").mockClear();
    const { clock, told } = await openScene(undefined, reduced);
    press("ملخص الدرس");
    // The second press must not start a second upload.
    press("ملخص الدرس");
    await clock.advance(500);
    expect(screen.getByText("يقرأ الدرس…")).toBeTruthy();
    await clock.advance(800);
    expect(screen.getByText("يكتب البطاقات…")).toBeTruthy();
    await clock.advance(800);
    expect(screen.getByText("بطاقاتك جاهزة")).toBeTruthy();
    await clock.advance(1200);
    expect(screen.getByText("المس البطاقة لترى جوابها")).toBeTruthy();
    expect(told).toEqual(["upload"]);
    // The list is exact: the arrival of the card adds no announcement.
    expect(announce.mock.calls.flat()).toEqual(["وايلا يقرأ الملف.", "بطاقاتك جاهزة. سؤال وجواب من كل فكرة"]);
  },
);

test("a given card is there at once; it turns both ways, and is told of once and graded once", async () => {
  const { clock, told } = await openScene(PRESET);
  for (const side of ["سؤال", "جواب", "سؤال"]) {
    press(side);
    await clock.advance(100);
    // Pressed 100 ms into the turn. Were it taken, the next expected side would not be there.
    press(side);
    await clock.advance(400);
  }
  press("بصعوبة");
  // The first grade has been chosen, so neither another grade nor a tap on the card may count.
  press("عرفته");
  press("جواب");
  await clock.advance(1000);
  expect(screen.getByText("جواب")).toBeTruthy();
  expect(told).toEqual(["flip", "hard"]);
});

test("a scene that is removed while the card flies tells no grade", async () => {
  const { clock, told } = await openScene(PRESET);
  press("سؤال");
  await clock.advance(500);
  press("عرفته");
  // Still in flight: the grade is told after it, so unmounting here must cancel that.
  await clock.advance(300);
  screen.unmount();
  await clock.advance(1000);
  expect(told).toEqual(["flip"]);
});
