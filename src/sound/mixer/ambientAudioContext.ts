import type { ActiveSounds } from "@/sound/library/activeSounds";

/** What the rest of the app sees of the ambient mix and does with it. */
export interface AmbientAudioContext extends AmbientAudioView, AmbientAudioOperations, SoundCommands {}

export interface AmbientAudioView {
  /** The stored mix is read and its first start is over. */
  isReady: boolean;
  activeSounds: ActiveSounds;
  activeCount: number;
  isMuted: boolean;
  /** An ambient sound can be heard, or the radio plays. */
  isPlaying: boolean;
  isRadioPlaying: boolean;
  /** Something could be resumed, and nothing can be heard. */
  isListeningPaused: boolean;
  isPanelVisible: boolean;
  /** Explains sound that started by itself; null when there is nothing to explain. */
  autoplayHint: "pending" | "shown" | null;
}

interface AmbientAudioOperations {
  openPanel(): void;
  revealAutoplayHint(): void;
  dismissAutoplayHint(): void;
  /** The master volume, 0 to 1. */
  changeVolume(volume: number): void;
  setMuted(muted: boolean): void;
  /** Pauses or resumes all that plays, the radio too; false when there is nothing to pause or resume. */
  toggleListeningPause(): boolean;
  /** Starts the sounds of a break, unless the user has chosen any by now. */
  activateBreakSoundscape(): void;
  /**
   * Starts the soft sound beside an exercise, unless anything plays, is muted or is in focus. Answers the
   * function that ends it and brings back what was before; null when it does not start.
   */
  activateReadinessSoundscape(): (() => void) | null;
  /** Lowers the mix under speech to `level` (0.3 unless given) and back. */
  setAmbientDucked(ducked: boolean, immediate?: boolean, level?: number): void;
  /** Whether a focus phase runs, and its planned end in ms; null without one. Sound may be wanted in focus only. */
  setFocusSessionActive(isRunning: boolean, endsAt: number | null): void;
}

/** The companion's way to the sounds. */
export interface SoundCommands {
  commandSnapshot(): SoundCommandSnapshot;
  findCommandSound(name: string): SoundLookup;
  /** Null when there is no such sound. */
  commandSoundTitle(id: string): string | null;
  /** Why the sound can't be turned on or off now; null when it can. `checkMix` is on unless given. */
  commandSoundIssue(id: string, enabled: boolean, checkMix?: boolean): SoundCommandIssue | null;
  /** Whether the sound is then as wanted. */
  selectSound(id: string, enabled: boolean): Promise<boolean>;
}

interface SoundCommandSnapshot {
  sounds: { id: string; title: string }[];
  active: ActiveSounds;
  volume: number;
  muted: boolean;
}

export type SoundLookup =
  | { id: string }
  | { issue: "ambiguous" | "not_found" | "catalog_unavailable" | "catalog_loading" };

export type SoundCommandIssue = "not_found" | "recitation" | "mix_full";
