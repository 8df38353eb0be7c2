/*
 * Checks that the two measurers report complete, current places and nothing else. Some fake views
 * answer at once through getBoundingClientRect; others store the callback, so a test decides when
 * an answer arrives and can deliver it late or twice.
 */
import type { View } from "react-native";
import type { FocusSceneRects, Rect } from "./focusLayout";
import { createFocusSceneMeasurer, createFocusToolbarMeasurer } from "./focusMeasurers";

type Answer = (x: number, y: number, width: number, height: number) => void;

/** A view of the older kind, which tells its place only later. */
function slowView() {
  const answers: Answer[] = [];
  const view = { measureInWindow: (answer: Answer) => answers.push(answer) } as unknown as View;
  // Answers the oldest open question first, which lets a test reply to a question that has since
  // been replaced.
  return { view, answer: ({ x, y, width, height }: Rect) => answers.shift()?.(x, y, width, height) };
}

const rect = (y: number): Rect => ({ x: 0, y, width: 100, height: 40 });

test("the scene is reported whole, and never from an older question", () => {
  const controls = slowView();
  const readout = slowView();
  const views = { controls: controls.view, readout: readout.view };
  const reports: FocusSceneRects[] = [];
  const measurer = createFocusSceneMeasurer();

  measurer.measure(views, (rects) => reports.push(rects));
  controls.answer(rect(1));
  measurer.measure(views, (rects) => reports.push(rects));
  // This answers the readout's first question. The second measure call has replaced it, so neither
  // early answer may count towards a report.
  readout.answer(rect(1));
  expect(reports).toEqual([]);

  controls.answer(rect(600));
  readout.answer(rect(200));
  expect(reports).toEqual([{ action: null, controls: rect(600), readout: rect(200) }]);
});

test("a view without a size keeps the whole report back", () => {
  const drawn = { getBoundingClientRect: () => rect(10) } as unknown as View;
  // A height of 0 means not laid out yet; the good rect of the controls must not be reported
  // alone.
  const empty = { getBoundingClientRect: () => ({ ...rect(10), height: 0 }) } as unknown as View;
  const report = jest.fn();
  createFocusSceneMeasurer().measure({ controls: drawn, readout: empty }, report);
  expect(report).not.toHaveBeenCalled();
});

test("a toolbar's place is told once, inside its ancestor, and not after it was called off", () => {
  const at = (x: number, y: number) =>
    ({ getBoundingClientRect: () => ({ ...rect(y), x }) }) as unknown as View;
  const answers: Answer[] = [];
  const slow = { measureLayout: (_: View, answer: Answer) => answers.push(answer) } as unknown as View;
  const report = jest.fn();
  const measurer = createFocusToolbarMeasurer();
  measurer.measure(at(30, 500), at(10, 100), report);
  // The ancestor's corner is subtracted: 30 - 10 gives x 20, and 500 - 100 gives y 400.
  expect(report.mock.calls).toEqual([[{ ...rect(400), x: 20 }]]);

  measurer.measure(slow, at(0, 0), report);
  measurer.invalidate();
  // The answer comes after invalidate, so the count stays at the one earlier report.
  answers[0]!(0, 5, 100, 40);
  expect(report).toHaveBeenCalledTimes(1);
  measurer.measure(slow, at(0, 0), report);
  answers[1]!(0, 5, 100, 40);
  // A second answer to the same question is dropped, because the first one closed it.
  answers[1]!(0, 6, 100, 40);
  expect(report.mock.calls.slice(1)).toEqual([[rect(5)]]);
});
