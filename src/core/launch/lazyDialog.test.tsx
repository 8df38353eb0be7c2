import { act, fireEvent, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { restartApp } from "@/platform/restartApp";
import { renderScreen } from "@tests/renderScreen";
import { lazyDialog } from "./lazyDialog";

const { loadFailed, retry } = appStrings.common;

function Question({ visible }: { visible: boolean; onDismiss?: () => void }) {
  return <Text>{visible ? "مفتوح" : "يُغلق"}</Text>;
}

function setUp(failures = 0) {
  const importModule = jest.fn(async () => {
    if (importModule.mock.calls.length <= failures) throw new Error("offline");
    return { Question };
  }) as jest.Mock<Promise<{ Question: typeof Question }>>;
  return { importModule, Lazy: lazyDialog(importModule, "Question") };
}

test("loads at the first opening only, and stays to play its way out", async () => {
  const { importModule, Lazy } = setUp();
  renderScreen(<Lazy visible={false} />);
  await act(async () => undefined);
  expect(importModule).not.toHaveBeenCalled();

  screen.rerender(<Lazy visible />);
  await screen.findByText("مفتوح");
  screen.rerender(<Lazy visible={false} />);
  screen.getByText("يُغلق");
  screen.rerender(<Lazy visible />);
  screen.getByText("مفتوح");
  expect(importModule).toHaveBeenCalledTimes(1);
});

test("another try after a failure opens the dialog without dismissing it", async () => {
  const { Lazy } = setUp(1);
  const onDismiss = jest.fn();
  renderScreen(<Lazy onDismiss={onDismiss} visible />);
  fireEvent.press(await screen.findByText(retry));
  await screen.findByText("مفتوح");
  expect(onDismiss).not.toHaveBeenCalled();
});

test("a failure that is left alone dismisses the dialog, and the next opening tries anew", async () => {
  jest.useFakeTimers();
  const { Lazy } = setUp(1);
  const onDismiss = jest.fn();
  renderScreen(<Lazy onDismiss={onDismiss} visible />);
  await screen.findByText(loadFailed);
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  expect(onDismiss).toHaveBeenCalledTimes(1);

  screen.rerender(<Lazy visible={false} />);
  screen.rerender(<Lazy visible />);
  await screen.findByText("مفتوح");
});

test("a retry begins the page anew where the file is gone, but not over what the user writes", async () => {
  jest.useFakeTimers();
  const request = jest.spyOn(globalThis, "fetch").mockResolvedValue({ ok: true } as Response);
  const { importModule } = setUp(9);
  const Lazy = lazyDialog(importModule, "Question", {
    keepsPage: ({ onDismiss }) => onDismiss !== undefined,
  });
  renderScreen(<Lazy visible onDismiss={() => undefined} />);
  async function press() {
    fireEvent.press(await screen.findByText(retry));
    await act(() => jest.advanceTimersByTimeAsync(2000));
  }
  await press();
  expect(restartApp).not.toHaveBeenCalled();
  screen.rerender(<Lazy visible />);
  await press();
  expect(restartApp).toHaveBeenCalledTimes(1);
  request.mockRestore();
});
