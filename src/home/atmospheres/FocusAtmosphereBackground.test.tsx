/*
 * Checks when the background shows a film and when that film is replaced by a new player. A mock
 * stands in for the video component and puts its mount number and source into an accessibility
 * value, which the tests compare as text.
 */
import { screen } from "@testing-library/react-native";
import { useState } from "react";
import { View } from "react-native";
import type { FocusAtmosphereId } from "@/core/background/atmosphereId";
import type { TimerPhase } from "@/timer/engine/timerState";
import { renderScreen } from "@tests/renderScreen";
import { FocusAtmosphereBackground } from "./FocusAtmosphereBackground";

/**
 * Counts mounts across the tests, so compare numbers with each other and don't expect fixed ones.
 */
let players = 0;

/** Tells a film that goes on from one that starts again. */
function MockFilm({ source }: { source: unknown }) {
  // The initializer runs on mounting and not on a rerender, so a kept player keeps its number.
  const [player] = useState(() => (players += 1));
  return <View testID="film" accessibilityValue={{ text: `${player} ${source}` }} />;
}

jest.mock("@/core/background/AppBackgroundVideo", () => ({
  get AppBackgroundVideo() {
    return MockFilm;
  },
}));
// Only "lian" has a downloaded film here; "adam" has none.
jest.mock("./atmosphereVideos", () => ({
  downloadedAtmosphereVideo: (id: string) => (id === "lian" ? "file:///lian.mp4" : null),
  subscribeAtmosphereVideos: () => () => undefined,
}));

interface Scene {
  id: FocusAtmosphereId;
  phase?: TimerPhase;
  active?: boolean;
  still?: boolean;
  shore?: boolean;
}

const background = ({ id, phase = "focus", active = true, still = false, shore }: Scene) => (
  <FocusAtmosphereBackground
    atmosphereId={id}
    phase={phase}
    active={active}
    reduceMotionEnabled={still}
    shore={shore}
  />
);
/**
 * The background is hidden from accessibility, so the query has to include hidden elements. It
 * gives undefined without a film.
 */
const film = () =>
  screen.queryByTestId("film", { includeHiddenElements: true })?.props.accessibilityValue.text;

test("the lake's film goes on through every phase, a companion's is another one in a break", () => {
  renderScreen(background({ id: "lake" }));
  const lake = film();
  // An equal text proves that neither the player nor its source changed.
  screen.rerender(background({ id: "lake", phase: "shortBreak" }));
  expect(film()).toBe(lake);
  screen.rerender(background({ id: "lian" }));
  const lian = film();
  expect(lian).toMatch(/ file:\/\/\/lian.mp4$/);
  screen.rerender(background({ id: "lian", phase: "longBreak" }));
  expect(film()).not.toBe(lian);
});

// One reason for stillness in each row: not active, reduced motion, no shore, no downloaded film.
test.each<Scene>([
  { id: "lake", active: false },
  { id: "lake", still: true },
  { id: "lake", shore: false },
  { id: "adam" },
])("no film in %j", (scene) => {
  renderScreen(background(scene));
  expect(film()).toBeUndefined();
});
