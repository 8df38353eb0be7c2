/*
 * Translates the portrait's props into the inputs of a figure that animates itself, and places the
 * overlay and the spark so that they fit its posture. The frame gets the size, the app's state and
 * the readiness callback, while the figure inside gets the posture inputs and a flag that says
 * whether it may run. While the portrait is held, that flag is off and the inputs go through
 * Frozen.
 */
import { StyleSheet, View } from "react-native";
import { Frozen } from "@/companion/figure/Frozen";
import { type Artwork, placeArtwork } from "./artwork";
import { useAfterChange } from "./motions";
import type { SettledPortraitProps } from "./portraitProps";
import { Spark } from "./Spark";

/** How long he looks at the user after a touch. */
const ACKNOWLEDGE_MS = 2200;

/** Hands the portrait's state to a figure that moves by itself, and lays the plant over it. */
export function LivePortrait(props: SettledPortraitProps & { figure: NonNullable<Artwork["figure"]> }) {
  const { artwork, figure, size, active, isInFront, reduceMotion, retained = false, held = false } = props;
  const {
    speaking = false,
    attentive = false,
    lifting = false,
    calm = false,
    seated = false,
    move = null,
  } = props;
  const { height, point } = placeArtwork(artwork, size);
  const isAcknowledging = useAfterChange(props.acknowledged, ACKNOWLEDGE_MS);
  // Also rules the spark, so reduced motion stops both.
  const mayMove = isInFront && !reduceMotion;
  const attends = attentive || speaking || isAcknowledging;
  // Under power saving this alone lets the figure run: it moves when he attends, lifts or has a
  // move to make, and otherwise rests.
  const isEngaged = attends || lifting || move !== null;
  // An explicit false stays false; only a missing value falls back to calm.
  const working = props.working ?? calm;

  const { pot } = figure.seated;
  // The pot's place is in fractions, so it is multiplied by width and height, whereas chest and
  // soil are picture pixels and go through point.
  const foot = { left: pot.x * size, top: pot.y * height };
  const potScale = seated ? pot.scale : 1;
  // The spark must start from where his chest is in the posture shown.
  const chest = seated && working ? figure.seated.chest : artwork.chest;
  const soil = artwork.soil && point(artwork.soil);

  const inputs = {
    calm,
    speaking,
    joyful: lifting,
    facing: attends || (props.turned ?? false),
    potGlance: props.potGlance ?? 0,
    move,
    hidePot: props.hidePot ?? false,
    seated,
    working,
    holdPosture: props.holdPosture ?? false,
  };
  // The overlay is scaled about the pot's foot, so the foot stays put while the plant shrinks or
  // grows. The spark lies outside that view and has to repeat the sum for its target: with the
  // foot at 50, the soil at 60 and a scale of 0.8 it lands at 58. A held portrait keeps its frame
  // active although the figure itself no longer runs.
  return (
    <figure.Frame
      active={(active || retained || held) && isInFront}
      away={!isInFront}
      height={height}
      masked={!props.fadeEntrance}
      onReady={props.onPresentationReady}
      reduceMotion={reduceMotion}
      width={size}
    >
      <Frozen isFrozen={held} value={inputs}>
        {(shown) => (
          <figure.Render
            {...shown}
            dark={props.dark}
            height={height}
            live={(active || retained) && !held && mayMove && (!props.powerSaving || isEngaged)}
            onPosture={props.onPosture}
            width={size}
          />
        )}
      </Frozen>
      <View
        style={[
          StyleSheet.absoluteFill,
          { transformOrigin: [foot.left, foot.top, 0], transform: [{ scale: potScale }] },
        ]}
      >
        {props.overlay}
      </View>
      {chest && soil ? (
        <Spark
          count={props.spark ?? 0}
          from={point(chest)}
          mayMove={mayMove}
          to={{
            left: foot.left + (soil.left - foot.left) * potScale,
            top: foot.top + (soil.top - foot.top) * potScale,
          }}
        />
      ) : null}
    </figure.Frame>
  );
}
