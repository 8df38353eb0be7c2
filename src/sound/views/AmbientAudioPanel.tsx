import type { ReactNode } from "react";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useSignal } from "@/core/state/signal";
import { useAmbientAudioStore } from "@/sound/mixer/AmbientAudioProvider";

const AmbientAudioDialog = lazyDialog(() => import("./AmbientAudioDialog"), "AmbientAudioDialog");

/** Stands beside the navigator: there its help reaches the chat, and the chat opens over it. */
export function AmbientAudioPanel({ renderHelp }: { renderHelp: () => ReactNode }) {
  const audio = useAmbientAudioStore();
  const isVisible = useSignal(audio.mixer.state, (state) => state.isPanelVisible);
  return (
    <AmbientAudioDialog
      audio={audio}
      renderHelp={renderHelp}
      visible={isVisible}
      onDismiss={() => audio.mixer.closePanel()}
    />
  );
}
