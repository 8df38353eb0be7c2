import { PLAYBACK_WAIT_NOTICE_MS } from "./playbackRules";

/** Tells when one and the same wait has gone on for long. */
export function createWaitNotice(onLong: () => void) {
  let waitsFor: number | null = null;
  let isLong = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  return {
    /** `key` names what is waited for, null for nothing; another key starts anew. Answers whether it is long. */
    follow(key: number | null): boolean {
      if (key === waitsFor) return isLong;
      waitsFor = key;
      isLong = false;
      clearTimeout(timer);
      if (key === null) return false;
      timer = setTimeout(() => {
        isLong = true;
        onLong();
      }, PLAYBACK_WAIT_NOTICE_MS);
      return false;
    },
  };
}
