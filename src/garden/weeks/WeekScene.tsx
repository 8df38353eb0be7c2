/*
 * Paints a week's islet in layers, from the lake at the back to the front half of the meadow.
 * Places are kept in the pixels of the lake's picture and pass through `placeBox` with the
 * caller's transform, so one scene serves both the list and the large picture. The order of the
 * elements is the order of painting, so moving one changes what covers what. The lake and the
 * companion each set a flag, and the two together trigger `onLoad`.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { VIDEO_WYLA_CANVAS, VIDEO_WYLA_FEET, VIDEO_WYLA_SEAT_FEET } from "@/companion/figure/videoWylaBox";
import { type WeekPose, weekPosePictures } from "@/companion/figure/weekPosePictures";
import { flowerFrameSet, openFlowerImage } from "@/garden/art/flowerFrameSet";
import { flowerStills } from "@/garden/art/flowerStills";
import { PlantPicture } from "@/garden/art/PlantPicture";
import type { MeadowPlacement } from "@/garden/meadow/assignMeadowSlots";
import { IsletMeadow } from "@/garden/meadow/IsletMeadow";
import { isletMeadowArt } from "@/garden/meadow/isletMeadowArt";
import { type Box, placeBox, type SceneTransform } from "@/garden/meadow/meadowArt";
import { SoftEllipse } from "@/garden/meadow/SoftEllipse";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import backdrop from "@assets/images/lake-shore-loop-poster.jpg";
import pot from "@assets/wyla3d-live/wyla-pot-light.webp";
import { WeekWyla } from "./WeekWyla";
import { weekWylaScene } from "./weekWylaScene";

/**
 * Depends on constants alone, so it is worked out once, when the module loads.
 */
const STAGE = weekWylaScene();
/**
 * A band 26 high that starts 17 above the pot's lower edge and so reaches 9 below it. With the
 * pot's top at 796.24 and its height 145.82, the edge is at 942.06 and the band runs from 925.06
 * to 951.06.
 */
const UNDER_POT = { ...STAGE.pot, top: STAGE.pot.top + STAGE.pot.height - 17, height: 26 };
const LAKE = { left: 0, top: 0, ...isletMeadowArt.frame };
/**
 * Fixed, so the meadow of a past week does not change with the app's theme.
 */
const DAYLIGHT = { dark: false, resting: false };
const SHADOW_STOPS = [
  [0, 0.55],
  [0.5, 0.26],
  [1, 0],
] as const;

interface Props {
  placed: readonly MeadowPlacement[];
  pose: WeekPose;
  star: GrowthPlant;
  transform: SceneTransform;
  moving?: boolean;
  /** Once, when the lake and the companion are in. */
  onLoad?: () => void;
}

/** A past week on its islet. Its parent clips it. */
export function WeekScene({ placed, pose, star, transform, moving = false, onLoad }: Props) {
  const pictures = weekPosePictures[pose];
  const [hasBackdrop, setHasBackdrop] = useState(false);
  const [hasFigure, setHasFigure] = useState(false);
  // A lake picture that fails to load sets its flag too, so an error there cannot hold back
  // `onLoad`. Neither flag is ever cleared.
  const isLoaded = hasBackdrop && hasFigure;
  // Reaches the newest `onLoad` without making it a dependency, so a parent that passes a new
  // function on each render does not set off a second call.
  const tellLoaded = useEffectEvent(() => onLoad?.());
  useEffect(() => {
    if (isLoaded) tellLoaded();
  }, [isLoaded]);

  const meadow = { scene: { placed }, tone: DAYLIGHT, transform };
  const figure = placeBox(STAGE.wyla, transform);
  // When there are no frames for this species and colour, the pot is drawn without a flower.
  const frames = flowerFrameSet(flowerStills, star.look.species, star.look.color);
  return (
    <View style={styles.scene}>
      <At box={placeBox(LAKE, transform)}>
        <PlantPicture
          onError={() => setHasBackdrop(true)}
          onLoad={() => setHasBackdrop(true)}
          source={backdrop}
        />
      </At>
      <IsletMeadow {...meadow} layer="behind" />
      <Shadow box={underFeet(figure, pose)} />
      <Shadow box={placeBox(UNDER_POT, transform)} />
      <At box={placeBox(STAGE.pot, transform)}>
        <PlantPicture source={pot} />
      </At>
      {frames ? (
        <At box={placeBox(STAGE.flower, transform)}>
          <PlantPicture source={openFlowerImage(frames, star.look.dew, false)} />
        </At>
      ) : null}
      <At box={figure}>
        <WeekWyla moving={moving} onLoad={() => setHasFigure(true)} pictures={pictures} pose={pose} />
      </At>
      <IsletMeadow {...meadow} layer="front" />
    </View>
  );
}

function At({ box, children }: { box: Box; children: ReactNode }) {
  return <View style={[styles.placed, box]}>{children}</View>;
}

/**
 * Finds the box of the companion's shadow, centred on the feet point of its pose. For feet 100
 * wide it is 150 by 42 in the figure's own pixels, reaching 75 to each side and 21 above and
 * below.
 */
function underFeet(figure: Box, pose: WeekPose): Box {
  const feet = pose === "calm" ? VIDEO_WYLA_SEAT_FEET : VIDEO_WYLA_FEET;
  const width = 1.5 * feet.width;
  const height = 0.42 * feet.width;
  // Leads from the figure's source pixels to its box on screen. The scale is taken from the width
  // and serves the height too, so the box must keep the canvas's proportions or the shadow leaves
  // the feet.
  const clip = {
    scale: figure.width / VIDEO_WYLA_CANVAS.source.width,
    offsetX: figure.left,
    offsetY: figure.top,
  };
  return placeBox({ left: feet.x - width / 2, top: feet.y - height / 2, width, height }, clip);
}

function Shadow({ box }: { box: Box }) {
  return (
    <At box={box}>
      <SoftEllipse color="#12201A" height={box.height} stops={SHADOW_STOPS} width={box.width} />
    </At>
  );
}

/**
 * `pointerEvents` lets presses pass through the scene to the button that holds it.
 */
const styles = StyleSheet.create({
  scene: { inset: 0, pointerEvents: "none", position: "absolute" },
  placed: { position: "absolute" },
});
