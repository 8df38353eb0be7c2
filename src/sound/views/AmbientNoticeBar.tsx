/*
 * Turns the mixer's current notice into a snackbar with a tone, a duration and one button. The
 * notice lives in the mixer's state, so the bar holds nothing itself: closing it writes null
 * there, and with no notice it renders nothing. Two of the notices offer a way on through the
 * mixer, the others just close.
 */
import { AppSnackbar, SNACKBAR_DURATIONS, type SnackbarTone } from "@/core/dialogs/AppSnackbar";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { customSoundPresetId } from "@/sound/library/soundPresets";
import type { AmbientMixer } from "@/sound/mixer/ambientMixer";
import type { AmbientNotice } from "@/sound/mixer/mixState";

const NOTICE_MS = 5000;

interface Look {
  tone: SnackbarTone;
  duration: number;
  action: { label: string; onPress: () => void };
}

/** What went otherwise than the user wanted, with the way out where there is one. */
export function AmbientNoticeBar({ mixer }: { mixer: AmbientMixer }) {
  const notice = useSignal(mixer.state, (state) => state.notice);
  // Both signals are read before the early return, because hooks must run in the same order on
  // each render. A refused sound changes the button's label from stopping the recitation to
  // stopping it and playing.
  const hasRefused = useSignal(mixer.state, (state) => state.refused !== null);
  if (!notice) return null;
  /** An action may have led to the next notice, which stays. */
  function dismiss() {
    // Compares with the notice this render showed. If quranIncompatible was on screen and its
    // action has set maximumReached, the two differ and nothing is cleared.
    if (mixer.state.get().notice === notice) mixer.state.change({ notice: null });
  }

  const texts = appStrings.ambientAudio;
  const close = { label: appStrings.common.close, onPress: dismiss };
  const looks: Record<AmbientNotice, Look> = {
    unavailable: { tone: "error", duration: NOTICE_MS, action: close },
    downloadFailed: { tone: "error", duration: NOTICE_MS, action: close },
    storageFull: { tone: "error", duration: NOTICE_MS, action: close },
    maximumReached: { tone: "info", duration: NOTICE_MS, action: close },
    presetReplaced: {
      tone: "info",
      duration: SNACKBAR_DURATIONS.action,
      action: { label: texts.undoPreset, onPress: () => void mixer.pressPreset(customSoundPresetId) },
    },
    quranIncompatible: {
      tone: "info",
      duration: SNACKBAR_DURATIONS.action,
      action: {
        label: hasRefused ? texts.stopRecitationAndPlay : texts.stopRecitation,
        onPress: () => void mixer.stopRecitationAndRetry(),
      },
    },
  };
  // A new notice has its own time.
  return (
    <AppSnackbar key={notice} visible elevation={5} onDismiss={dismiss} {...looks[notice]}>
      {texts[notice]}
    </AppSnackbar>
  );
}
