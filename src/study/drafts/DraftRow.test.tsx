/*
 * Tests the swipe of a draft row by calling its responder handlers directly with made-up touch
 * histories. One table of drags checks the distance, the direction and the busy state. A separate
 * test checks that an interrupted drag doesn't block the next tap.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { testCard } from "@/cards/content/testCards";
import type { CardDraft } from "@/cards/content/types";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { DraftRow } from "./DraftRow";

jest.mock("@/study/mistakes/useMistakesRecord", () => ({ useMistakeExtras: () => null }));

// The row slides back after the release.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const draft = { ...testCard("c", "d"), replacesCardId: null } as unknown as CardDraft;

/** One finger that has moved so far since the last event. */
function moved(dx: number, dy: number, time: number) {
  // PanResponder takes the distance from the difference between the previous and current
  // positions, so starting at 0 makes dx and dy the whole movement.
  const touch = {
    touchActive: true,
    currentTimeStamp: time,
    previousPageX: 0,
    previousPageY: 0,
    currentPageX: dx,
    currentPageY: dy,
  };
  const touchHistory = {
    touchBank: [touch],
    numberActiveTouches: 1,
    indexOfSingleActiveTouch: 0,
    mostRecentTimeStamp: time,
  };
  return { touchHistory, nativeEvent: {} };
}

// 97 lies just past the limit of 96 and 95 just short of it. With 80 down, 97 across is less than
// 1.5 × 80 = 120, so the row never takes that drag.
test.each([
  [97, 0, false, "approved"],
  [-97, 0, false, "removed"],
  [95, 0, false, null],
  [97, 80, false, null],
  [97, 0, true, null],
])("a drag of %i by %i, busy %s, leaves the draft %s", async (dx, dy, busy, outcome) => {
  let done: string | null = null;
  render(
    <DraftRow
      draft={draft}
      busy={busy}
      onApprove={() => (done = "approved")}
      onRemove={() => (done = "removed")}
      onEdit={() => {}}
    />,
  );
  const row = (await screen.findByTestId("draft-row")).props;
  const event = moved(dx, dy, 1);
  await act(async () => {
    // The capture handler is where PanResponder updates the distance, so it has to run before the
    // row is asked whether it wants the drag.
    row.onMoveShouldSetResponderCapture(event);
    // A refused drag gets no further events, just as in the app.
    if (!row.onMoveShouldSetResponder(event)) return;
    row.onResponderGrant(event);
    // The grant sets the distance back to zero, and a move with an already counted time stamp is
    // skipped, hence the later time 2.
    row.onResponderMove(moved(dx, dy, 2));
    row.onResponderRelease(event);
  });
  expect(done).toBe(outcome);
});

test("after a drag that the system took away, a tap opens the draft", async () => {
  let edited = 0;
  const nothing = () => {};
  const row = (
    <DraftRow
      draft={draft}
      busy={false}
      onApprove={nothing}
      onRemove={nothing}
      onEdit={() => (edited += 1)}
    />
  );
  render(row);
  const { onResponderGrant, onResponderTerminate } = (await screen.findByTestId("draft-row")).props;
  await act(async () => {
    onResponderGrant(moved(40, 0, 1));
    onResponderTerminate(moved(40, 0, 2));
    // Runs the timeout that clears the dragged mark; until then a press is ignored.
    jest.runAllTimers();
  });
  fireEvent.press(screen.getByHintText(cardsStrings.drafts.editTitle));
  expect(edited).toBe(1);
});
