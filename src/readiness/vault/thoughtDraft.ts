import { createSignal } from "@/core/state/signal";
import { waitForReadinessStorage } from "@/readiness/readinessStorage";
import { normalizeThoughtText } from "./thoughtVaultRecord";

/** The mind dump's unsent text. It outlives the screen, not the app. */
export function createThoughtDraft() {
  const draft = createSignal("");
  let revision = 0;
  let pending: { revision: number; saving: Promise<boolean> } | null = null;
  draft.subscribe(() => (revision += 1));

  return {
    draft,
    /** False when the user has typed on meanwhile. */
    clear(text: string): boolean {
      if (draft.get() !== text) return false;
      draft.set("");
      return true;
    },
    /** Waits for the save of a text, and sees to it that one draft is never saved twice. */
    async guardSave(text: string, save: () => Promise<boolean>): Promise<boolean> {
      if (normalizeThoughtText(draft.get()) !== text)
        return waitForReadinessStorage(save()).catch(() => false);
      const own = (pending = pending?.revision === revision ? pending : { revision, saving: save() });
      void own.saving.then((isSaved) => !isSaved && pending === own && (pending = null));
      return waitForReadinessStorage(own.saving).catch(() => {
        // The caller has stopped waiting, and will not empty the field when the save lands after all.
        void own.saving.then((isSaved) => isSaved && revision === own.revision && draft.set(""));
        return false;
      });
    },
  };
}
