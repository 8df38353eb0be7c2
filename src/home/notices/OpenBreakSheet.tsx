interface Props {
  visible: boolean;
  /** Focused in the current stretch. */
  focusedSeconds: number;
  /** The lengths that are offered, in minutes. */
  choices: readonly number[];
  suggestedMinutes: number;
  /** The stored setting: focus starts again by itself after the break. */
  returnsAutomatically: boolean;
  onStart: (minutes: number, returnsAutomatically: boolean) => void;
  onDismiss: () => void;
}

/** Asks for the length of a break from the open timer; its owner closes it. */
export function OpenBreakSheet(_props: Props) {
  return null;
}
