/*
 * Checks which of the ordered places a notice takes under a peeking figure when words or a button
 * are near.
 */
import { companionSpot } from "./companionSpot";
import { freePlace, noticePlaces } from "./noticePlace";

const PHONE = { width: 360, height: 640, fontScale: 1, insets: { top: 0, left: 0, right: 0 }, footer: 0 };

test("a notice under him keeps off the words beside him", () => {
  const spot = companionSpot(PHONE, "help", { side: "left", y: 1 });
  const places = noticePlaces("أشرح لك هذه الصفحة؟", spot, PHONE);
  // The word ends 5 above the first place, less than the clearance of 8; the second place lies 6
  // lower and so leaves 11.
  const word = { x: 57, y: places[0]!.box.y - 25, width: 60, height: 20 };
  const place = freePlace(places, [word])!;
  expect(place.tail.side).toBe("top");
  expect(place.box.y - word.y - word.height).toBeGreaterThanOrEqual(8);
});

test("a notice under him fits beside a button in the middle of a narrow page", () => {
  const places = noticePlaces(
    "أشرح لك هذه الصفحة؟",
    companionSpot(PHONE, "help", { side: "left", y: 1 }),
    PHONE,
  );
  // The column spans x 3 to 123, and clearance is added only above and below, so 7 at the side is
  // enough.
  const button = { x: 130, y: places[0]!.box.y, width: 100, height: 40 };
  expect(freePlace(places, [button])).toBe(places[0]);
});
