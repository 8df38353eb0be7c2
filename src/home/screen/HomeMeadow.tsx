import { useTheme } from "react-native-paper";
import { LakeCoverLayer } from "@/core/background/LakeCoverLayer";
import { useAppActive } from "@/core/state/useAppActive";
import { IsletMeadow } from "@/garden/meadow/IsletMeadow";
import { useIsletMeadow } from "@/garden/meadow/useIsletMeadow";
import { useHome } from "@/home/session/useHome";
import { useIsSummaryOpen } from "./useIsSummaryOpen";

/** The week's flowers on the lake's islet, for as long as a quiet focus shows it. */
export function HomeMeadow() {
  const { quiet, timer, isFocused } = useHome();
  const { dark } = useTheme();
  const isAppActive = useAppActive();
  const isSummaryOpen = useIsSummaryOpen();
  const resting = timer.phase !== "focus";
  const { scene, flowerDrawn } = useIsletMeadow({
    active: quiet.isOn,
    inView: quiet.isShown && isFocused && isAppActive && !isSummaryOpen,
    potId: null,
    resting,
  });
  const tone = { dark, resting };
  return (
    <LakeCoverLayer>
      {(transform) =>
        scene ? (
          <>
            <IsletMeadow
              layer="behind"
              onDrawn={flowerDrawn}
              scene={scene}
              tone={tone}
              transform={transform}
            />
            <IsletMeadow
              layer="front"
              onDrawn={flowerDrawn}
              scene={scene}
              tone={tone}
              transform={transform}
            />
          </>
        ) : null
      }
    </LakeCoverLayer>
  );
}
