import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Easing, type SharedValue, useSharedValue, withDelay, withTiming } from "react-native-reanimated";
import type { PresenceState } from "@/rooms/contract/vocabulary";
import type { LakeArrival } from "@/rooms/scene/entranceArrivals";
import { LAKE_LIGHT_MOTION, LAKE_SEAT_MOTION, lakeLightMoment } from "@/rooms/scene/lakeLightMotion";
import { LAKE_WAVE } from "@/rooms/scene/waveTimes";

const ARRIVAL_MS = 2000;
const RIPPLE_MS = 2200;
const SETTLE_MS = 900;
const RETURN_PULSE_MS = 1200;
const ROUND_GLOW_MS = 1500;
const LEAVE_MS = 2500;

const gently = Easing.inOut(Easing.sin);
const settling = { duration: SETTLE_MS, easing: Easing.out(Easing.cubic) };

/** Each new id is one pulse. */
export interface LightTouch {
  id: number;
  delay?: number;
}

export interface LightLife {
  motion: boolean;
  state?: PresenceState;
  /** The user's own place while they do not focus. */
  seat?: boolean;
  brightness?: number;
  /** Both count only when the light is mounted. */
  inPlace?: boolean;
  arrivalFrom?: LakeArrival | null;
  leaving?: boolean;
  leaveMs?: number;
  onLeft?: () => void;
  touch?: LightTouch | null;
  speaking?: boolean;
  /** Each change plays one ripple. */
  ripple?: number;
}

function play(progress: SharedValue<number>, duration: number, easing = gently, delay = 0) {
  progress.set(0);
  progress.set(withDelay(delay, withTiming(1, { duration, easing })));
}

/** A value that follows its target, gently while there is motion. */
function useEased(target: number, motion: boolean, duration = SETTLE_MS, easing = settling.easing) {
  const value = useSharedValue(target);
  useEffect(
    () => value.set(motion ? withTiming(target, { duration, easing }) : target),
    [duration, easing, motion, target, value],
  );
  return value;
}

/** Runs for each change of a value after the first drawing. */
function useChange<Value>(value: Value, onChange: (previous: Value) => void) {
  const last = useRef(value);
  const report = useEffectEvent(onChange);
  useEffect(() => {
    const previous = last.current;
    last.current = value;
    if (previous !== value) report(previous);
  }, [value]);
}

/** All that happens to one light, as values that its layers are drawn from. */
export function useLightLife(life: LightLife) {
  const {
    motion,
    state = "focus",
    seat = false,
    brightness = 1,
    leaving = false,
    leaveMs = LEAVE_MS,
    touch,
  } = life;
  const [{ arrives, from }] = useState({ arrives: motion && !life.inPlace, from: life.arrivalFrom ?? null });
  /** The share of the arrival after which the light touches the water. */
  const landing = from ? 0.86 : 0.74;
  const arrival = useSharedValue(arrives ? 0 : 1);
  const ripple = useSharedValue(1);
  const pulse = useSharedValue(1);
  const bloom = useSharedValue(1);
  const touched = useSharedValue(0);
  const leave = useSharedValue(0);

  useEffect(() => {
    if (!arrives) return;
    const { delay = 0, duration = ARRIVAL_MS } = from ?? {};
    play(arrival, duration, Easing.out(Easing.cubic), delay);
    play(ripple, RIPPLE_MS, Easing.out(Easing.quad), delay + duration * landing);
  }, [arrival, arrives, from, landing, ripple]);

  // A moment that is cut short takes its end value: it would otherwise stay half lit.
  function endMoments() {
    pulse.set(1);
    bloom.set(1);
  }
  useChange(motion, endMoments);
  useChange(state, (previous) => {
    endMoments();
    const moment = motion ? lakeLightMoment(previous, state) : null;
    if (moment === "return") play(pulse, RETURN_PULSE_MS);
    if (moment === "round") play(bloom, ROUND_GLOW_MS);
  });
  useChange(seat, () => motion && !seat && play(bloom, ROUND_GLOW_MS));
  useChange(life.ripple, () => motion && play(ripple, RIPPLE_MS, Easing.out(Easing.quad)));
  useChange(touch?.id, () => motion && touch && play(touched, LAKE_WAVE.touchMs, gently, touch.delay));

  const reportLeft = useEffectEvent(() => life.onLeft?.());
  useEffect(() => {
    if (!leaving) return leave.set(motion ? withTiming(0, settling) : 0);
    leave.set(motion ? withTiming(1, { duration: leaveMs, easing: Easing.inOut(Easing.quad) }) : 1);
    if (!motion) return reportLeft();
    const timer = setTimeout(reportLeft, leaveMs);
    return () => clearTimeout(timer);
  }, [leave, leaveMs, leaving, motion]);

  const profile = seat ? LAKE_SEAT_MOTION : LAKE_LIGHT_MOTION[state];
  const isSpeaking = motion && life.speaking;
  return {
    from,
    landing,
    arrival,
    ripple,
    pulse,
    bloom,
    touched,
    leave,
    speak: useEased(isSpeaking ? 1 : 0, motion, isSpeaking ? 360 : 520, gently),
    brightness: useEased(profile.brightness * brightness, motion),
    core: useEased(profile.core * brightness, motion),
    glowScale: useEased(profile.glowScale, motion),
    breathDepth: useEased(profile.breathDepth, motion),
    sway: useEased(profile.sway, motion),
    drift: useEased(profile.drift, motion),
  };
}
