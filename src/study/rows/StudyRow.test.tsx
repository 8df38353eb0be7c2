/*
 * Renders the rows together on one screen and looks them up by accessibility label, as a screen
 * reader would meet them. The arc's share is checked apart from any rendering, as a plain
 * function.
 */
import { screen } from "@testing-library/react-native";
import { renderScreen } from "@tests/renderScreen";
import { MistakesStrip } from "./MistakesStrip";
import { ringShare } from "./ProgressRing";
import { StudyList } from "./StudyList";
import { StudyRow } from "./StudyRow";

const nothing = () => {};

test("rows speak their badges in words, and an empty list is not there", async () => {
  renderScreen(
    <>
      <StudyList label="فارغة">{[null, false]}</StudyList>
      <StudyList>
        <StudyRow title="نحو" onPress={nothing} />
        <StudyRow title="أحياء" line="الخلية" badge={{ kind: "count", value: 2 }} onPress={nothing} />
        <StudyRow title="صرف" badge={{ kind: "done" }} onPress={nothing} />
      </StudyList>
      <MistakesStrip onOpen={nothing} />
    </>,
  );
  // queryByText gives null for a missing label, where getByText would throw.
  expect(screen.queryByText("فارغة")).toBeNull();
  for (const name of ["نحو", "أحياء. الخلية. بطاقتان لليوم", "صرف. لا شيء متبقٍّ اليوم", "أخطائي"]) {
    await screen.findByLabelText(name);
  }
});

// A tiny share is lifted to 0.04 and 1.5 is capped at 1, yet Infinity gives 0 rather than a full
// ring.
test("any progress shows as an arc, and what is no progress as none", () => {
  expect([0.01, 0.5, 1.5, 0, -2, Infinity, NaN, null].map(ringShare)).toEqual([0.04, 0.5, 1, 0, 0, 0, 0, 0]);
});
