import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";

interface Props {
  visible: boolean;
  /** A choice is being applied. */
  isConfiguring: boolean;
  /** The dialog came up from the start button: a round starts after the answer. */
  startsTimer?: boolean;
  onChoose: (mode: TimerAlertMode) => void;
  onDismiss: () => void;
}

/** Asks how the timer tells of an end; its owner closes it. */
export function TimerAlertSetupDialog(_props: Props) {
  return null;
}
