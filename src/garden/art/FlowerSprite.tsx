import { useEffect, useEffectEvent, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { DEFAULT_LOOK, type FlowerLook } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";
import { clampProgress, type FlowerFrameManifest, flowerFrameSet, openFlowerImage } from "./flowerFrameSet";
import type { SilhouetteTone } from "./flowerPalette";
import { FlowerSpriteArtwork } from "./FlowerSpriteArtwork";
import { PreparedFlowerBloom } from "./PreparedFlowerBloom";
import { useFlowerFrames } from "./useFlowerFrames";

export interface FlowerSpriteProps extends Partial<FlowerLook> {
  size: number;
  stage?: PlantStage;
  seed?: boolean;
  /** 0 is the bud, 1 the open flower. */
  bloomProgress?: number;
  /** A new key plays the bloom once. */
  playKey?: string | null;
  /** Once for each play, whatever fails. */
  onBloomEnd?: () => void;
  /** A new key lets the open flower glint once. */
  glintKey?: string | null;
  /** The head large, on a short stem. */
  portrait?: boolean;
  silhouette?: SilhouetteTone;
  faded?: boolean;
  /** A drawn plant stands on its shadow. */
  ground?: boolean;
  manifest?: FlowerFrameManifest;
  /** The look in which the bud is expected to open; its frames are loaded ahead. */
  prepareLook?: FlowerLook;
  /** The id of that plant. */
  prepareKey?: string;
}

/** Every plant of the garden: a square with the root at the middle of its lower edge. */
export function FlowerSprite({
  size,
  species = DEFAULT_LOOK.species,
  color = DEFAULT_LOOK.color,
  dew = DEFAULT_LOOK.dew,
  stage: givenStage,
  seed = false,
  bloomProgress,
  playKey = null,
  onBloomEnd,
  glintKey = null,
  portrait = false,
  silhouette,
  faded = false,
  ground = false,
  manifest: givenManifest,
  prepareLook,
  prepareKey,
}: FlowerSpriteProps) {
  const stage = givenStage ?? 4;
  const look = { species, color, dew };
  const progress = clampProgress(bloomProgress);
  const bundled = useFlowerFrames(!givenManifest && (prepareLook !== undefined || progress < 1));
  const manifest = givenManifest ?? bundled;
  // A key that is there from the start has been played before.
  const [first] = useState({ playKey, glintKey });
  const newPlayKey = prepareLook || playKey !== first.playKey ? playKey : null;

  // The real flower goes before the forecast.
  const coming = givenStage === 4 || !prepareLook ? look : prepareLook;
  const canBloom = !seed && !silhouette && (stage === 4 || prepareLook !== undefined);
  const set = canBloom ? flowerFrameSet(manifest, coming.species, coming.color) : null;
  const identity = [
    prepareKey,
    coming.species,
    coming.color,
    coming.dew,
    portrait,
    size,
    set?.bloom.length,
  ].join();
  const [presented, setPresented] = useState<string | null>(null);
  // It stays while it shows the flower: handing over to another picture would blink.
  const hasPlayer = set !== null && (prepareLook !== undefined || playKey !== null || presented === identity);
  if (presented !== null && (!hasPlayer || presented !== identity)) setPresented(null);

  const endPlay = useEndOnce(newPlayKey, onBloomEnd);
  const isUnplayable = !hasPlayer && (stage !== 4 || !canBloom);
  const endAtOnce = useEffectEvent(endPlay);
  useEffect(() => {
    if (isUnplayable && newPlayKey !== null) endAtOnce();
  }, [isUnplayable, newPlayKey]);

  return (
    <View style={[styles.sprite, { height: size, width: size }, faded && styles.faded]}>
      <View style={[StyleSheet.absoluteFill, presented === identity && styles.hidden]}>
        <FlowerSpriteArtwork
          glintKey={hasPlayer || glintKey === first.glintKey ? null : glintKey}
          ground={ground}
          look={look}
          manifest={manifest}
          onBloomEnd={endPlay}
          playKey={hasPlayer || isUnplayable ? null : newPlayKey}
          portrait={portrait}
          progress={progress}
          seed={seed}
          silhouette={silhouette}
          size={size}
          stage={hasPlayer && stage === 4 ? 3 : stage}
        />
      </View>
      {hasPlayer ? (
        <PreparedFlowerBloom
          glintKey={glintKey}
          key={identity}
          onBloomEnd={endPlay}
          onPresentation={(isPresenting) => setPresented(isPresenting ? identity : null)}
          open={stage === 4 && progress === 1}
          playKey={newPlayKey}
          set={set}
          source={openFlowerImage(set, coming.dew, portrait)}
        />
      ) : null}
    </View>
  );
}

/** A player that replaces another, for a new size, meets the same key again. */
function useEndOnce(playKey: string | null, onBloomEnd: (() => void) | undefined): () => void {
  const ended = useRef<string | null>(null);
  useEffect(() => () => void (ended.current = null), [playKey]);
  return () => {
    if (ended.current === playKey) return;
    ended.current = playKey;
    onBloomEnd?.();
  };
}

const styles = StyleSheet.create({
  sprite: { pointerEvents: "none" },
  faded: { opacity: 0.42 },
  hidden: { opacity: 0 },
});
