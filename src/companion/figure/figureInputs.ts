export const LIVE_MOVES = ["stretch", "cheer", "clap", "wave", "ponder", "yawn"] as const;

/** A gesture; a new key asks for it anew. */
export interface WylaMove {
  id: (typeof LIVE_MOVES)[number] | "smile";
  key: number;
}

export type FigurePosture = "standing" | "seated" | "moving";

export interface FigureInputs {
  /** Otherwise it stands still and starts nothing. */
  live: boolean;
  calm: boolean;
  speaking: boolean;
  /** Turning on, it celebrates. */
  joyful: boolean;
  /** The user attends to it. */
  facing: boolean;
  /** Each change asks for a glance at the pot. */
  potGlance: number;
  move: WylaMove | null;
  hidePot: boolean;
  /** It sits down to read while `working`. */
  seated: boolean;
  working: boolean;
  /** It neither sits down nor gets up while live. */
  holdPosture: boolean;
}
