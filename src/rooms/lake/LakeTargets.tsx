/*
 * Lays transparent pressable areas over the drawn lights, so that touch and screen readers have
 * real buttons to work with. The landmark and the user's own light both open the list, while
 * traces and nearby people report their key through `onPressLight`. The areas come from the same
 * slots that the scene is drawn from, and `Target` turns each one into a button.
 */
import { Pressable } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { footprint, type LakeSlot, type Rect } from "@/rooms/geometry/lakeSlot";
import { landmarkFootprint } from "@/rooms/geometry/landmarkPlaces";
import { landmarkA11y, type LandmarkState } from "@/rooms/lights/LakeLandmark";
import { boxAt } from "@/rooms/lights/LightPicture";
import { personA11y } from "@/rooms/people/personWords";
import type { LakeScene } from "@/rooms/scene/buildLakeScene";

/**
 * The least width and height of a button. Each side is raised on its own: an area of 30 by 60
 * becomes 44 by 60.
 */
const LEAST_TARGET = 44;

interface Props {
  scene: LakeScene;
  landmark: LandmarkState | null;
  /** With a person's id or a trace's key. */
  onPressLight(key: string): void;
  onOpenList(): void;
}

/** The unseen buttons over the lights. Each is no larger than the room its light was given, so it takes no control's taps. */
export function LakeTargets({ scene, landmark, onPressLight, onOpenList }: Props) {
  const { lake, lakeHome } = focusRoomsStrings;
  // The key serves both as React's key and as the value reported on a press, so traces and people
  // must not share one.
  const light = (key: string, slot: LakeSlot, label: string) => (
    <Target area={footprint(slot)} key={key} label={label} onPress={() => onPressLight(key)} />
  );
  // Later siblings lie on top in React Native, so where two buttons overlap, a person wins over a
  // trace, and a trace over the user's own light or the landmark.
  return (
    <>
      {landmark ? (
        <Target
          area={landmarkFootprint(landmark.slot)}
          hint={lake.roomListHint}
          label={landmarkA11y(landmark)}
          onPress={onOpenList}
        />
      ) : null}
      {scene.self ? (
        <Target
          area={footprint(scene.self)}
          hint={lakeHome.placeHint}
          label={lake.ownLight}
          onPress={onOpenList}
        />
      ) : null}
      {scene.traces.map(({ key, slot, label }) => (label ? light(key, slot, label) : null))}
      {scene.near.map(({ person, slot }) => light(person.pid, slot, personA11y(person)))}
    </>
  );
}

function Target({
  area,
  label,
  hint,
  onPress,
}: {
  area: Rect;
  label: string;
  hint?: string;
  onPress(): void;
}) {
  // The middle of the area is handed to `boxAt`, so a button that is raised to the least size
  // stays centred on its light.
  const { x, y, width, height } = area;
  return (
    <Pressable
      accessibilityHint={hint}
      aria-label={label}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      role="button"
      style={boxAt(
        x + width / 2,
        y + height / 2,
        Math.max(LEAST_TARGET, width),
        Math.max(LEAST_TARGET, height),
      )}
    />
  );
}
