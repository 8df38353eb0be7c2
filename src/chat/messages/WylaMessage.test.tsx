/*
 * Renders answers under fake timers, so that a test decides how far the reveal has come before it
 * looks at the screen. The tests cover what waits for the last word, the white space of code, and
 * links.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Text } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { openedLinks } from "@/platform/links.fake";
import { renderScreen } from "@tests/renderScreen";
import { WylaMessage } from "./WylaMessage";

const texts = appStrings.smartWyla.chat;
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => jest.useFakeTimers());

test("a screen reader has the whole answer at once; the copy button and the footer wait for its last word", async () => {
  const [onRevealed, onCopy] = [jest.fn(), jest.fn()];
  // Sixty words of four letters with their spaces, trimmed, make 299 characters, enough for the
  // copy button to appear once the reveal ends.
  const text = "كلمة ".repeat(60).trim();
  const message = () => (
    <WylaMessage
      footer={<Text>الذيل</Text>}
      onCopy={onCopy}
      onRevealed={() => onRevealed()}
      reveal
      text={`## ${text}`}
    />
  );
  renderScreen(message());
  await pass(300);
  const answer = screen.getByLabelText(texts.his(text));
  fireEvent(answer, "accessibilityAction", { nativeEvent: { actionName: "copy" } });
  expect(onCopy).toHaveBeenCalledTimes(1);
  expect(screen.queryByText(texts.reply.copyAction)).toBeNull();
  expect(screen.queryByText("الذيل")).toBeNull();

  // The heading marks count as a word, so there are 61: two at once, then two every 30 ms, which
  // takes 30 steps or 900 ms. At 300 ms the answer was still growing; by now it is whole.
  await pass(900);
  // This render passes a new onRevealed function, yet the count below has to stay at one for the
  // same text.
  screen.rerender(message());
  expect(screen.getByText(texts.reply.copyAction)).toBeTruthy();
  expect(screen.getByText("الذيل")).toBeTruthy();
  expect(onRevealed).toHaveBeenCalledTimes(1);
});

test("code is drawn with the spaces that it was written with", async () => {
  renderScreen(<WylaMessage text={"خذ 5 دقائق: `1 if x`\n```\n\t2 if y\n```\n- `x++ < 3 if z`"} />);
  await pass(0);
  // The default normalizer trims and collapses white space, which would hide the very difference
  // under test.
  const exactly = { normalizer: (text: string) => text };
  expect(screen.getByText("\u200Fخذ 5\u00A0دقائق: \u20661 if x\u2069", exactly)).toBeTruthy();
  expect(screen.getByText("    2 if y", exactly)).toBeTruthy();
  expect(screen.getByText("x++ < 3 if z", exactly)).toBeTruthy();
});

test("a link in his answer opens outside the app, whole", async () => {
  renderScreen(<WylaMessage text="اقرأ https://example.com/lesson_1.pdf." />);
  await pass(0);
  fireEvent.press(screen.getByText("https://example.com/lesson_1.pdf"));
  expect(openedLinks).toEqual(["https://example.com/lesson_1.pdf"]);
});
