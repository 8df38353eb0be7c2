/** A phone has no Tab key to hold back. */
export function keepTabInsideModal(): () => void {
  return () => {};
}

export function returnFocusFromMenu(): () => void {
  return () => {};
}
