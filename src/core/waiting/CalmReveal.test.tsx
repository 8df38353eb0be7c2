/*
 * Takes `CalmReveal` through a first wait, the reveal and a second loading.
 */
import { act, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { renderScreen } from "@tests/renderScreen";
import { CalmReveal } from "./CalmReveal";

const reveal = (ready: boolean) => (
  <CalmReveal ready={ready}>
    <Text>المحتوى</Text>
  </CalmReveal>
);

test("a wait shows nothing, then the mark, then a message, and content that has shown stays", async () => {
  jest.useFakeTimers();
  const { rerender } = renderScreen(reveal(false));
  // Finds the wait by its accessible name, which holds the message even before the words are
  // visible.
  const wait = () => screen.queryByLabelText(appStrings.common.preparing);
  // The text is mounted already, but the query passes over what is hidden from accessibility.
  expect(screen.queryByText("المحتوى")).toBeNull();
  act(() => jest.advanceTimersByTime(299));
  expect(wait()).toBeNull();
  act(() => jest.advanceTimersByTime(1));
  expect(wait()).toBeTruthy();

  rerender(reveal(true));
  await act(() => jest.advanceTimersByTimeAsync(300));
  expect(wait()).toBeNull();
  expect(screen.getByText("المحتوى")).toBeTruthy();
  rerender(reveal(false));
  // Far beyond the 300 ms that brought the mark, so a restarted wait would show.
  act(() => jest.advanceTimersByTime(3000));
  expect(wait()).toBeNull();
  expect(screen.getByText("المحتوى")).toBeTruthy();
});
