/*
 * Renders the wheel on its own and drives it by layout and accessibility events, checking where
 * the list is scrolled to and which values are reported. Neither test feeds a reported value back
 * into `pending`.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { ScrollView } from "react-native";
import { renderScreen } from "@tests/renderScreen";
import { ValueWheel } from "./ValueWheel";
import { getWheelLayout } from "./wheelLayout";
import { listWheelValues } from "./wheelValues";

test("the wheel opens on its value, also when its rows are measured after its frame", () => {
  const range = { min: 0, max: 99 };
  const layout = getWheelLayout(1, 800, 50);
  const scrollTo = jest.mocked(ScrollView.prototype.scrollTo);
  renderScreen(
    <ValueWheel
      {...range}
      accessibilityLabel="الدقائق"
      layout={layout}
      values={listWheelValues(range)}
      pending={30}
      onPending={() => undefined}
      format={(value) => ({ value: String(value) })}
    />,
  );
  const list = screen.UNSAFE_getByType(ScrollView);
  fireEvent(list, "layout", { nativeEvent: { layout: { width: 300, height: layout.wheelHeight } } });
  // At this size a row is 48 high and five show, so the padding is 96 at each end and the content
  // 100 * 48 + 192 = 4992 high. Value 30 belongs at 1440.
  fireEvent(list, "contentSizeChange", 300, 100 * layout.itemHeight + 2 * layout.contentPadding);
  expect(scrollTo.mock.lastCall?.[0]).toMatchObject({ y: 30 * layout.itemHeight });
});

test("a screen reader turns it row by row, and not past its ends", () => {
  const onPending = jest.fn();
  renderScreen(
    <ValueWheel
      min={0}
      max={10}
      accessibilityLabel="الدقائق"
      layout={getWheelLayout(1, 800, 50)}
      values={[0, 5, 10]}
      pending={5}
      onPending={onPending}
      format={(value) => ({ value: String(value) })}
    />,
  );
  for (const actionName of ["increment", "increment", "decrement"]) {
    fireEvent(screen.getByRole("slider"), "accessibilityAction", { nativeEvent: { actionName } });
  }
  // The second increment wants row 3, is held at row 2 and reports 10 again. The decrement then
  // gives 5, though the `pending` prop never moved from 5.
  expect(onPending.mock.calls.flat()).toEqual([10, 10, 5]);
});
