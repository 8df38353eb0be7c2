import { fireEvent, screen } from "@testing-library/react-native";
import { playedHaptics } from "@/platform/haptics.fake";
import { renderScreen } from "@tests/renderScreen";
import { SegmentedControl } from "./SegmentedControl";

test("only another segment is reported, with a haptic", () => {
  const onChange = jest.fn();
  const options = [
    { value: "day", label: "اليوم" },
    { value: "week", label: "الأسبوع" },
  ];
  renderScreen(<SegmentedControl options={options} value="day" onChange={onChange} />);
  fireEvent.press(screen.getByRole("tab", { name: "اليوم", selected: true }));
  expect(onChange).not.toHaveBeenCalled();
  fireEvent.press(screen.getByRole("tab", { name: "الأسبوع" }));
  expect(onChange).toHaveBeenCalledWith("week");
  expect(playedHaptics).toHaveLength(1);
});
