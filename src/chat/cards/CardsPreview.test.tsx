/*
 * Renders the preview alone, with mocked callbacks, and checks two promises: hidden words are
 * found neither as text nor in a label before the card is turned, and a tap that follows the save
 * too closely does not open the review.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { renderScreen } from "@tests/renderScreen";
import { CardsPreview } from "./CardsPreview";

const texts = appStrings.smartWyla.chat.cards;
const { blank } = cardsStrings.review;
const plain = { kind: "basic", front: "سؤال", back: "جواب" } as const;

test("a sentence keeps its hidden words from eye and ear until it is turned", async () => {
  // The third gap holds only a space. The labels expected below name two blanks and two words, so
  // such a gap must count for nothing.
  const cloze = { kind: "cloze", front: "تقع {{القاهرة}} على {{النيل}}{{ }}", back: "" } as const;
  renderScreen(
    <CardsPreview cards={[plain, cloze, plain, plain]} total={9} onSave={jest.fn()} onReview={jest.fn()} />,
  );
  // Four cards are given and three are drawn, and with a total of 9 the line below them must speak
  // of 6 more.
  expect(await screen.findAllByLabelText(/^البطاقة/)).toHaveLength(3);
  screen.getByText(texts.more(6));
  expect(screen.queryByText(/القاهرة|^جواب$/, { includeHiddenElements: true })).toBeNull();

  fireEvent.press(screen.getByLabelText(texts.front(2, `تقع ${blank} على ${blank}`)));
  screen.getByLabelText(texts.back(2, ["القاهرة", "النيل"].join(appStrings.smartWyla.control.listSeparator)));
  screen.getByText("النيل");
});

test("the second half of a double tap on save starts no review", () => {
  jest.useFakeTimers();
  const props = { cards: [], total: 2, onSave: jest.fn(), onReview: jest.fn() };
  // The preview must first stand there unsaved: it is the change to `saved` that starts the short
  // time in which a press is ignored.
  renderScreen(<CardsPreview {...props} saved={false} />).rerender(<CardsPreview {...props} saved />);
  fireEvent.press(screen.getByText(texts.review));
  act(() => jest.advanceTimersByTime(DOUBLE_TAP_MS));
  // The first press fell into that time and was dropped. This one comes after it and is the only
  // call counted.
  fireEvent.press(screen.getByText(texts.review));
  expect(props.onReview).toHaveBeenCalledTimes(1);
});
