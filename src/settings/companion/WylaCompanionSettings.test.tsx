import { act, fireEvent, screen } from "@testing-library/react-native";
import { saveWylaFailure } from "@/chat/failures/lastFailure";
import type { WylaFailure } from "@/chat/failures/wylaFailure";
import { SWITCHED_OFF } from "@/companion/store/smartWyla";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { createSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { clipboard } from "@/platform/clipboard.fake";
import { renderScreen } from "@tests/renderScreen";
import { CompanionSection } from "./CompanionSection";
import { WylaCompanionSettings } from "./WylaCompanionSettings";

jest.mock("@/prayer/PrayerRemindersProvider", () => {
  const reminders = { ...jest.requireActual("@/prayer/prayerStore").inertPrayerReminders, ready: true };
  return { usePrayerReminders: (choose = (all: unknown) => all) => choose(reminders) };
});

const texts = appStrings.preferences;
const { diagnostics } = appStrings.smartWyla;

async function open(page = <WylaCompanionSettings />) {
  renderScreen(page);
  await act(flushGrowth);
}

test("a tone's sample is written where he can't be heard, and a second press hides it", async () => {
  await open();
  const sample = wylaFocusStrings.toneCues.spiritual.focus_tap_early_01;
  for (const isShown of [true, false]) {
    fireEvent.press(screen.getByLabelText(texts.wylaFocusTonePreview("إيماني")));
    expect(screen.queryByText(sample) !== null).toBe(isShown);
  }
});

test("a small pot is hidden, and comes back at its normal size", async () => {
  updateGrowth((garden) => ({ ...garden, display: "small" }));
  await open();
  for (const display of ["hidden", "normal"]) {
    fireEvent.press(screen.getByText(texts.wylaShowInFocusLabel));
    await act(flushGrowth);
    expect(getGrowthSnapshot().state.display).toBe(display);
  }
});

test("during a talk the usage is closed, and the newest failure can be read and copied", async () => {
  const talking = createSignal({ ...SWITCHED_OFF, enabled: true, active: true });
  const failure: WylaFailure = {
    issue: "balance",
    stage: "send",
    code: "balance",
    status: 402,
    kind: "http",
    at: new Date(2026, 2, 2, 0, 5).getTime(),
  };
  await saveWylaFailure(failure);
  await open(
    <SmartWylaContext value={talking}>
      <WylaCompanionSettings />
    </SmartWylaContext>,
  );
  expect(screen.getByRole("button", { name: new RegExp(appStrings.wylaUsageBudget.title) })).toBeDisabled();
  expect(await screen.findByText(/الرصيد لا يكفي · عند الإرسال.*02\/03,\s00:05/)).toBeOnTheScreen();
  clipboard.refuses = true;
  fireEvent.press(screen.getByText(diagnostics.copy));
  expect(await screen.findByText(diagnostics.copyFailed)).toBeOnTheScreen();

  const newer: WylaFailure = { ...failure, issue: "busy", at: failure.at + 1 };
  await act(() => saveWylaFailure(newer));
  clipboard.refuses = false;
  fireEvent.press(screen.getByText(diagnostics.copy));
  await screen.findByText(diagnostics.copied);
  expect(clipboard.text).toBe(JSON.stringify(newer, null, 2));
});

test("the place of the prayer group counts what lies above the page", async () => {
  const onTargetLayout = jest.fn();
  await open(<CompanionSection onTargetLayout={onTargetLayout} target="prayer" />);
  const layOut = (view: Parameters<typeof fireEvent>[0], y: number) =>
    fireEvent(view, "layout", { nativeEvent: { layout: { y } } });
  const blockOf = (text: string) => screen.getByText(text).parent!.parent!.parent!;
  layOut(blockOf(texts.wylaFocusToneTitle), 10);
  layOut(blockOf(appStrings.prayerReminders.title), 240);
  layOut(screen.UNSAFE_getByType(WylaCompanionSettings), 30);
  expect(onTargetLayout.mock.calls).toEqual([[270]]);
});
