import type { GuidedContentCatalog, GuidedContentItem } from "./catalog/guidedCatalog";

// Three views, so that the position, which changes twice a second, wakes only those who draw it.

export interface RefreshOptions {
  /** The screen only loses what is gone; the rest shows at the next start. */
  deferPresentation?: boolean;
}

export interface CatalogView {
  catalog: GuidedContentCatalog;
  /** Lessons whose file or text is on the device. */
  downloadedLessonIds: readonly string[];
  hasLibrary: boolean;
  hasMeditations: boolean;
  isCatalogLoading: boolean;
  refreshCatalog(options?: RefreshOptions): Promise<GuidedContentCatalog>;
  refreshDownloads(): Promise<void>;
}

export interface PlaybackState {
  /** Whose state this is; known before `currentItem`, and also after a load that failed. */
  selectedId: string | null;
  /** Its `audioUrl` is the address that plays. */
  currentItem: GuidedContentItem | null;
  error: "playback" | "download" | "storage" | null;
  /** Playback has begun since the item was selected. */
  hasMiniPlayer: boolean;
  isPlaybackLoading: boolean;
  /** Loading, and it will play once it is ready. */
  isPlayPending: boolean;
  isPlaybackDelayed: boolean;
  isPlaying: boolean;
  isBuffering: boolean;
  isPlaybackComplete: boolean;
  /** Also the rate of lesson videos. */
  playbackRate: number;
  rateSaveFailed: boolean;
  /** 0 to 1; null while the size is unknown. */
  downloadProgress: number | null;
  isDownloading: boolean;
  isDownloaded: boolean;
}

export interface PlaybackOperations {
  /** Loads without playing. */
  selectItem(id: string): Promise<boolean>;
  /** Plays or pauses; loads the item first where that is needed. */
  playItem(id: string): Promise<boolean>;
  retryPlayback(id: string): Promise<boolean>;
  pausePlayback(): void;
  stopPlayback(): void;
  seekTo(seconds: number): Promise<void>;
  setPlaybackRate(rate: number): void;
  downloadCurrentItem(): Promise<void>;
  cancelDownload(): void;
}

export type PlaybackView = PlaybackState & PlaybackOperations;

/** Seconds. */
export interface PositionView {
  playbackPosition: number;
  playbackDuration: number;
}

/** A finished meditation that could not be recorded; null while there is nothing to tell. */
export type ActivityNotice = { retrySave(): void; dismissNotice(): void } | null;

export const NO_PLAYBACK: PlaybackState = {
  selectedId: null,
  currentItem: null,
  error: null,
  hasMiniPlayer: false,
  isPlaybackLoading: false,
  isPlayPending: false,
  isPlaybackDelayed: false,
  isPlaying: false,
  isBuffering: false,
  isPlaybackComplete: false,
  playbackRate: 1,
  rateSaveFailed: false,
  downloadProgress: null,
  isDownloading: false,
  isDownloaded: false,
};
