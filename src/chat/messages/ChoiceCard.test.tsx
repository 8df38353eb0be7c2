/*
 * Takes one card through its states by rendering it again with new props: open, disabled,
 * answered, and closed with a key that no option has.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { renderScreen } from "@tests/renderScreen";
import { ChoiceCard } from "./ChoiceCard";

const texts = appStrings.smartWyla.chat.choice;
/**
 * The keys run from k0 to k4. The fifth option is there to be left out.
 */
const OPTIONS = ["الأول", "الثاني", "الثالث", "الرابع", "الخامس"].map((label, at) => ({
  key: `k${at}`,
  label,
}));

test("four options can be chosen while the card is open, and none once it is disabled, answered or expired", () => {
  const onChoose = jest.fn();
  const card = (state: { disabled?: boolean; answeredKey?: string }) => (
    <ChoiceCard onChoose={onChoose} onDismiss={jest.fn()} options={OPTIONS} question="أيها؟" {...state} />
  );
  renderScreen(card({}));
  expect(screen.queryByText("الخامس")).toBeNull();
  fireEvent.press(screen.getByText("الثاني"));

  screen.rerender(card({ disabled: true }));
  fireEvent.press(screen.getByText("الأول"));
  // The mock is shared by all the renders, so this also proves that the press on the disabled card
  // added no call.
  expect(onChoose.mock.calls).toEqual([["k1"]]);

  screen.rerender(card({ answeredKey: "k1" }));
  expect(screen.getByLabelText(texts.chosen("الثاني"))).toBeTruthy();
  expect(screen.queryByRole("button")).toBeNull();
  screen.rerender(card({ answeredKey: "expired" }));
  // The pattern matches any text that is not empty, so the question is all that remains.
  expect(screen.getAllByText(/./)).toHaveLength(1);
});
