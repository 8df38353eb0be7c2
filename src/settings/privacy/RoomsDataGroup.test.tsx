/*
 * Walks through the deletion of the rooms' data in one mounted screen: cancel, a failed attempt,
 * then a successful one. The steps build on each other, so their order matters.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { RoomsDataGroup } from "./RoomsDataGroup";

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outside variables only if
 * their names begin with `mock`.
 */
const mockRooms = { hasIdentity: true, deleteRoomData: jest.fn() };
jest.mock("@/rooms/service/FocusRoomsProvider", () => ({ useFocusRooms: () => ({ ...mockRooms }) }));

const texts = appStrings.preferences.settingsNavigation.privacyData.rooms;

test("the rooms' data go only when confirmed, a failure can be confirmed again, and the outcome stays in sight", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(<RoomsDataGroup />);
  async function answer(choice: string) {
    // First the row that opens the dialog, then the button in it.
    for (const text of [texts.title, choice]) {
      fireEvent.press(screen.getByText(text));
      await clock.advance(1000);
      await clock.advance(1000);
    }
  }
  await answer(texts.cancel);
  expect(mockRooms.deleteRoomData).not.toHaveBeenCalled();

  mockRooms.deleteRoomData.mockRejectedValueOnce(new Error("offline"));
  await answer(texts.confirm);
  expect(screen.getByText(texts.failed)).toBeOnTheScreen();

  // The identity vanishes with the deletion, which would hide the group if the finished phase did
  // not keep it there.
  mockRooms.deleteRoomData.mockImplementation(async () => void (mockRooms.hasIdentity = false));
  await answer(texts.confirm);
  expect(screen.getByText(texts.deleted)).toBeOnTheScreen();
});
