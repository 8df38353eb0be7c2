import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { PosePictures, WeekPose } from "@/companion/figure/weekPosePictures";
import { PlantPicture } from "@/garden/art/PlantPicture";
import { AnimatedPicture } from "@/platform/view/AnimatedPicture";

export const WEEK_POSE_MOVE_MS = { calm: 2780, wave: 1300, gift: 3950 } as const;
/** An animated picture does not tell its end, and may lag a little. */
const END_MARGIN_MS = 150;

interface Props {
  pose: WeekPose;
  pictures: PosePictures;
  moving: boolean;
  /** The still picture has loaded, or failed to. */
  onLoad(): void;
}

/** The companion of a week's scene, who strikes the pose once and then holds it. */
export function WeekWyla({ pose, pictures, moving, onLoad }: Props) {
  const wish = `${pose} ${moving}`;
  const [state, setState] = useState({ wish, phase: moving ? "waiting" : "posed" });
  if (state.wish !== wish) setState({ wish, phase: moving ? "waiting" : "posed" });
  const isPlaying = state.phase === "playing";

  useEffect(() => {
    if (!isPlaying) return;
    const timer = setTimeout(
      () => setState({ wish, phase: "posed" }),
      WEEK_POSE_MOVE_MS[pose] + END_MARGIN_MS,
    );
    return () => clearTimeout(timer);
  }, [isPlaying, pose, wish]);

  return (
    <>
      <PlantPicture
        contentFit="contain"
        onError={onLoad}
        onLoad={onLoad}
        source={pictures.still}
        style={isPlaying && styles.hidden}
      />
      {state.phase === "posed" ? null : (
        <View style={[StyleSheet.absoluteFill, !isPlaying && styles.hidden]}>
          <AnimatedPicture
            onError={() => setState({ wish, phase: "posed" })}
            onShown={() => setState((now) => (now.phase === "waiting" ? { ...now, phase: "playing" } : now))}
            playing
            source={pictures.moving}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({ hidden: { opacity: 0 } });
