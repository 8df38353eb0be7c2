import { createSignal } from "@/core/state/signal";
import type { LakeModeSelectorProps } from "@/rooms/lake/LakeModeSelector";
import type { LakeSessionEndingProps } from "@/rooms/lake/LakeSessionEnding";

interface HomeLakeParts {
  selector: LakeModeSelectorProps | null;
  /** The room's own intentions, for the suggestions. */
  roomPresets: readonly string[];
  sessionEnding: LakeSessionEndingProps | null;
  /** What speaks against stopping: others who focus round the user's light. */
  company: string | null;
  /** True before it shows: its code may still be loading. */
  isSheetOpen: boolean;
}

export const NO_LAKE: HomeLakeParts = {
  selector: null,
  roomPresets: [],
  sessionEnding: null,
  company: null,
  isSheetOpen: false,
};

/** What the lake shows in other parts of the home screen. Its own code comes after the first screen, and fills this. */
export const homeLakeParts = createSignal(NO_LAKE);
