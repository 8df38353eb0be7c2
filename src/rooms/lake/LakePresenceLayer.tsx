/*
 * Joins the drawn lights with what can be opened from them: tap labels, the list of people and the
 * room's table. The lights are only a picture, and presses land on a separate layer of targets,
 * which toggles a label or opens the list. Labels and list offer a glow through the same glowFor,
 * so both stop offering it to a person at the same time. While the user is away, labels, list and
 * table are all hidden, though their state is kept.
 */
import { Animated, StyleSheet, View } from "react-native";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { serverNow } from "@/rooms/client/roomsClient";
import type { LakePerson } from "@/rooms/contract/lake";
import { goalProgress } from "@/rooms/labels/goalProgress";
import { useLingering } from "@/rooms/lights/useLingering";
import { LakePresenceList } from "@/rooms/people/LakePresenceList";
import { glowAction, isHost, personLabel } from "@/rooms/people/personWords";
import type { LakeScene } from "@/rooms/scene/buildLakeScene";
import { roomLightTint } from "@/rooms/scene/lakeLightLook";
import { ownTable } from "@/rooms/table/ownTable";
import { useOwnTable } from "@/rooms/table/useOwnTable";
import type { LakeLayer } from "./lakeLayer";
import { LakeLights } from "./LakeLights";
import { LakeTapLabel } from "./LakeTapLabel";
import { LakeTargets } from "./LakeTargets";
import { SELF, useLakeGestures } from "./useLakeGestures";
import { useTapLabel } from "./useTapLabel";

/**
 * Its module is loaded by a dynamic import, apart from this one.
 */
const RoomTable = lazyDialog(() => import("@/rooms/table/RoomTable"), "RoomTable");

interface Props {
  layer: LakeLayer;
  scene: LakeScene;
  speakingPid: string | null;
  isListOpen: boolean;
  onListOpenChange(isOpen: boolean): void;
}

/** The lights, and all that a tap on them opens. */
export function LakePresenceLayer({ layer, scene, speakingPid, isListOpen, onListOpenChange }: Props) {
  const { view, placeKey, covered, isAway, motion, stage, onSendGlow, glowedPids } = layer;
  // Null when there is no table for this place; nothing of the table is then rendered.
  const table = useOwnTable(placeKey);
  // Leaving forgets the table, while dismissing keeps it with isOpen set to false, so its session
  // is still at hand. The list is closed as well: it is hidden while the table is open, and would
  // otherwise show again as soon as the table goes.
  function closeTable(isLeaving: boolean) {
    onListOpenChange(false);
    ownTable.set(table && !isLeaving ? { ...table, isOpen: false } : null);
  }
  const room = view?.room;
  const taps = useTapLabel(scene);
  // Needs tellOf from the tap labels, so useTapLabel has to come first.
  const gestures = useLakeGestures(layer, scene, taps.tellOf);
  // An empty array makes a label leave and not vanish: it stays in the result until it has faded.
  // Opening the list, a cover or being away all send it off.
  const labels = useLingering(taps.label && !covered && !isAway && !isListOpen ? [taps.label] : []);
  // Adds the room's live state to the scene's landmark. The goal's share stays empty for a room
  // without a goal, and the number of waiting requests is passed on only to a host.
  const landmark =
    scene.landmark && room
      ? {
          ...scene.landmark,
          tint: roomLightTint(room),
          goalShare: room.goal && goalProgress(room.goal).share,
          waiting: isHost(room.role) ? room.requestsCount : 0,
        }
      : null;
  // Gathers the people who waved to the user from two sources, the view's glows and the flag on
  // those near; the set takes care of a person named by both.
  const wavedPids = new Set([
    ...(view?.glows.map((glow) => glow.pid) ?? []),
    ...(view?.near.filter((person) => person.glowedYou).map((person) => person.pid) ?? []),
  ]);

  // The label goes first, so it does not cover the gift that flies from the user's light to the
  // person's. The flight does not wait for onSendGlow to report back.
  function sendGlow(person: LakePerson) {
    taps.hide();
    gestures.sendGift(SELF, person.pid);
    onSendGlow?.(person);
  }
  // Null means that no glow is offered: there is no person, sending is not possible here, or the
  // person is already in glowedPids. The action is told whether that person waved first.
  const glowFor = (person: LakePerson | null) =>
    person && onSendGlow && !glowedPids.includes(person.pid)
      ? glowAction(person, wavedPids.has(person.pid), () => sendGlow(person))
      : null;

  // Under a cover the targets are removed but the lights stay, faded by the layer's shown value. A
  // label without fixed text gets a function, so its words are worked out when called, with the
  // time passed since the view's server time. The table is keyed by its session's start, so a new
  // session mounts a fresh one.
  return (
    <>
      <Animated.View aria-hidden style={[styles.lights, { opacity: layer.shown }]}>
        <LakeLights
          gestures={gestures}
          landmark={landmark}
          layer={layer}
          scene={scene}
          speakingPid={speakingPid}
        />
      </Animated.View>
      {covered ? null : (
        <LakeTargets
          landmark={landmark}
          onOpenList={() => onListOpenChange(true)}
          onPressLight={taps.toggle}
          scene={scene}
        />
      )}
      {labels.length > 0 ? (
        <AppPortal>
          <View style={styles.labels}>
            {labels.map(({ item: { key, slot, person, text }, ...leaving }) => (
              <LakeTapLabel
                {...leaving}
                action={glowFor(person)}
                frame={stage.frame}
                key={key}
                motion={motion}
                slot={slot}
                text={
                  text ?? (() => (person && view ? personLabel(person, serverNow() - view.serverNow) : ""))
                }
              />
            ))}
          </View>
        </AppPortal>
      ) : null}
      {view ? (
        <LakePresenceList
          glowedPids={glowedPids}
          glowFor={glowFor}
          onDismiss={() => onListOpenChange(false)}
          onHide={layer.onHidePerson}
          onOpenHostOptions={layer.onOpenHostOptions}
          onRequestsChanged={layer.onRequestsChanged}
          self={layer.self}
          view={view}
          visible={isListOpen && !isAway && !table?.isOpen}
          wavedPids={wavedPids}
        />
      ) : null}
      {table ? (
        <RoomTable
          key={table.session.startsAt}
          onDismiss={() => closeTable(false)}
          onLeave={() => closeTable(true)}
          session={table.session}
          visible={table.isOpen && !isAway}
        />
      ) : null}
    </>
  );
}

/**
 * The lights take no touches and are clipped to the lake; the labels' container lets touches
 * through everywhere except on a label.
 */
const styles = StyleSheet.create({
  lights: { inset: 0, overflow: "hidden", pointerEvents: "none", position: "absolute" },
  labels: { inset: 0, pointerEvents: "box-none", position: "absolute" },
});
