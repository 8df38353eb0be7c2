/*
 * Checks how the cover falls back from picture to drawing, and how its label and tone are derived
 * from title and id.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { PackCover } from "./PackCover";
import { packCoverLabel, packCoverTone } from "./packCoverLook";

jest.mock("@/core/settings", () => ({ CONTENT_API_BASE: "https://content.example/api" }));

/**
 * The cover hides itself from accessibility, so queries without this option would not find its
 * contents.
 */
const hidden = { includeHiddenElements: true };

test("a picture that fails gives way to the drawn cover, and another one is tried again", () => {
  const view = (digit: string) => (
    <PackCover
      packId="cp-1"
      title="القدرات: الكمي"
      width={120}
      cover={{ id: digit.repeat(64), width: 3, height: 4 }}
    />
  );
  // At width 120 with no height given, the drawn cover would carry the label, so its absence shows
  // that the picture is in use.
  renderScreen(view("a"));
  expect(screen.queryByText("القدرات", hidden)).toBeNull();
  fireEvent(screen.getByTestId("pack-cover-picture", hidden), "error", { nativeEvent: {} });
  screen.getByText("القدرات", hidden);
  // The same mounted component gets another id, so the remembered failure no longer applies.
  screen.rerender(view("b"));
  screen.getByTestId("pack-cover-picture", hidden);
});

test.each([
  ["القدرات — الكمي: 1", "القدرات"],
  ["أحياء (ثالث)", "أحياء"],
  [" (جديد) أحياء ", "(جديد) أحياء"],
])("the label of %j is %j", (title, label) => expect(packCoverLabel(title)).toBe(label));

test("a pack always has the same tone, also with the longest id", () => {
  expect(["", "cp-1", "cp-2", "cp-999999999999999"].map(packCoverTone)).toEqual([0, 1, 2, 1]);
});
