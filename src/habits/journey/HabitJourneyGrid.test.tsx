/*
 * Checks how little of a very long grid is drawn again while the page scrolls. Layout events are
 * sent by hand, since the test renderer measures nothing, and a Profiler around the grid counts
 * the renders.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { Profiler } from "react";
import { StyleSheet } from "react-native";
import { renderScreen } from "@tests/renderScreen";
import { HabitGridRegion } from "./HabitGridRegion";
import { HabitJourneyGrid } from "./HabitJourneyGrid";
import { HabitScrollView } from "./HabitScrollView";

test("a scroll draws only the grid, and only when it brings in other rows", () => {
  const drawn = jest.fn();
  renderScreen(
    <HabitScrollView testID="page" trackViewport>
      <Profiler id="page" onRender={drawn}>
        <HabitGridRegion testID="outer">
          <HabitGridRegion testID="inner">
            <HabitJourneyGrid target={39_990} progress={0} />
          </HabitGridRegion>
        </HabitGridRegion>
      </Profiler>
    </HabitScrollView>,
  );
  const layOut = (view: ReturnType<typeof screen.getByTestId>, y: number, height = 0) =>
    fireEvent(view, "layout", { nativeEvent: { layout: { width: 304, height, y } } });
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.getByTestId("page"), { nativeEvent: { contentOffset: { y } } });
  const grid = screen.getByRole("progressbar");
  layOut(screen.getByTestId("page"), 0, 600);
  layOut(screen.getByTestId("outer"), 300);
  layOut(screen.getByTestId("inner"), 150);
  layOut(grid, 50);

  // The grid starts at 300 + 150 + 50 = 500, so the window begins 20,005 into it, at row 1000, and
  // three less is 997. It ends at 20,605, which gives 1031 + 3 = 1034, hence 37 rows.
  scrollTo(20_505);
  // The first child only reserves the height; the second holds the rows.
  const rows = grid.children[1] as typeof grid;
  // Rows are 20 apart, and three more stand ready on either side.
  expect(StyleSheet.flatten(rows.props.style).top).toBe(997 * 20);
  expect(rows.props.children).toHaveLength(37);
  drawn.mockClear();
  scrollTo(20_515);
  expect(drawn).not.toHaveBeenCalled();
  // Both ends move by one row here, to 998 and 1035, yet that costs a single render.
  scrollTo(20_525);
  expect(drawn).toHaveBeenCalledTimes(1);
});
