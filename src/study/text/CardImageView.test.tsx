/*
 * Checks that a thumbnail without stored bytes shows its alt text and can't be pressed, and that
 * storing the bytes swaps in the picture.
 */
import { act, screen } from "@testing-library/react-native";
import { cardImageHash, storeCardImage } from "@/cards/images/cardImages";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { renderScreen } from "@tests/renderScreen";
import { CardImageView } from "./CardImageView";

const texts = cardsStrings.images;

test("words stand in for a missing picture, until it arrives", async () => {
  const bytes = Uint8Array.of(0xff, 0xd8, 0xff, 0xe0, 0, 0, 0xff, 0xd9);
  const id = await cardImageHash(bytes);
  renderScreen(<CardImageView thumbnail image={{ id, width: 4, height: 3, alt: "مثلث" }} />);
  screen.getByText("مثلث");
  expect(screen.getByLabelText(texts.missing)).toBeDisabled();

  // The id is the hash of these same bytes, so the mounted view, already subscribed, finds them
  // without being rendered anew by the test.
  await act(() => storeCardImage(id, bytes));
  expect(screen.getByLabelText(texts.open)).toBeEnabled();
  expect(screen.queryByText("مثلث")).toBeNull();
});
