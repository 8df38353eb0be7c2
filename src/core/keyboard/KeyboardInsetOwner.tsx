import { createContext, type PropsWithChildren, use } from "react";

/** True below a surface that keeps itself clear of the keyboard: nothing inside pads a second time. */
export const KeyboardInsetOwnerContext = createContext(false);

export function useHasKeyboardInsetOwner(): boolean {
  return use(KeyboardInsetOwnerContext);
}

export function KeyboardInsetOwner({ children }: PropsWithChildren) {
  return <KeyboardInsetOwnerContext value={true}>{children}</KeyboardInsetOwnerContext>;
}
