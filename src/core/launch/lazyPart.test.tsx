import { act, fireEvent, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { restartApp } from "@/platform/restartApp";
import { renderScreen } from "@tests/renderScreen";
import { lazyPart } from "./lazyPart";

const { loadFailed, retry } = appStrings.common;
const pass = () => act(() => jest.advanceTimersByTimeAsync(4000));

beforeEach(() => jest.useFakeTimers());

function setUp() {
  const fetchCode = jest.fn().mockRejectedValue(new Error("offline"));
  const importModule = async () => {
    await fetchCode();
    return { Part: () => <Text>هنا</Text> };
  };
  return { fetchCode, importModule };
}

test("a part is asked for again until it is there, but only what the app needs is missed aloud", async () => {
  const { fetchCode, importModule } = setUp();
  const Needed = lazyPart(importModule, "Part", { isNeeded: true });
  renderScreen(<Needed />);
  await act(async () => undefined);
  expect(screen.queryByText(loadFailed)).toBeNull();
  await pass();
  screen.getByText(loadFailed);
  fetchCode.mockResolvedValue(undefined);
  await pass();
  screen.getByText("هنا");
  expect(screen.queryByText(loadFailed)).toBeNull();

  fetchCode.mockClear().mockRejectedValue(new Error("offline"));
  const Extra = lazyPart(importModule, "Part");
  screen.rerender(<Extra />);
  for (let times = 0; times < 8; times += 1) await pass();
  expect(fetchCode).toHaveBeenCalledTimes(3);
  expect(screen.queryByText(loadFailed)).toBeNull();
});

test("a retry fetches the page anew where the file is gone, but never without a server", async () => {
  const request = jest.spyOn(globalThis, "fetch").mockRejectedValue(new Error("offline"));
  const Needed = lazyPart(setUp().importModule, "Part", { isNeeded: true });
  renderScreen(<Needed />);
  await pass();
  async function press() {
    fireEvent.press(screen.getByText(retry));
    await pass();
  }
  await press();
  expect(restartApp).not.toHaveBeenCalled();
  request.mockResolvedValue({ ok: true } as Response);
  await press();
  expect(restartApp).toHaveBeenCalledTimes(1);
  request.mockRestore();
});
