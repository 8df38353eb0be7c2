import { fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { LayerGuard } from "./LayerGuard";
import { PlanningDateField } from "./PlanningDateField";

const press = (name: string) => fireEvent.press(screen.getByRole("button", { name }));

test("nothing before the earliest day can be chosen, and a day of the next month brings its month", async () => {
  const onChange = jest.fn();
  await renderScreen(
    <>
      <PlanningDateField value={null} initialMonth="2026-03-20" minDay="2026-03-10" onChange={onChange} />
      <LayerGuard />
    </>,
  );
  expect(screen.getByRole("button", { name: "الشهر السابق" })).toBeDisabled();
  press("الاثنين 9 مارس 2026");
  press("الثلاثاء 10 مارس 2026");
  expect(screen.queryByTestId("double-tap-guard")).toBeNull();
  press("الخميس 2 أبريل 2026");
  // A second tap would choose the day that now stands there.
  expect(screen.getByTestId("double-tap-guard")).toBeTruthy();
  expect(onChange.mock.calls).toEqual([["2026-03-10"], ["2026-04-02"]]);
  expect(screen.getByRole("header", { name: "أبريل 2026" })).toBeTruthy();
});

test("the compact form leaves out weeks of other months, and a day that is required stays", async () => {
  const onChange = jest.fn();
  await renderScreen(
    <PlanningDateField compact value="2015-02-10" allowUnscheduled={false} onChange={onChange} />,
  );
  expect(screen.getAllByRole("button", { name: /2015/ })).toHaveLength(28);
  fireEvent.press(screen.getByRole("radio", { name: "بدون يوم" }));
  expect(onChange).not.toHaveBeenCalled();
});
