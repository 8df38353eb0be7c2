import type { AudioStatus } from "@/platform/playback";
import { updatePlaybackState } from "./playbackRecords";

/** A longer step between two reports is a jump, not listening. */
const LONGEST_STEP_SECONDS = 2.5;
const SAVE_EVERY_SECONDS = 10;

/** One pass through an item: where it stands, and how much of it was really heard. */
export function createPlayThrough() {
  let position = 0;
  let savedPosition = 0;
  /** Null once the end has been counted. */
  let listened: number | null = 0;

  function save(id: string, positionSeconds: number) {
    savedPosition = positionSeconds;
    return updatePlaybackState(id, { positionSeconds });
  }

  return {
    position: () => position,
    save,
    restart() {
      position = 0;
      savedPosition = 0;
      listened = 0;
    },
    moveTo: (seconds: number) => void (position = seconds),
    follow(id: string, status: AudioStatus) {
      const step = status.position - position;
      const wasHeard = status.phase === "playing" && step > 0 && step < LONGEST_STEP_SECONDS;
      if (wasHeard && listened !== null) listened += step;
      position = status.position;
      if (status.phase === "playing" && Math.abs(position - savedPosition) >= SAVE_EVERY_SECONDS)
        save(id, position).catch(() => undefined);
    },
    /** Seconds of the recording, whatever the rate; null the second time that one pass reaches the end. */
    takeListenedSeconds(): number | null {
      const seconds = listened;
      listened = null;
      return seconds;
    },
  };
}
