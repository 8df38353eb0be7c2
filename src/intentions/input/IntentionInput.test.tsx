/*
 * Drives IntentionInput through speech, typing, focus and blur, and checks what text reaches
 * onCommit and what is on screen afterwards. Field stands in for the owner of the text: it keeps
 * the value in state and hands it back, so each change goes through a render. The fakes for speech
 * recognition and app state are shared by the tests and moved by hand, under fake timers. A press
 * on the microphone is followed by settle before recognition events are emitted, and each event
 * has its own act so that the next one meets the rendered result.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { type ComponentProps, useState } from "react";
import { PaperProvider, Portal } from "react-native-paper";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { lightPaperTheme } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { speechRecognition } from "@/platform/speechRecognition.fake";
import { IntentionInput } from "./IntentionInput";

/**
 * Given as initial metrics, so that SafeAreaProvider renders its children at once; without them it
 * waits for a native measurement.
 */
const screenOfPhone = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

interface FieldProps extends Pick<Partial<ComponentProps<typeof IntentionInput>>, "mode" | "restMessage"> {
  onCommit: (text: string) => void;
}

/**
 * onCommit receives the text of the latest render, so a test sees in its mock exactly what an
 * owner would hold at the moment of committing.
 */
function Field({ mode = "draft", restMessage, onCommit }: FieldProps) {
  const [text, setText] = useState("");
  return (
    <SafeAreaProvider initialMetrics={screenOfPhone}>
      <PaperProvider theme={lightPaperTheme}>
        <Portal.Host>
          <IntentionInput
            mode={mode}
            restMessage={restMessage}
            value={text}
            onChangeText={setText}
            onCommit={() => onCommit(text)}
          />
        </Portal.Host>
      </PaperProvider>
    </SafeAreaProvider>
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  speechRecognition.reset();
});
/**
 * The asynchronous advance also lets pending promises run between timers, and act applies the
 * state changes that follow from them.
 */
const settle = () => act(() => jest.advanceTimersByTimeAsync(300));

test("an intention can be spoken without the keyboard", async () => {
  const onCommit = jest.fn();
  render(<Field onCommit={onCommit} />);
  fireEvent.press(screen.getByLabelText("أملِ بصوتك"));
  await settle();
  act(() => speechRecognition.emit({ kind: "start" }));
  act(() => speechRecognition.emit({ kind: "result", transcript: "قراءة", isFinal: true, confidence: 1 }));
  fireEvent.press(screen.getByLabelText("إنهاء الإملاء"));
  // The field was never focused, so the end of dictation itself has to commit; no blur will come
  // to do it.
  act(() => speechRecognition.emit({ kind: "end" }));
  await settle();
  expect(onCommit).toHaveBeenCalledWith("قراءة");
  expect(screen.getByLabelText("تعديل النية: قراءة")).toBeTruthy();
});

test("every press on a microphone that cannot listen says so", async () => {
  speechRecognition.present = false;
  render(<Field onCommit={jest.fn()} />);
  // The second round proves that the notice comes back after it has gone, not merely that it was
  // shown once.
  for (let press = 0; press < 2; press += 1) {
    fireEvent.press(screen.getByLabelText("أملِ بصوتك"));
    await settle();
    expect(screen.getByText(appStrings.intentions.voice.errors.unavailable)).toBeTruthy();
    await act(() => jest.advanceTimersByTimeAsync(10_000));
    expect(screen.queryByText(appStrings.intentions.voice.errors.unavailable)).toBeNull();
  }
});

test("what is spoken follows what was written, and leaving the app is told", async () => {
  const onCommit = jest.fn();
  render(<Field onCommit={onCommit} />);
  const field = screen.getByLabelText("نية التركيز");
  fireEvent(field, "focus");
  fireEvent.changeText(field, "مراجعة");
  fireEvent.press(screen.getByLabelText("أملِ بصوتك"));
  await settle();
  act(() => speechRecognition.emit({ kind: "start" }));
  act(() =>
    speechRecognition.emit({ kind: "result", transcript: "الفصل", isFinal: false, confidence: null }),
  );
  // The final result replaces the interim "الفصل" instead of being added to it. It is joined to
  // the written word by a space, and the digit ٣ arrives as 3.
  act(() => speechRecognition.emit({ kind: "result", transcript: "الفصل ٣", isFinal: true, confidence: 1 }));
  expect(field.props.value).toBe("مراجعة الفصل 3");

  act(() => moveApp("background"));
  act(() => speechRecognition.emit({ kind: "end" }));
  await settle();
  expect(screen.getByText("انقطع الإملاء قبل أن يكتمل. حاول مجددًا.")).toBeTruthy();
  // While the field is being edited, the end of dictation commits nothing; the blur does, with
  // written and spoken words together.
  fireEvent(field, "blur");
  expect(onCommit).toHaveBeenCalledWith("مراجعة الفصل 3");
  expect(screen.getByLabelText("تعديل النية: مراجعة الفصل 3")).toBeTruthy();
  act(() => moveApp("active"));
});

test("in a break without an intention, the next round's can be written", () => {
  const onCommit = jest.fn();
  render(<Field mode="rest" restMessage="ارتح قليلًا." onCommit={onCommit} />);
  // In a break an empty intention shows the rest message in place of the editor, so the press is
  // what brings the text field up.
  fireEvent.press(screen.getByText("ارتح قليلًا."));
  const field = screen.getByLabelText("نية التركيز");
  fireEvent(field, "focus");
  fireEvent.changeText(field, "قراءة");
  fireEvent(field, "blur");
  expect(onCommit).toHaveBeenCalledWith("قراءة");
});

test("the signs of a Latin name are held on their side while typed, and the intention has no trace of that", () => {
  const onCommit = jest.fn();
  render(<Field onCommit={onCommit} />);
  const field = () => screen.getByLabelText(appStrings.intentions.input.label);
  fireEvent(field(), "focus");
  // Typed key by key onto the shown value, unseen mark included, because marks are placed only
  // when the new text begins with the one shown before.
  for (const key of "شرح C+++") fireEvent.changeText(field(), field().props.value + key);
  // The last character shown is the mark, so this deletion takes away only that. It must count as
  // deleting the sign before it: "C+++" becomes "C++", with a new mark behind it.
  fireEvent.changeText(field(), field().props.value.slice(0, -1));
  expect(field().props.value).toBe("شرح C++\u200E");
  fireEvent(field(), "blur");
  expect(onCommit).toHaveBeenCalledWith("شرح C++");
});
