/*
 * Drives the card as a user would, from the closed row through the form to the summary, with
 * planning mocked and storage, notifications and clock faked. The expectations look at what
 * planning was called with and at what the screen then says. Unmounting and rendering again stands
 * for coming back later: component state is lost, while the stored record and the unsaved text
 * remain. That text is module state which beforeEach doesn't reset, so each test ends with it
 * emptied by a successful save.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { TomorrowAnchorCard } from "./TomorrowAnchorCard";

// Jest lifts this call above the imports. It works because mockPlanning is read only when the hook
// runs during a render, by which time the constant is set.
jest.mock("@/planning/PlanningProvider", () => ({ usePlanning: () => mockPlanning }));

const createIntention = jest.fn(async (): Promise<unknown> => undefined);
const requestReminderPermission = jest.fn(async () => "granted" as const);
const mockPlanning = { hasToday: true, createIntention, requestReminderPermission };

async function write(title: string, time?: RegExp | string) {
  renderScreen(<TomorrowAnchorCard />);
  // Lets the stored record load first; the row ignores a press until it is ready.
  await act(async () => undefined);
  fireEvent.press(screen.getByText("نية الغد"));
  fireEvent.changeText(screen.getByLabelText("بمَ ستبدأ غدًا؟"), title);
  if (time) fireEvent.press(screen.getByText(time));
  await save();
}

/**
 * The async act waits for the promises that the press starts, so the answer is on screen
 * afterwards.
 */
const save = () => act(async () => fireEvent.press(screen.getByRole("button", { name: "ثبّت" })));

beforeEach(() => {
  // Clears the recorded calls but keeps the default implementations.
  jest.clearAllMocks();
  keyValueStore.reset();
  notifications.reset();
  // Late on the last day of March, so that tomorrow also crosses into a new month.
  stopClock("2026-03-31T22:00");
});

test("plans the intention for tomorrow with its reminder, and is found again", async () => {
  // The surplus spaces are there to be trimmed and collapsed. No time is picked and no starts are
  // stored, so the default of 540, nine o'clock, is expected.
  await write("  أقرأ   الفصل ");
  expect(createIntention).toHaveBeenCalledWith(
    expect.objectContaining({ title: "أقرأ الفصل", scheduledDate: "2026-04-01", reminderMinutes: 540 }),
    `anchor-2026-04-01-${Date.now()}`,
  );
  expect(screen.getByText(/^تنتظرك غدًا: «أقرأ الفصل»/)).toBeTruthy();
  screen.unmount();
  renderScreen(<TomorrowAnchorCard />);
  expect(await screen.findByText("«أقرأ الفصل»")).toBeTruthy();
});

/**
 * Opens the form at 23:57 on 31 March, writes in it, and moves on four minutes to 00:01 on 1
 * April.
 */
async function beginBeforeMidnight() {
  const clock = stopClock("2026-03-31T23:57");
  renderScreen(<TomorrowAnchorCard />);
  await clock.advance(0);
  fireEvent.press(screen.getByText("نية الغد"));
  fireEvent.changeText(screen.getByLabelText("بمَ ستبدأ غدًا؟"), "أقرأ");
  await clock.advance(4 * 60_000);
  return clock;
}

test("an intention that is begun before midnight is for the morning after it; the next one is for tomorrow", async () => {
  await beginBeforeMidnight();
  await save();
  expect(createIntention).toHaveBeenLastCalledWith(
    expect.objectContaining({ scheduledDate: "2026-04-01" }),
    expect.anything(),
  );
  expect(screen.getByText("تنتظرك اليوم: «أقرأ»")).toBeTruthy();
  // A new card starts from the current day, 1 April, and so writes for 2 April. The anchor saved
  // for 1 April doesn't match that day, and the form opens again.
  screen.unmount();
  await write("أكتب");
  expect(createIntention).toHaveBeenLastCalledWith(
    expect.objectContaining({ scheduledDate: "2026-04-02" }),
    expect.anything(),
  );
});

test("a form that was left open until the next evening writes for the morning that is to come", async () => {
  const clock = await beginBeforeMidnight();
  // From 00:01 to 20:01 on 1 April: the morning held for is over, so the card moves its day on and
  // the save aims at 2 April.
  await clock.advance(20 * 3_600_000);
  await save();
  expect(createIntention).toHaveBeenLastCalledWith(
    expect.objectContaining({ scheduledDate: "2026-04-02" }),
    expect.anything(),
  );
});

test("what was written waits in the form until it is saved", async () => {
  const openForm = async () => {
    renderScreen(<TomorrowAnchorCard />);
    await act(async () => undefined);
    fireEvent.press(screen.getByText("نية الغد"));
    return screen.getByLabelText("بمَ ستبدأ غدًا؟");
  };
  fireEvent.changeText(await openForm(), "أقرأ");
  screen.unmount();
  expect((await openForm()).props.value).toBe("أقرأ");
  await save();
  screen.unmount();
  // Without this the saved anchor would be found again, and the summary would open in place of the
  // form.
  keyValueStore.reset();
  expect((await openForm()).props.value).toBe("");
});

test("says that there is no reminder when notifications are refused, not when none was wished", async () => {
  const refusal = "لم يُفعّل إذن الإشعارات، فستجدها في الخطة دون تذكير.";
  // A permission request that fails counts as a refusal: the intention is still planned, with null
  // for its reminder.
  requestReminderPermission.mockRejectedValueOnce(new Error("no answer"));
  await write("أقرأ");
  expect(createIntention).toHaveBeenCalledWith(
    expect.objectContaining({ reminderMinutes: null }),
    expect.anything(),
  );
  expect(screen.getByText(refusal)).toBeTruthy();
  screen.unmount();

  keyValueStore.reset();
  // The first part has already asked for permission; the expectation below must count from here.
  requestReminderPermission.mockClear();
  await write("أقرأ", "دون تذكير");
  expect(requestReminderPermission).not.toHaveBeenCalled();
  expect(screen.queryByText(refusal)).toBeNull();
  screen.unmount();

  keyValueStore.reset();
  // The form now offers no times, so it saves null and there is no permission to ask for.
  Object.assign(notifications, { supported: false });
  await write("أقرأ");
  expect(requestReminderPermission).not.toHaveBeenCalled();
  expect(screen.getByText("تنتظرك في خطة الغد: «أقرأ»")).toBeTruthy();
});

test("keeps what was written when planning fails, and saves it at the next try", async () => {
  createIntention.mockRejectedValueOnce(new Error("full"));
  // Picks 780, the third of the default suggestions.
  await write("أقرأ", /1:00/);
  expect(screen.getByRole("alert")).toBeTruthy();
  // The record's own failure doesn't hide the intention that is planned by now.
  keyValueStore.failWrites = new Error("full");
  // Presses the button of the same form without writing again, which works only if the failure
  // left the title in place.
  await save();
  expect(screen.getByText(/^تنتظرك غدًا: «أقرأ»/)).toBeTruthy();
});
