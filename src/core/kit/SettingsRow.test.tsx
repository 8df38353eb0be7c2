import { fireEvent, screen, within } from "@testing-library/react-native";
import { Button } from "react-native";
import { renderScreen } from "@tests/renderScreen";
import { SettingsGroup, SettingsRow } from "./SettingsRow";

// A spinner turns for as long as the real clock runs.
beforeEach(() => jest.useFakeTimers());

test("a group without rows isn't there, its label and footer included", () => {
  renderScreen(
    <SettingsGroup label="التنبيهات" footer="ملاحظة">
      {null}
      {false}
    </SettingsGroup>,
  );
  expect(screen.queryByText("التنبيهات")).toBeNull();
  expect(screen.queryByText("ملاحظة")).toBeNull();
});

test("a switch row is pressed as a whole, and leaves its state to its owner", () => {
  const onPress = jest.fn();
  renderScreen(
    <SettingsRow
      title="الصوت"
      value="مطر"
      description="نغمة قصيرة"
      accessory="switch"
      checked
      onPress={onPress}
    />,
  );
  const row = screen.getByRole("switch", { name: "الصوت. مطر", checked: true });
  fireEvent.press(row);
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(row).toBeChecked();
});

test("a screen reader reaches a row's own button", () => {
  renderScreen(<SettingsRow title="ملاحظة" trailing={<Button title="انسَ" onPress={() => {}} />} />);
  expect(screen.getByRole("button")).toBeTruthy();
  expect(within(screen.getByLabelText("ملاحظة")).queryByRole("button")).toBeNull();
});

test("a row that tells is read at once; one that works takes no press", () => {
  const onPress = jest.fn();
  renderScreen(
    <>
      <SettingsRow title="الحساب" value="مفعّل" description="منذ أمس" />
      <SettingsRow title="نسخ" loading onPress={onPress} />
    </>,
  );
  expect(screen.getByLabelText("الحساب. مفعّل. منذ أمس")).toBeTruthy();
  const busy = screen.getByRole("button", { name: "نسخ", busy: true, disabled: true });
  fireEvent.press(busy);
  expect(onPress).not.toHaveBeenCalled();
});
