import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { createSignal } from "@/core/state/signal";
import { type DeviceVoice, speechSynthesis } from "@/platform/speechSynthesis";

const SEARCH_LIMIT_MS = 2000;
/** These drop the vowels of unvowelled Arabic; silence is better. */
const UNFIT_VOICE = /espeak|speechd|mbrola/i;

/** The id of the voice that speaks unrecorded lines; null while none is known. */
export const deviceVoiceId = createSignal<string | null>(null);

export function chooseVoice(voices: readonly DeviceVoice[]): DeviceVoice | null {
  const fit = voices.filter(
    ({ id, name, language }) => /^ara?(?:[-_]|$)/i.test(language) && !UNFIT_VOICE.test(`${id} ${name}`),
  );
  return fit.find(({ enhanced }) => enhanced) ?? fit[0] ?? null;
}

const beginSearch = createLatest();
let firstSearch: Promise<void> | null = null;

function search(): Promise<void> {
  const isLatest = beginSearch();
  // An answer that comes after the limit is still taken: only the waiting ends.
  const found = speechSynthesis.voices().then((voices) => {
    if (isLatest()) deviceVoiceId.set(chooseVoice(voices)?.id ?? null);
  });
  return waitForNativeOperation(found, { timeoutMs: SEARCH_LIMIT_MS }).catch(() => undefined);
}

/** Asks the device once, and from then on whenever its voices change. The shell calls it after the start. */
export function findDeviceVoice(): Promise<void> {
  if (!firstSearch) speechSynthesis.onVoicesChange(search);
  firstSearch ??= search();
  return firstSearch;
}
