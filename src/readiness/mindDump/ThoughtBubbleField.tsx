import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import {
  ReduceMotion,
  type SharedValue,
  useFrameCallback,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { motion } from "@/core/look/theme";
import {
  type BubbleArea,
  type BubbleBody,
  MAX_THOUGHT_BUBBLES,
  stepBodies,
  type ThoughtBubble,
} from "./bubblePhysics";
import { DiscardedThoughtBubble } from "./DiscardedThoughtBubble";

const LONGEST_STEP_SECONDS = 1 / 30;

interface Props {
  /** Oldest first. */
  bubbles: readonly ThoughtBubble[];
  area: SharedValue<BubbleArea>;
  hidden: boolean;
  /** The newest bubble shows how it is popped. */
  teach: boolean;
  reduceMotion: boolean;
  /** Only for the user's own pop. */
  onPop(): void;
  onGone(id: number): void;
}

/** Lies over the whole screen; a touch that misses the bubbles goes through. No frame passes through React. */
export function ThoughtBubbleField({ bubbles, area, hidden, teach, reduceMotion, onPop, onGone }: Props) {
  const world = useSharedValue<BubbleBody[]>([]);
  const clock = useSharedValue(0);
  const shown = useSharedValue(hidden ? 0 : 1);
  useEffect(() => {
    shown.set(withTiming(hidden ? 0 : 1, { duration: motion.standard, reduceMotion: ReduceMotion.Never }));
  }, [hidden, shown]);

  if (bubbles.length === 0) return null;
  return (
    <View style={styles.layer}>
      <Simulation area={area} calm={reduceMotion} clock={clock} world={world} />
      {bubbles.map((bubble, index) => (
        <DiscardedThoughtBubble
          bubble={bubble}
          calm={reduceMotion}
          clock={clock}
          hidden={hidden}
          key={bubble.id}
          onGone={onGone}
          onPop={onPop}
          retired={index < bubbles.length - MAX_THOUGHT_BUBBLES}
          shown={shown}
          teach={teach && index === bubbles.length - 1}
          world={world}
        />
      ))}
    </View>
  );
}

interface SimulationProps extends Pick<Props, "area"> {
  world: SharedValue<BubbleBody[]>;
  clock: SharedValue<number>;
  calm: boolean;
}

/** Mounted only with a bubble, so that no frame is asked for without one. */
function Simulation({ world, clock, area, calm }: SimulationProps) {
  useFrameCallback(({ timestamp, timeSincePreviousFrame }) => {
    const dt = Math.min(LONGEST_STEP_SECONDS, (timeSincePreviousFrame ?? 16) / 1000);
    clock.set(timestamp / 1000);
    world.set(stepBodies(world.get(), area.get(), timestamp / 1000, dt, calm));
  });
  return null;
}

const styles = StyleSheet.create({
  layer: { inset: 0, overflow: "hidden", pointerEvents: "box-none", position: "absolute" },
});
