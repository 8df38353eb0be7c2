/*
 * Draws one discarded thought as a soap bubble that can be popped. Its position comes from a body
 * in the shared world, which the component adds on mount, marks as burst when popped and removes
 * on unmount. A press, an accessibility action or retirement sets the popped state; an effect then
 * plays the ending and finally reports the id through onGone, so that the owner can drop the
 * bubble. Growing, fading and bursting run on shared values and need no React render per frame.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { Pressable, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, {
  Easing,
  ReduceMotion,
  type SharedValue,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { motion, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import {
  addBody,
  type BubbleBody,
  burstBody,
  createBody,
  removeBody,
  type ThoughtBubble,
  thoughtBubbleRadius,
} from "./bubblePhysics";
import { Droplet } from "./Droplet";
import { PopTeach } from "./PopTeach";
import { SoapFilm } from "./SoapFilm";

const texts = appStrings.mentalExercises.mindDump;
/**
 * Six directions, 40 degrees apart. The y axis points down, so the negative angles fly upward.
 */
const DROP_DEGREES = [-150, -110, -70, -30, 10, 50];
/**
 * Both actions end in pop(), because the handler does not look at the action's name.
 */
const ACTIONS = [{ name: "activate" }, { name: "pop", label: texts.popBubble }];
/** The calm variant is chosen here, not by the library, which would skip the fades. */
const ALWAYS = { reduceMotion: ReduceMotion.Never };

interface Props {
  bubble: ThoughtBubble;
  world: SharedValue<BubbleBody[]>;
  clock: SharedValue<number>;
  /** The opacity of all bubbles together. */
  shown: SharedValue<number>;
  hidden: boolean;
  calm: boolean;
  /** Too many have come after it: it bursts by itself. */
  retired: boolean;
  teach: boolean;
  onPop(): void;
  onGone(id: number): void;
}

/** One bubble. It has a body in the world for as long as it is drawn. */
export function DiscardedThoughtBubble(props: Props) {
  const { bubble, world, clock, shown, hidden, calm, retired, teach, onPop, onGone } = props;
  const { id, text } = bubble;
  const { secondary } = exerciseColors(useTheme().dark);
  const radius = thoughtBubbleRadius(text);
  const [isPopped, setPopped] = useState(false);
  // Setting state during render is allowed here because the condition turns false at once. A
  // retired bubble bursts without calling onPop, so it does not count as popped by the user.
  if (retired && !isPopped) setPopped(true);
  const form = useSharedValue(0);
  const vanish = useSharedValue(0);
  const burst = useSharedValue(0);
  const lifeMs = calm ? motion.standard : motion.gentle;

  // As an effect event this reads the latest bubble and calm values without making them
  // dependencies, so a change of either adds no second body. The body is created before the
  // worklet starts, which then only inserts it.
  const enter = useEffectEvent(() => {
    const born = createBody(bubble, Math.random);
    world.modify((bodies) => {
      "worklet";
      return addBody(bodies, born) as typeof bodies;
    });
    form.set(withTiming(1, { ...ALWAYS, duration: lifeMs, easing: Easing.out(Easing.cubic) }));
  });
  useEffect(() => {
    enter();
    return () =>
      world.modify((bodies) => {
        "worklet";
        return removeBody(bodies, id) as typeof bodies;
      });
  }, [id, world]);

  // The film fades through vanish while burst drives the drops. The timeout equals the length of
  // the burst, so the bubble stays mounted until the drops have landed. The calm variant has no
  // burst and fades for the whole of lifeMs.
  const leave = useEffectEvent(() => {
    world.modify((bodies) => {
      "worklet";
      return burstBody(bodies, id) as typeof bodies;
    });
    vanish.set(withTiming(1, { ...ALWAYS, duration: calm ? motion.standard : motion.quick }));
    if (!calm) burst.set(withTiming(1, { ...ALWAYS, duration: lifeMs, easing: Easing.out(Easing.quad) }));
    return setTimeout(onGone, lifeMs, id);
  });
  useEffect(() => {
    if (!isPopped) return;
    const gone = leave();
    // If the bubble unmounts early, onGone must not fire for it any more.
    return () => clearTimeout(gone);
  }, [isPopped]);

  function pop() {
    if (isPopped) return;
    setPopped(true);
    onPop();
  }

  // Null until the body has been added and again after its removal; the bubble is then invisible.
  const body = useDerivedValue(() => world.get().find((one) => one.id === id) ?? null);
  // A body's x and y mark the centre, but the view is placed by its top left corner. With a radius
  // of 40 and x at 200, the view moves to 160.
  const place = useAnimatedStyle(() => {
    const own = body.get();
    return {
      opacity: own ? shown.get() : 0,
      transform: [{ translateX: (own?.x ?? 0) - radius }, { translateY: (own?.y ?? 0) - radius }],
    };
  });
  const shape = useAnimatedStyle(() => {
    const own = body.get();
    // The clock makes the bubble breathe by 2 percent either way, and the phase keeps bubbles from
    // doing so in step.
    const breath = calm || !own ? 0 : Math.sin(clock.get() * 1.4 + own.phase) * 0.02;
    // Stretching one axis shrinks the other: a squish of 1 without breath gives 1.08 across and
    // 0.92 down.
    const stretch = breath + 0.08 * (own?.squish ?? 0);
    // Grows from 0.6 to 1 on entry and on to 1.2 in the burst. A calm bubble stays at 1, as
    // leave() starts no burst for it.
    const grow = (calm ? 1 : 0.6 + 0.4 * form.get()) * (1 + 0.2 * burst.get());
    return {
      opacity: form.get() * (1 - vanish.get()),
      transform: [{ scaleX: grow * (1 + stretch) }, { scaleY: grow * (1 - stretch) }],
    };
  });

  const size = 2 * radius;
  // A popped or hidden bubble lets touches through to what lies beneath and is not offered to
  // screen readers.
  const isInert = isPopped || hidden;
  const frame = {
    borderRadius: radius,
    height: size,
    pointerEvents: isInert ? "none" : "auto",
    width: size,
  } as const;
  return (
    <Animated.View aria-hidden={isInert} style={[styles.place, frame, place]}>
      <Animated.View style={[styles.fill, { borderRadius: radius }, shape]}>
        <Pressable
          accessibilityActions={ACTIONS}
          accessibilityHint={texts.bubbleHint}
          aria-label={texts.popBubble}
          disabled={isInert}
          onAccessibilityAction={pop}
          onPress={pop}
          role="button"
          style={[styles.face, { borderRadius: radius }]}
        >
          <SoapFilm size={size} />
          <AppText
            maxFontSizeMultiplier={1.3}
            numberOfLines={3}
            style={[styles.text, { color: secondary }]}
            variant="bodySmall"
          >
            {text}
          </AppText>
        </Pressable>
      </Animated.View>
      {teach && !isPopped ? <PopTeach calm={calm} size={size} /> : null}
      {isPopped && !calm
        ? DROP_DEGREES.map((degrees) => (
            <Droplet burst={burst} degrees={degrees} key={degrees} radius={radius} />
          ))
        : null}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { left: 0, position: "absolute", top: 0 },
  fill: { flex: 1 },
  face: { flex: 1, justifyContent: "center", paddingHorizontal: space.sm },
  text: { lineHeight: 18, textAlign: "center" },
});
