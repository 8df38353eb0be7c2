import { createContext, type PropsWithChildren, use } from "react";

const BackgroundVideoContext = createContext(true);

/** Below it background video may play only if this gate and every gate above allow it. */
export function BackgroundVideoGate({ enabled, children }: PropsWithChildren<{ enabled: boolean }>) {
  const allowedAbove = use(BackgroundVideoContext);
  return <BackgroundVideoContext value={allowedAbove && enabled}>{children}</BackgroundVideoContext>;
}

export function useBackgroundVideoAllowed(): boolean {
  return use(BackgroundVideoContext);
}
