/** What else opens the menu of a `Pressable` that is held. A phone has only the finger. */
export function opensMenu(_open: () => void): object {
  return {};
}
