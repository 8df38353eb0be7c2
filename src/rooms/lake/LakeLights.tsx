/*
 * Draws the lake from back to front: horizon, traces, landmark, wave ring, people, the user's own
 * light with its mark, and gifts in flight. People, traces and landmarks pass through
 * useLingering, which also hands back items that are leaving, so that they can fade out. Their
 * keys therefore decide what counts as the same light and what leaves while another comes.
 * Touches, waves and gifts come from the gestures object, and most lights share one clock and one
 * look function.
 */
import { useEffect, useEffectEvent } from "react";
import { StyleSheet } from "react-native";
import { getCoverTransform } from "@/core/background/getCoverTransform";
import { useLasting } from "@/core/state/useLasting";
import { phaseFor } from "@/rooms/geometry/phaseFor";
import { Fade } from "@/rooms/lights/Fade";
import { HorizonLights } from "@/rooms/lights/HorizonLights";
import { useLakeClock } from "@/rooms/lights/lakeClock";
import { LakeGiftLight } from "@/rooms/lights/LakeGiftLight";
import { LakeLandmark, type LandmarkState } from "@/rooms/lights/LakeLandmark";
import { LakeLight } from "@/rooms/lights/LakeLight";
import { LakeSelfMark } from "@/rooms/lights/LakeSelfMark";
import { LakeWaveRing } from "@/rooms/lights/LakeWaveRing";
import { useLingering } from "@/rooms/lights/useLingering";
import type { LakeScene } from "@/rooms/scene/buildLakeScene";
import { entranceArrivals, entranceMatches } from "@/rooms/scene/entranceArrivals";
import { lakeLightLook, lakeSceneColors, roomLightTint } from "@/rooms/scene/lakeLightLook";
import { YOU_HERE_MS } from "@/rooms/scene/lakeLineFor";
import type { LakeLayer } from "./lakeLayer";
import { type LakeGestures, SELF } from "./useLakeGestures";

/**
 * Traces fade out over this time, and so do the people of a place that the user has left.
 */
const PLACE_LEAVE_MS = 600;

interface Props {
  layer: LakeLayer;
  scene: LakeScene;
  /**
   * Null where the scene has no landmark or the view no room; arrivals are then worked out without
   * its slot.
   */
  landmark: LandmarkState | null;
  gestures: LakeGestures;
  /** The person whom the line under the timer speaks of. */
  speakingPid: string | null;
}

