/*
 * Creates one help store for everything below the provider and shares it through context; the
 * store object stays the same, so its changes reach views through signals, not through the
 * context.
 */
import { createContext, type PropsWithChildren, use, useState } from "react";
import { createWylaHelpStore, type WylaHelpStore } from "./helpStore";

const HelpContext = createContext<WylaHelpStore | null>(null);

export function WylaHelpProvider({ children }: PropsWithChildren) {
  const [store] = useState(createWylaHelpStore);
  return <HelpContext value={store}>{children}</HelpContext>;
}

/** Null outside the provider; nothing of the companion shows there. */
export function useWylaHelpStore(): WylaHelpStore | null {
  return use(HelpContext);
}
