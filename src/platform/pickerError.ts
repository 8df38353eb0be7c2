export class PickerError extends Error {
  override name = "PickerError";
  constructor(
    /** "denied": the user does not let the app use the camera or the photos. */
    readonly code: "denied" | "unavailable" | "failed",
    options?: ErrorOptions,
  ) {
    super(code, options);
  }
}
