interface Props {
  disabled?: boolean;
  initialTitle?: string;
  /** Told whether the user is writing. */
  onDraftingChange?: (isDrafting: boolean) => void;
}

/** Tomorrow's first intention, as a row that opens into a small form. */
export function TomorrowAnchorCard(_props: Props) {
  return null;
}
