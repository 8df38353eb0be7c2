/*
 * Renders the subject row on an emptied device and follows the offer of a first quick test through
 * its life: held back, shown, taken, and gone on the next mount. The companion is mocked as
 * available, because without it the studied cards are not counted towards a quick test.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { studyDay } from "@/cards/progress/studyDay";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import { EMPTY_SELF_TESTS } from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests } from "@/cards/selftests/selfTestsStore";
import { addDeck, emptyDevice, loadedCards, noon } from "@/cards/store/testStore";
import type { Subject, SubjectsView } from "@/cards/subjects/subjects";
import { openPage } from "@/core/kit/pageNavigation";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { renderScreen } from "@tests/renderScreen";
import { SelfTestRow } from "./selfTestRows";

jest.mock("@/companion/client/isCompanionAvailable", () => ({ isCompanionAvailable: () => true }));
jest.mock("@/core/kit/pageNavigation", () => ({ openPage: jest.fn() }));

const { first, row } = selfTestStrings;

test("a first quick test is offered once, in the place of the row that leads to the same page", async () => {
  await emptyDevice();
  await changeSelfTests(() => EMPTY_SELF_TESTS);
  await addDeck("d", 10);
  const cards = await loadedCards();
  // With no catalog and no tests, the count of studied cards is what makes the subject ready, so
  // all ten are graded first.
  for (const { id } of cards().cards) await cards().grade(id, 3);
  const subject = { id: "free", kind: "free", deckIds: ["d"], archivedAt: null } as unknown as Subject;
  const view = { subjects: [], archived: [] } as unknown as SubjectsView;
  const tested = { subject, view, catalog: null, day: studyDay(studySnapshot(cards()), noon) };
  // While the row is not presented the offer is neither made nor spent, and the strip shows its
  // weekly hint.
  const { rerender } = renderScreen(<SelfTestRow {...tested} isPresented={false} />);
  screen.getByText(row.hintWeek);

  rerender(<SelfTestRow {...tested} isPresented />);
  fireEvent.press(await screen.findByText(first.action));
  expect(openPage).toHaveBeenCalledTimes(1);
  // Who comes back from the test finds the row, which tells how it went.
  screen.getByText(row.hintWeek);
  // A new key makes React mount a fresh row without the old local state, so only the stored record
  // can keep the offer away.
  rerender(<SelfTestRow {...tested} isPresented key="next visit" />);
  expect(screen.queryByText(first.action)).toBeNull();
});
