/*
 * Renders the whole celebration with mocked handlers and checks which of them a press reaches in
 * each state of the cycle. `celebration` builds the element from defaults that a test overrides,
 * and `celebrate` renders it. The last test also renders it again, in the part of an owner who
 * hands an answer back. The handlers are shared, so they are cleared before each test to keep the
 * call counts apart.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { renderScreen } from "@tests/renderScreen";
import type { FocusCycleCelebrationProps } from "./CelebrationContent";
import { FocusCycleCelebration } from "./FocusCycleCelebration";

const handlers = {
  onContinueBreak: jest.fn(),
  onDismiss: jest.fn(),
  onExtendFocus: jest.fn(),
  onSkipBreak: jest.fn(),
  onStartNewCycle: jest.fn(),
  onOutcome: jest.fn(),
  onKeepIntention: jest.fn(),
  onWriteTitle: jest.fn(),
  onSaveTitle: jest.fn(),
};

/**
 * The defaults make a cycle of 1500 seconds with its question open. `cycle` is spread last, so
 * what a test gives wins. Reduced motion shows the focus time without counting up, so a test can
 * look for it straight away.
 */
function celebration(cycle: Partial<FocusCycleCelebrationProps>) {
  return (
    <FocusCycleCelebration
      {...handlers}
      visible
      reduceMotionEnabled
      flowers={0}
      focusSeconds={1500}
      intention="أقرأ"
      canReview
      {...cycle}
    />
  );
}

const celebrate = (cycle: Partial<FocusCycleCelebrationProps>) => renderScreen(celebration(cycle));

/**
 * Gives null for a missing button, so that it can also prove that one is absent.
 */
const button = (name: string) => screen.queryByRole("button", { name });

beforeEach(() => jest.clearAllMocks());

test("takes the answer about the intention, and hands on each way to go on", () => {
  celebrate({ longBreakRemainingSeconds: 0.2 });
  fireEvent.press(screen.getByText("أنجزتها"));
  expect(handlers.onOutcome).toHaveBeenCalledWith("completed");
  fireEvent.press(button("إلى الراحة")!);
  expect(handlers.onContinueBreak).toHaveBeenCalledTimes(1);
  // The 0.2 seconds left are rounded up to a whole second, not down to 00:00.
  expect(screen.getByText("00:01")).toBeTruthy();
  // 1500 / 60 = 25 minutes.
  expect(screen.getByText("25 د")).toBeTruthy();
  expect(button("ابدأ جلسة جديدة")).toBeNull();
});

test("while an answer is under way, only the same one can be given again", () => {
  celebrate({ pendingOutcome: "progressed" });
  // Both of these choices are disabled by the pending one, so neither press may reach the handler.
  fireEvent.press(screen.getByText("أنجزتها"));
  fireEvent.press(screen.getByText("لم أتمكن"));
  expect(handlers.onOutcome).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText("تقدمت فيها"));
  expect(handlers.onOutcome).toHaveBeenCalledWith("progressed");
  expect(button("تابع التركيز")).toBeNull();
});

test("while something is saved, nothing can be pressed", () => {
  // An outcome of "unable" without a saved continuation brings in the button that keeps the
  // intention, so that it is pressed below as well.
  celebrate({ saving: true, outcome: "unable", hasLongBreak: false, canExtend: true, thoughtCount: 2 });
  for (const control of screen.getAllByRole("button")) fireEvent.press(control);
  for (const handler of Object.values(handlers)) expect(handler).not.toHaveBeenCalled();
});

test("a cycle without a long break leads to a new one, and a blank intention to its title", () => {
  // Two spaces are trimmed to nothing, so the title stands where the question would.
  celebrate({ hasLongBreak: false, intention: "  ", retrospectiveTitle: "ترتيب المكتب" });
  expect(screen.getByText("ترتيب المكتب")).toBeTruthy();
  expect(screen.queryByText("كيف انتهت نيتك؟")).toBeNull();
  expect(button("تخطَّ الراحة")).toBeNull();
  fireEvent.press(button("ابدأ جلسة جديدة")!);
  expect(handlers.onStartNewCycle).toHaveBeenCalledTimes(1);
});

test("a cycle without an intention can be named, and closing knows what was written by then", () => {
  celebrate({ intention: "" });
  fireEvent.press(button("تسمية الجلسة في السجل")!);
  const field = screen.getByLabelText("تسمية الجلسة في السجل");
  fireEvent.changeText(field, " ترتيب المكتب ");
  // The spaces round the typed text are gone before the owner hears of it.
  expect(handlers.onWriteTitle).toHaveBeenLastCalledWith("ترتيب المكتب");
  fireEvent(field, "submitEditing");
  expect(handlers.onSaveTitle).toHaveBeenCalledWith("ترتيب المكتب");
  // Unmounting runs the title's cleanup, which reports an empty draft even though the title was
  // saved before.
  screen.unmount();
  expect(handlers.onWriteTitle).toHaveBeenLastCalledWith("");
});

test("the parked thoughts open in its place, and the way back returns to it", () => {
  celebrate({ thoughtCount: 2, thoughtsContent: <Text>أفكاري</Text>, saveError: true });
  fireEvent.press(screen.getByText("في خزنتك فكرتان"));
  expect(screen.getByText("أفكاري")).toBeTruthy();
  // The failed save has to stay visible while the thoughts cover the question.
  expect(screen.getByRole("alert")).toBeTruthy();
  expect(screen.queryByText("كيف انتهت نيتك؟")).toBeNull();
  fireEvent.press(screen.getByText("العودة إلى حصيلتك"));
  expect(screen.getByText("كيف انتهت نيتك؟")).toBeTruthy();
});

test("the second half of a double tap on an answer reaches nothing that takes its place", async () => {
  jest.useFakeTimers();
  // Hidden elements are included, so that a guard kept from accessibility is found too.
  const isGuarded = () => screen.queryByTestId("double-tap-guard", { includeHiddenElements: true }) !== null;
  celebrate({});
  // The first step puts the notice in the question's place, the second puts the saved line in the
  // button's place. Each has to raise the guard anew.
  for (const step of [{}, { continuationSaved: true }]) {
    // Lets an earlier guard run out, so that the one found after the rerender can only come from
    // that change.
    await act(() => jest.advanceTimersByTimeAsync(1000));
    expect(isGuarded()).toBe(false);
    screen.rerender(celebration({ outcome: "progressed", ...step }));
    expect(isGuarded()).toBe(true);
  }
});
