import { createContext, type ReactNode, use, useLayoutEffect, useState } from "react";
import { Animated } from "react-native";
import { useFade } from "@/companion/speech/useFade";
import { Frozen } from "./Frozen";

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

/** Keeps the live figure unseen until its pictures are there, then fades it in. */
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
  const opacity = useFade(reveal, {
    inMs: REVEAL_MS,
    still: !reveal || !masked || reduceMotion,
    onSettled: setRevealed,
  });

  const isReady = revealed && !held;
  useLayoutEffect(() => {
    onReady?.(isReady);
    return () => onReady?.(false);
  }, [isReady, onReady]);

  return (
    <PresentationContext value={{ revealed, held, onImageLoad: () => setReveal(true) }}>
      <Animated.View style={{ width, height, opacity }} testID="wyla-presentation">
        <Frozen isFrozen={held} value={children}>
          {(shown) => shown}
        </Frozen>
      </Animated.View>
    </PresentationContext>
  );
}