/** Draws the scene. Nothing here takes a touch. */
export function LakeLights({ layer, scene, landmark, gestures, speakingPid }: Props) {
  const { view, mode, placeKey, self, stage, motion, isDark, entrance } = layer;
  // The clock gets motion only while nothing covers the lake.
  const clock = useLakeClock(motion && !layer.covered);
  const tint = view?.room ? roomLightTint(view.room) : null;
  // An islet wins over the shore when the stage has both.
  const placeKind = stage.front ? "islet" : stage.shore ? "shore" : "water";

  // Who is there when the app opens is simply there; who is there when the user comes in arrives.
  const isEntering = entrance !== null && entranceMatches(entrance, view);
  const hostPid = scene.near.find(({ person }) => person.host)?.person.pid;
  // Stays null unless the user is entering, and each light then gets an undefined arrivalFrom.
  // Entering needs an entrance that matches the view on show.
  const arrivals = isEntering
    ? entranceArrivals(scene.near, mode, getCoverTransform(stage.frame), landmark?.slot ?? null, hostPid)
    : null;
  const isSettled = useLasting(view && placeKey, PLACE_LEAVE_MS);
  // Reads the latest entrance and layer without making them dependencies, so the effect below runs
  // when isEntering changes and not on each new layer object.
  const reportEntrance = useEffectEvent(() => entrance && layer.onEntranceShown(entrance.id));
  // The void discards the result, because an effect may return nothing but a cleanup function.
  useEffect(() => void (isEntering && reportEntrance()), [isEntering]);
  // The value names both the place and its kind of ground, and is null while the user's light is
  // out. Until this turns true, the mark is drawn at the user's own slot.
  const isSeatKnown = useLasting(self.lit ? `${placeKey} ${placeKind}` : null, YOU_HERE_MS);

  // The place is part of the key, so a person met again in another place is a new light while the
  // old one leaves. Each item keeps its own placeKey and tint: a light that is leaving holds the
  // colour of the place it belonged to, and the placeKey tells below whether the person left or
  // the user did.
  const people = useLingering(
    scene.near.map(({ person: { pid, light, state }, slot }) => ({
      key: `${placeKey} ${pid}`,
      placeKey,
      pid,
      light,
      state,
      tint,
      slot,
    })),
  );
  // With the slot in the key, a trace that moves fades out at the old spot and in at the new one.
  const traces = useLingering(
    scene.traces.map((trace) => ({ ...trace, key: `${placeKey} ${trace.key} ${trace.slot.id}` })),
  );
  // The position is part of the key here too, so a landmark that moves is a new one and does not
  // slide across.
  const landmarks = useLingering(
    landmark ? [{ ...landmark, key: `${landmark.code} ${landmark.slot.x} ${landmark.slot.y}` }] : [],
  );

  // Only an undefined tint falls back to the current room's. A null one is kept, so a person from
  // a place without a tint stays untinted after the user enters a room.
  function lookOf(light: number, roomTint = tint) {
    const { color, coreScale, haloDark } = lakeLightLook(light, roomTint);
    // By day the deeper tone sets a light off from the pale water.
    const byDay = { glowStrength: 1, pool: true, sheen: true, rippleColor: lakeSceneColors.warmRipple };
    return { clock, motion, placeKind, color, coreScale, glowColor: haloDark, ...(isDark ? null : byDay) };
  }
  // Shared with the gift lights, which fly in the user's own colour.
  const own = lookOf(self.light);

  // The shore has no horizon lights, and there a trace is drawn only while it is leaving. A
  // trace's colour comes from its key, so it stays the same from render to render: a phase of 0.4
  // gives light 3. Traces with a label are drawn at 0.6 of their slot's size, with a reflection.
  // The user's own light adds its slot to placeKind, so a change of seat reads as a change of
  // ground.
  return (
    <>
      {stage.shore ? null : (
        <HorizonLights
          clock={clock}
          motion={motion}
          slots={scene.horizon}
          tint={isDark ? lakeSceneColors.warmRipple : lakeLightLook(0).color}
        />
      )}
      {traces.map(({ item: { key, slot, faint, label }, ...leaving }) =>
        stage.shore && !leaving.isLeaving ? null : (
          <Fade
            {...leaving}
            inMs={1400}
            key={key}
            motion={motion}
            outMs={PLACE_LEAVE_MS}
            style={StyleSheet.absoluteFill}
          >
            <LakeLight
              {...lookOf(Math.floor(phaseFor(key) * 8))}
              brightness={faint}
              motion={false}
              phase={0}
              reflection={label !== null}
              slot={label === null ? slot : { ...slot, size: slot.size * 0.6 }}
              state="away"
            />
          </Fade>
        ),
      )}
      {landmarks.map(({ item, ...leaving }) => (
        <LakeLandmark
          {...leaving}
          clock={clock}
          isDark={isDark}
          key={item.key}
          kindle={isEntering}
          landmark={item}
          motion={motion}
        />
      ))}
      {gestures.wave ? (
        <LakeWaveRing
          {...gestures.wave}
          color={lakeSceneColors.warmRipple}
          key={gestures.wave.id}
          onDone={gestures.endWave}
        />
      ) : null}
      {people.map(({ item, isLeaving, onGone }) => (
        <LakeLight
          {...lookOf(item.light, item.tint)}
          arrivalFrom={arrivals?.get(item.pid)}
          inPlace={!isSettled && !isEntering}
          key={item.key}
          leaveMs={item.placeKey === placeKey ? undefined : PLACE_LEAVE_MS}
          leaving={isLeaving}
          onLeft={onGone}
          phase={phaseFor(item.pid)}
          slot={item.slot}
          speaking={item.pid === speakingPid}
          state={item.state}
          touch={gestures.touches[item.pid]}
        />
      ))}
      {scene.self ? (
        <LakeLight
          {...own}
          inPlace
          phase={phaseFor(SELF)}
          placeKind={`${placeKind} ${scene.self.id}`}
          ripple={gestures.touches[SELF]?.id}
          seat={!self.lit}
          slot={scene.self}
          state={self.state ?? "focus"}
          touch={gestures.touches[SELF]}
          warmth={self.lit}
        />
      ) : null}
      <LakeSelfMark isDark={isDark} motion={motion} slot={isSeatKnown ? null : scene.self} />
      {gestures.gifts.map((gift) => (
        <LakeGiftLight
          color={own.color}
          from={gift.from}
          key={gift.id}
          onArrive={() => gestures.land(gift)}
          to={gift.to}
        />
      ))}
    </>
  );
}
