import { act, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { renderScreen } from "@tests/renderScreen";
import { lazyPart } from "./lazyPart";

test("only what the app needs is asked for again until it is there", async () => {
  jest.useFakeTimers();
  const fetchCode = jest
    .fn()
    .mockRejectedValueOnce(new Error("offline"))
    .mockRejectedValueOnce(new Error("offline"));
  const importModule = async () => {
    await fetchCode();
    return { Part: () => <Text>هنا</Text> };
  };
  const Needed = lazyPart(importModule, "Part", { isNeeded: true });
  renderScreen(<Needed />);
  const pass = () => act(() => jest.advanceTimersByTimeAsync(4000));
  await pass();
  await pass();
  await pass();
  screen.getByText("هنا");

  fetchCode.mockRejectedValueOnce(new Error("offline"));
  const Extra = lazyPart(importModule, "Part");
  screen.rerender(<Extra />);
  await pass();
  await pass();
  expect(fetchCode).toHaveBeenCalledTimes(4);
});
