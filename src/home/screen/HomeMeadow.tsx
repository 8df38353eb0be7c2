/*
 * Draws the islet's flowers in two layers around the picture of the pot, all inside the layer that
 * follows the lake's cover. The scene is worked out by useIsletMeadow from the quiet state, the
 * timer's phase and the pot. The resulting meadow is also published in potScene, where others can
 * read it for as long as this component is mounted.
 */
import { useEffect } from "react";
import { useTheme } from "react-native-paper";
import { LakeCoverLayer } from "@/core/background/LakeCoverLayer";
import { useSignal } from "@/core/state/signal";
import { useAppActive } from "@/core/state/useAppActive";
import { IsletMeadow } from "@/garden/meadow/IsletMeadow";
import { useIsletMeadow } from "@/garden/meadow/useIsletMeadow";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { PotPicture } from "@/home/companion/PotPicture";
import { useHome } from "@/home/session/useHome";
import { useIsSummaryOpen } from "./useIsSummaryOpen";

/** The week's flowers on the lake's islet, for as long as a quiet focus shows it. */
export function HomeMeadow() {
  const { quiet, timer, isFocused, potScene } = useHome();
  const { dark } = useTheme();
  const isAppActive = useAppActive();
  const isSummaryOpen = useIsSummaryOpen();
  const resting = timer.phase !== "focus";
  const hasPot = useGrowthStore(({ state }) => state.display !== "hidden");
  const potId = useSignal(potScene.potId);
  // An unknown id and a missing one both reach the hook as null. The difference has to be made in
  // active, which waits for the id unless the pot is hidden.
  const meadow = useIsletMeadow({
    // Before the pot is known, its flower would stand on the islet for a moment.
    active: quiet.isOn && (potId !== undefined || !hasPot),
    inView: quiet.isShown && isFocused && isAppActive && !isSummaryOpen,
    potId: potId ?? null,
    resting,
  });
  // Published after the render, not during it. The cleanup sets null before each new meadow and on
  // unmount, so no reader keeps an outdated one.
  useEffect(() => {
    potScene.meadow.set(meadow);
    return () => potScene.meadow.set(null);
  }, [meadow, potScene]);

  // Later siblings are painted over earlier ones, hence the order: flowers behind, pot, flowers in
  // front. The pot is drawn even while there is no scene.
  const { scene, flowerDrawn } = meadow;
  const tone = { dark, resting };
  return (
    <LakeCoverLayer>
      {(transform) => (
        <>
          {scene && (
            <IsletMeadow
              layer="behind"
              onDrawn={flowerDrawn}
              scene={scene}
              tone={tone}
              transform={transform}
            />
          )}
          <PotPicture />
          {scene && (
            <IsletMeadow
              layer="front"
              onDrawn={flowerDrawn}
              scene={scene}
              tone={tone}
              transform={transform}
            />
          )}
        </>
      )}
    </LakeCoverLayer>
  );
}
