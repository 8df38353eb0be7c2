import { nativeTimers } from "./clock";

interface Config {
  /** A spring or a decay has none. */
  frames?: number[];
  toValue?: number;
  iterations?: number;
}
type OnEnd = (result: { finished: boolean; value?: number }) => void;

const SPRING_MS = 300;
const running = new Map<number, () => void>();

/** An animation of the native driver takes its time, and the script hears only of its end. */
export const nativeAnimations = {
  startAnimatingNode(id: number, _node: number, { frames, toValue, iterations = 1 }: Config, onEnd: OnEnd) {
    const ms = (frames ? (frames.length * 1000) / 60 : SPRING_MS) * iterations;
    const timer =
      iterations < 0 ? undefined : nativeTimers.setTimeout(end, ms, { finished: true, value: toValue });
    function end(result: Parameters<OnEnd>[0]) {
      nativeTimers.clearTimeout(timer);
      running.delete(id);
      onEnd(result);
    }
    running.set(id, () => end({ finished: false }));
  },
  stopAnimation: (id: number) => running.get(id)?.(),
};
