/*
 * Checks where a dragged or stepped card ends up, by joining the ids of each order that is passed
 * on.
 */
import { testOccurrence } from "@/intentions/records/testOccurrence";
import { createListDrag } from "./listDrag";

/** Three open cards, the second a tall one, and two completed. */
function openList() {
  // Capital letters sort before "a", so X and Y become the completed cards.
  const rows = [..."abcXY"].map((id) =>
    testOccurrence({ intentionId: id, status: id < "a" ? "completed" : "open" }),
  );
  const orders: string[] = [];
  const onReorder = async (ids: string[]) => orders.push(ids.join(""));
  const drag = createListDrag({ rows, onReorder, onDragActiveChange() {} }, () => {});
  for (const row of rows) drag.measure(row, row.intentionId === "b" ? 200 : 60);
  return { drag, orders };
}

// The rows end at 60, 260, 320, 380 and 440, and the first card's centre is at 30. Moved by 220 it
// reaches 250, still within b; by 240 it reaches 270, within c.
test.each([
  [0, 20, true, []],
  [0, 220, true, ["bacXY"]],
  [0, 240, true, ["bcaXY"]],
  [0, 900, true, ["bcaXY"]],
  [4, -900, true, ["abcYX"]],
  [0, 240, false, []],
])("card %i, let go after %i (dropped: %s)", (index, translation, isDropped, expected) => {
  const { drag, orders } = openList();
  drag.start(index);
  drag.finish(translation, isDropped);
  expect(orders).toEqual(expected);
});

// Only the third step counts: c borders on a completed card, a has nothing above it, and the last
// comes while the save is still pending.
test("a step stays among its own, and waits for the last one's save", () => {
  const { drag, orders } = openList();
  drag.step(2, 1);
  drag.step(0, -1);
  drag.step(1, -1);
  drag.step(3, 1);
  expect(orders).toEqual(["bacXY"]);
});
