import { createContext, type PropsWithChildren, use, useEffect, useId, useState } from "react";

interface BackgroundMotion {
  isSuppressed: boolean;
  setSuppressed: (id: string, suppressed: boolean) => void;
}

const BackgroundMotionContext = createContext<BackgroundMotion>({
  isSuppressed: false,
  setSuppressed: () => undefined,
});

/** Keeps the set of components that ask for a still scene. */
export function BackgroundMotionProvider({ children }: PropsWithChildren) {
  const [still, setStill] = useState<ReadonlySet<string>>(new Set());

  function setSuppressed(id: string, suppressed: boolean) {
    setStill((current) => {
      if (current.has(id) === suppressed) return current;
      const next = new Set(current);
      if (suppressed) next.add(id);
      else next.delete(id);
      return next;
    });
  }

  return (
    <BackgroundMotionContext value={{ isSuppressed: still.size > 0, setSuppressed }}>
      {children}
    </BackgroundMotionContext>
  );
}

export function useIsBackgroundMotionSuppressed(): boolean {
  return use(BackgroundMotionContext).isSuppressed;
}

/** Keeps the scene still behind a screen in front that covers it or has a moving picture of its own. */
export function useAppBackgroundMotionSuppressed(suppressed: boolean): void {
  const { setSuppressed } = use(BackgroundMotionContext);
  const id = useId();
  useEffect(() => {
    setSuppressed(id, suppressed);
    return () => setSuppressed(id, false);
  }, [id, setSuppressed, suppressed]);
}
