/** A page is not told, and react-native-web's own query always says yes. */
export function followScreenReader(
  listener: (isOn: boolean) => void,
  _onUnreadable?: () => void,
): () => void {
  listener(false);
  return () => {};
}
