import { act, fireEvent, screen } from "@testing-library/react-native";
import { SWITCHED_OFF } from "@/companion/store/smartWyla";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { createSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { renderScreen } from "@tests/renderScreen";
import { CompanionSection } from "./CompanionSection";
import { WylaCompanionSettings } from "./WylaCompanionSettings";

jest.mock("@/companion/entry", () => ({ __esModule: true, ...jest.requireActual("@/companion/entry") }));
jest.mock("@/prayer/PrayerRemindersProvider", () => {
  const reminders = { ...jest.requireActual("@/prayer/prayerStore").inertPrayerReminders, ready: true };
  return { usePrayerReminders: (choose = (all: unknown) => all) => choose(reminders) };
});

const texts = appStrings.preferences;
const { diagnostics } = appStrings.smartWyla;

const companion = jest.requireMock<Record<string, () => object>>("@/companion/entry");

/** Lets one of his hooks answer otherwise than it does without him. */
function answer(hook: string, change: object) {
  const usual = companion[hook]!();
  jest.spyOn(companion, hook).mockReturnValue({ ...usual, ...change });
}
async function open(page = <WylaCompanionSettings />) {
  renderScreen(page);
  await act(flushGrowth);
}

afterEach(() => jest.restoreAllMocks());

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

test("during a talk the usage is closed, and a failure that cannot be copied says so", async () => {
  const talking = createSignal({ ...SWITCHED_OFF, enabled: true, active: true });
  answer("useWylaFailure", { description: "الرصيد لا يكفي" });
  await open(
    <SmartWylaContext value={talking}>
      <WylaCompanionSettings />
    </SmartWylaContext>,
  );
  expect(screen.getByRole("button", { name: new RegExp(appStrings.wylaUsageBudget.title) })).toBeDisabled();
  fireEvent.press(screen.getByText(diagnostics.copy));
  expect(await screen.findByText(diagnostics.copyFailed)).toBeOnTheScreen();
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
