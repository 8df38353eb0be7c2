import { Easing, type SharedValue, withTiming } from "react-native-reanimated";
import { unskipped, whenDone } from "@/onboarding/scenes/sceneMotion";

/** Turns a card edge-on, has its other side shown there, and turns that towards the user. */
export function turnCard(
  turn: SharedValue<number>,
  halfMs: number,
  showSide: () => void,
  onTurned = () => {},
) {
  function turnBack() {
    showSide();
    turn.set(withTiming(1, unskipped(halfMs, Easing.out(Easing.cubic)), whenDone(onTurned)));
  }
  turn.set(0);
  turn.set(withTiming(0.5, unskipped(halfMs, Easing.in(Easing.cubic)), whenDone(turnBack)));
}
