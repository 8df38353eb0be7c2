import type { ReactNode } from "react";
import type { FigurePosture, WylaMove } from "@/companion/figure/figureInputs";
import type { Artwork } from "./artwork";
import type { EyeLight } from "./aura";

export interface PortraitProps {
  /** It blinks, breathes and reacts. */
  active: boolean;
  /** The standing picture unless given. */
  artwork?: Artwork;
  /** The width. */
  size?: number;
  speaking?: boolean;
  /** It leans toward the user. */
  attentive?: boolean;
  /** Slower blinks, and no breathing. */
  calm?: boolean;
  /** A lift of joy. */
  lifting?: boolean;
  /** Each change is a nod. */
  acknowledged?: number;
  /** Each change sends a spark into the pot. */
  spark?: number;
  /** The plant in the pot. */
  overlay?: ReactNode;
  /** Whether there is anything to be seen yet. */
  onPresentationReady?(isReady: boolean): void;

  // Of a still picture only.
  closed?: boolean;
  eyeLight?: Partial<EyeLight>;
  expression?: string;

  // Of a live figure only.
  /** It stays live while not active. */
  retained?: boolean;
  /** It stays as it was when this began. */
  held?: boolean;
  /** The caller fades it in, so it needs no reveal of its own. */
  fadeEntrance?: boolean;
  move?: WylaMove | null;
  potGlance?: number;
  hidePot?: boolean;
  dark?: boolean;
  seated?: boolean;
  working?: boolean;
  /** It faces the user. */
  turned?: boolean;
  holdPosture?: boolean;
  onPosture?(posture: FigurePosture | null): void;
}

/** What the portrait has settled for the two kinds of figure. */
export interface SettledPortraitProps extends PortraitProps {
  artwork: Artwork;
  size: number;
  isInFront: boolean;
  reduceMotion: boolean;
  powerSaving: boolean;
}
