import { createContext, type ReactNode, use, useLayoutEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useFade } from "@/companion/speech/useFade";
import { WylaScene } from "@/platform/view/wylaScene";
import { Frozen } from "./Frozen";
import { liveWyla } from "./liveWyla";

const REVEAL_MS = 350;

export interface PresentationFrameProps {
  width: number;
  height: number;
  active: boolean;
  /** The app is not in front: what shows is held, and begins anew on the return. */
  away?: boolean;
  reduceMotion: boolean;
  /** The reveal may take its time. */
  masked?: boolean;
  onReady?(isReady: boolean): void;
  children?: ReactNode;
}

interface WylaPresentation {
  /** The figure may move from now on. */
  revealed: boolean;
  held: boolean;
  /** Starts the reveal. */
  onImageLoad(): void;
}

const PresentationContext = createContext<WylaPresentation | null>(null);

export function useWylaPresentation(): WylaPresentation {
  const presentation = use(PresentationContext);
  if (!presentation) throw new Error("Wyla requires its presentation frame");
  return presentation;
}

/** Keeps the live figure unseen until its pictures are there, then reveals it. */
export function WylaPresentationFrame(props: PresentationFrameProps) {
  const { width, height, active, away = false } = props;
  const [slot, setSlot] = useState({ mounted: active && !away, width, height, session: 0, away });
  if (away) {
    if (!slot.away) setSlot({ ...slot, away });
  } else if (slot.away || slot.mounted !== active || slot.width !== width || slot.height !== height) {
    setSlot({ mounted: active, width, height, session: slot.session + Number(slot.away), away });
  }
  if (!slot.mounted) return null;
  // A new size keeps the presentation: the room changes between rounds, and he must not vanish for it.
  return <Presentation {...props} height={slot.height} key={slot.session} width={slot.width} />;
}

function Presentation(props: PresentationFrameProps) {
  const { width, height, away: held = false, reduceMotion, masked = true, onReady, children } = props;
  const [reveal, setReveal] = useState(false);
  const [revealed, setRevealed] = useState(false);

  const isReady = revealed && !held;
  useLayoutEffect(() => {
    onReady?.(isReady);
    return () => onReady?.(false);
  }, [isReady, onReady]);

  return (
    <PresentationContext value={{ revealed, held, onImageLoad: () => setReveal(true) }}>
      <Reveal
        animate={masked && !reduceMotion}
        height={height}
        isDue={reveal}
        onRevealed={setRevealed}
        width={width}
      >
        <Frozen isFrozen={held} value={children}>
          {(shown) => shown}
        </Frozen>
      </Reveal>
    </PresentationContext>
  );
}

interface RevealProps {
  width: number;
  height: number;
  isDue: boolean;
  animate: boolean;
  onRevealed(isRevealed: boolean): void;
  children: ReactNode;
}

const Reveal = WylaScene ? NativeReveal : FadedReveal;

function FadedReveal({ width, height, isDue, animate, onRevealed, children }: RevealProps) {
  const opacity = useFade(isDue, { inMs: REVEAL_MS, still: !isDue || !animate, onSettled: onRevealed });
  return (
    <Animated.View style={{ width, height, opacity }} testID="wyla-presentation">
      {children}
    </Animated.View>
  );
}

let generations = 0;

/** The native view is larger than the figure on every side, which is room for its own play. */
function NativeReveal({ width, height, isDue, animate, onRevealed, children }: RevealProps) {
  const [generation] = useState(() => `wyla-${(generations += 1)}`);
  const Scene = WylaScene!;
  const [left, top] = [width, height].map((side) => ((liveWyla.overscan - 1) * side) / 2) as [number, number];
  return (
    <View style={{ width, height }}>
      <Scene
        animate={animate}
        generation={generation}
        onRevealComplete={({ nativeEvent }) => nativeEvent.generation === generation && onRevealed(true)}
        reveal={isDue}
        style={[styles.scene, { left: -left, top: -top, width: width + 2 * left, height: height + 2 * top }]}
        testID="wyla-presentation"
      >
        <View style={[styles.content, { left, top, width, height }]}>{children}</View>
      </Scene>
    </View>
  );
}

const styles = StyleSheet.create({
  scene: { pointerEvents: "none", position: "absolute" },
  content: { position: "absolute" },
});
