import { recordings } from "./recordings";

/** Words for the device's voice. A wrapper, because a bundled file is a plain text in the browser. */
export interface SpokenSource {
  speak: string;
}

/** A bundled file, the address of a downloaded one, or words. */
export type ClipSource = number | string | SpokenSource;

/** A line of speech. */
export interface Clip {
  source: ClipSource;
  /** In seconds. */
  duration: number;
  transcript: string;
}

export function isSpoken(source: ClipSource): source is SpokenSource {
  return typeof source === "object" && "speak" in source;
}

/**
 * The line recorded as `assets/sounds/<path>.m4a`, with its measured length. Without that file the
 * device speaks the transcript, and `duration` times its written form.
 */
export function createClip(path: string, duration: number, transcript: string): Clip {
  return { source: { speak: transcript }, duration, ...recordings[path], transcript };
}
