/** A page is not told. */
export function followScreenReader(_listener: (isOn: boolean) => void): () => void {
  return () => {};
}
