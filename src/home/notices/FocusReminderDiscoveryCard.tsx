interface Props {
  /** From the bottom of the screen. */
  bottomOffset: number;
  onDismiss: () => void;
  onSetup: () => void;
}

/** Offers the reminder of a focus routine, above the screen. */
export function FocusReminderDiscoveryCard(_props: Props) {
  return null;
}
