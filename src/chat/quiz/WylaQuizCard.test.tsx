/*
 * Plays the card through the rendered screen: presses buttons by their names, then checks the
 * visible texts and the calls that reach the mocked callbacks. The cases are a whole round with a
 * retry, a save that fails and is repeated, and a quiz of one question.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { renderScreen } from "@tests/renderScreen";
import { WylaQuizCard } from "./WylaQuizCard";

const texts = appStrings.smartWyla.control.quiz;
/**
 * The reason opens with the phrase that bareReason removes, so a test can check that only the rest
 * is shown.
 */
const FIRST = {
  question: "عاصمة مصر؟",
  choices: ["القاهرة", "أسوان"],
  correct: 0,
  reason: "الجواب الصحيح: منذ قرون",
};
const SECOND = { question: "عاصمة الأردن؟", choices: ["إربد", "عمّان"], correct: 1, reason: "" };
const PLACE = { id: "p", title: "الجغرافيا" };
/**
 * A finished round: the choice 1 is wrong for the first question and right for the second, so
 * there is one mistake to review.
 */
const MISSED = { at: "a", rounds: [{ items: [0, 1], answers: [1, 1], index: 1 }] };

/**
 * The async act also lets promises settle that a press has started, such as a save.
 */
const press = (name: string) => act(async () => fireEvent.press(screen.getByRole("button", { name })));

beforeEach(() => jest.useFakeTimers());

test("a quiz is played, reported once, and its mistake retried; a progress of other questions is ignored", async () => {
  const onDone = jest.fn();
  // Two questions have only the positions 0 and 1, so item 7 does not fit and the card starts a
  // round of its own.
  const alien = { at: "a", rounds: [{ items: [7], answers: [0], index: 0 }] };
  renderScreen(<WylaQuizCard onDone={onDone} progress={alien} questions={[FIRST, SECOND]} />);
  await press("أسوان");
  expect(screen.getByLabelText(texts.picked("أسوان"))).toBeDisabled();
  expect(screen.getByText("منذ قرون")).toBeTruthy();
  await press(texts.next);
  await press("عمّان");
  expect(screen.getByText(texts.score(1, 2))).toBeTruthy();
  // There is a mistake, but without onSaveCards no save is offered.
  expect(screen.queryByText(texts.saveCards)).toBeNull();
  await press(texts.retryWrong);
  await press("القاهرة");
  expect(screen.getByText(texts.retryScore(1, 1))).toBeTruthy();
  // The retry has ended too by now and must not report: the one call holds the first round's 1 of
  // 2.
  expect(onDone.mock.calls).toEqual([[1, 2]]);
});

test("a failed save says so and can be repeated; only one that went through is remembered", async () => {
  const onProgress = jest.fn();
  // Zero added cards is still a success; only the rejection counts as a failure.
  const save = jest.fn().mockRejectedValueOnce(new Error("full")).mockResolvedValueOnce(0);
  const card = (progress: typeof MISSED) => (
    <WylaQuizCard
      onProgress={onProgress}
      onSaveCards={save}
      places={[PLACE]}
      progress={progress}
      questions={[FIRST, SECOND]}
    />
  );
  renderScreen(card(MISSED));
  await press(texts.saveCards);
  expect(screen.getByText(texts.saveFailed)).toBeTruthy();
  expect(onProgress).not.toHaveBeenCalled();

  await press(texts.saveCards);
  expect(save).toHaveBeenLastCalledWith([{ ...FIRST, chosen: 1 }], PLACE);
  // Plays the parent's part by handing the reported progress back, since the stored one wins over
  // the card's own.
  screen.rerender(card(onProgress.mock.lastCall[0]));
  expect(screen.getByText(texts.savedBefore)).toBeTruthy();
  expect(screen.queryByText(texts.saveFailed)).toBeNull();
  expect(screen.queryByText(texts.saveCards)).toBeNull();
});

test("a single question ends with a request to the companion in place of a score", async () => {
  const onAsk = jest.fn();
  renderScreen(<WylaQuizCard onAsk={onAsk} questions={[FIRST]} />);
  await press("أسوان");
  expect(screen.queryByText(texts.review)).toBeNull();
  await press(texts.explain);
  expect(onAsk).toHaveBeenCalledWith(texts.explainWrong(FIRST.question, "أسوان", "القاهرة"));
});
