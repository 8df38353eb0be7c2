import { clamp } from "@/core/clamp";

/** A base shows until another takes over; only "idle" has more than one frame. */
export type BaseClip = "rest" | "idle" | "seat" | "heed";

/** A shot plays once over the base, for this long. */
export const VIDEO_WYLA_CLIP_MS = {
  blink: 3150,
  smile: 2750,
  wave: 3500,
  celebrate: 3500,
  glance: 3900,
  listen: 6150,
  ponder: 6150,
  relax: 5150,
  read: 4150,
  look: 4150,
  gaze: 3260,
  regard: 3250,
  beam: 4150,
  close: 6150,
  open: 6150,
  up: 1500,
  down: 1500,
} as const;

export type ShotClip = keyof typeof VIDEO_WYLA_CLIP_MS;
export type WylaClip = BaseClip | ShotClip;
export type Book = "open" | "shut";

export const VIDEO_WYLA_FADE_MS = 350;
/** The longest wait for a new base's first frame. */
export const VIDEO_WYLA_SWAP_TIMEOUT_MS = 400;
export const VIDEO_WYLA_LISTEN_DELAY_MS = 600;
export const VIDEO_WYLA_CLOSE_DELAY_MS = 800;
export const VIDEO_WYLA_HEED_HOLD_MS = 1200;
/** A request that has waited this long behind a shot is stale. */
export const VIDEO_WYLA_DEFERRED_MS = 10_000;
export const VIDEO_WYLA_WATCH_MS = { start: 6000, min: 150_000, max: 270_000 } as const;

/** What he does on each base when nothing else happens, and after how long. */
export const IDLE_SHOTS = {
  rest: { clip: "blink", min: 10_000, max: 16_000 },
  idle: { clip: "relax", min: 45_000, max: 90_000 },
  seat: { clip: "read", min: 18_000, max: 30_000 },
} as const;

export function randomWait({ min, max }: { min: number; max: number }, random: number): number {
  return Math.round(min + clamp(random, 0, 1) * (max - min));
}

const MOVE_CLIPS: Record<string, ShotClip> = {
  smile: "smile",
  wave: "wave",
  cheer: "celebrate",
  clap: "celebrate",
  ponder: "ponder",
  stretch: "relax",
  yawn: "relax",
};

export function videoWylaMoveClip(id: string): ShotClip | null {
  return MOVE_CLIPS[id] ?? null;
}

export function videoWylaYieldsToVoice(clip: WylaClip): boolean {
  return ["listen", "ponder", "relax", "blink", "read", "look"].includes(clip);
}

const WHILE_READING: Partial<Record<ShotClip, ShotClip>> = {
  read: "read",
  look: "look",
  gaze: "gaze",
  blink: "read",
  glance: "gaze",
  smile: "up",
  celebrate: "up",
  wave: "look",
};

/** What a gesture becomes with the book on his lap. */
export function videoWylaSeatedShot(clip: ShotClip, book: Book, heeding = false): ShotClip | null {
  if (["close", "open", "up", "down", "beam", "regard"].includes(clip)) return clip;
  if (book !== "open") return null;
  if (heeding) return clip === "smile" || clip === "celebrate" ? "beam" : null;
  return WHILE_READING[clip] ?? null;
}

export const VIDEO_WYLA_BREATH = {
  periodMs: 4800,
  inhale: 0.4,
  rise: 0.007,
  widen: 0.002,
  easeMs: 1200,
} as const;

/** How deep the breath is at that time, from 0 to 1. */
export function videoWylaBreath(elapsedMs: number): number {
  const { periodMs, inhale } = VIDEO_WYLA_BREATH;
  const phase = (((elapsedMs % periodMs) + periodMs) % periodMs) / periodMs;
  const ease = (share: number) => (1 - Math.cos(Math.PI * share)) / 2;
  return phase < inhale ? ease(phase / inhale) : 1 - ease((phase - inhale) / (1 - inhale));
}
