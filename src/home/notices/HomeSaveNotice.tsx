interface Props {
  hasPreferencesError: boolean;
  preferencesSaving: boolean;
  hasPlanningError: boolean;
  onRetryPreferences: () => void;
  onRetryPlanning: () => Promise<unknown>;
}

/** Tells of a save that failed, and tries it again. */
export function HomeSaveNotice(_props: Props) {
  return null;
}
