/*
 * Keeps the short-lived effects between lights as state for the drawing code: gifts in flight,
 * touches on the lights they reach, and one wave. A glow in a new reading becomes a gift to the
 * user; when its flight ends, the caller passes it to `land`, which removes it and marks the
 * receiver as touched. The wave starts a moment after the user's light is lit and touches the near
 * lights with a delay of their own. Effect events read the latest layer and scene, so the effects
 * rerun only for the changes that should trigger them.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { LakeGlow } from "@/rooms/contract/lake";
import type { Point } from "@/rooms/geometry/lakeSlot";
import { lakeWaterlineOffset } from "@/rooms/lights/LakeLight";
import type { LightTouch } from "@/rooms/lights/useLightLife";
import type { LakeScene } from "@/rooms/scene/buildLakeScene";
import { freshGlows, LAKE_WAVE, waveDelay, waveReach } from "@/rooms/scene/waveTimes";
import type { LakeLayer } from "./lakeLayer";

/** Stands for the user where others have their ids. */
export const SELF = "self";

interface Gift {
  id: number;
  from: Point;
  to: Point;
  receiver: string;
}

/** What passes between the lights: glows on their way, and the wave that the user's start sends out. */
export function useLakeGestures(
  layer: LakeLayer,
  scene: LakeScene,
  onGlowReceived: (glow: LakeGlow) => void,
) {
  const { view, placeKey, motion, covered, isAway, self, stage } = layer;
  // Shared by gifts and waves, so that a touch from one never carries the same id as a touch from
  // the other.
  const lastId = useRef(0);
  const [gifts, setGifts] = useState<Gift[]>([]);
  // By person id, or `SELF` for the user. A new id under the same key marks a new touch.
  const [touches, setTouches] = useState<Record<string, LightTouch | undefined>>({});
  const [wave, setWave] = useState<{ id: number; origin: Point; reach: number; aspect: number } | null>(null);
  // Gives nothing for a null id or for somebody who is not among the near lights.
  const slotOf = (pid: string | null) =>
    pid === SELF ? scene.self : scene.near.find(({ person }) => person.pid === pid)?.slot;

  function sendGift(sender: string | null, receiver: string) {
    // From the horizon, when its sender is not near.
    const from = slotOf(sender) ??
      scene.horizon[0] ?? { x: stage.frame.width / 2, y: stage.frame.height / 2 };
    const to = slotOf(receiver);
    // Without motion, or when the receiver has no place, the gift is dropped and no touch follows,
    // as `land` is never reached.
    if (!motion || !to) return;
    lastId.current += 1;
    const gift = { id: lastId.current, from, to, receiver };
    setGifts((flying) => [...flying, gift]);
  }

  // The gift is matched by identity, so the caller must pass back the very object from `gifts`.
  function land(gift: Gift) {
    setGifts((flying) => flying.filter((other) => other !== gift));
    setTouches((now) => ({ ...now, [gift.receiver]: { id: gift.id } }));
  }

  // Glows that the first reading of a place holds are old news; later ones wait until they can be seen.
  const played = useRef<{ placeKey: string; until: number } | null>(null);
  // If the first reading holds glows at 100 and 200, `until` starts at 200 and neither is played;
  // one at 250 in a later reading is. The mark is set before the check for `covered` and `isAway`,
  // so a place first read out of sight treats its old glows the same way.
  const playGlows = useEffectEvent(() => {
    if (!view) return;
    if (played.current?.placeKey !== placeKey) {
      played.current = { placeKey, until: Math.max(0, ...view.glows.map((glow) => glow.at)) };
    }
    if (covered || isAway) return;
    for (const glow of freshGlows(view.glows, played.current.until)) {
      // Moved on with every glow, so that the next run of the effect doesn't play it again. This
      // happens without motion too, where the glow is still reported but nothing flies.
      played.current.until = glow.at;
      sendGift(glow.pid, SELF);
      onGlowReceived(glow);
    }
  });
  useEffect(() => playGlows(), [covered, isAway, view]);

  const sendWave = useEffectEvent(() => {
    if (!motion || !scene.self) return;
    const { x, y, size, shore } = scene.self;
    const origin = { x, y: y + lakeWaterlineOffset(size) };
    const aspect = shore ? LAKE_WAVE.shoreAspect : LAKE_WAVE.aspect;
    const reach = waveReach(
      origin,
      scene.near.map(({ slot }) => slot),
      stage.frame.width * 0.6,
      aspect,
    );
    lastId.current += 1;
    const id = lastId.current;
    setWave({ id, origin, reach, aspect });
    // Replaces all earlier touches, unlike `land`, which adds to them.
    setTouches(
      Object.fromEntries(
        scene.near.map(({ person, slot }) => [
          person.pid,
          { id, delay: waveDelay(origin, slot, reach, aspect) },
        ]),
      ),
    );
  });
  // A light that is lit before the lake has been read was only restored.
  const isWaiting = view !== null && !self.lit;
  // Remembers the last run of the effect, so a start is seen only as the step from waiting to lit.
  // A light already lit when the first view arrives never waited and sends no wave.
  const wasWaiting = useRef(false);
  useEffect(() => {
    const hasStarted = wasWaiting.current && self.lit;
    wasWaiting.current = isWaiting;
    if (!hasStarted) return;
    // Putting the light out before the time is up cancels the wave. The origin and the near lights
    // are read when the timer fires, not when it is set.
    const timer = setTimeout(sendWave, LAKE_WAVE.seatMs);
    return () => clearTimeout(timer);
  }, [isWaiting, self.lit]);

  return { gifts, touches, wave, sendGift, land, endWave: () => setWave(null) };
}

export type LakeGestures = ReturnType<typeof useLakeGestures>;
