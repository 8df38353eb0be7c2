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

/** For screens with a moving picture of their own, or that cover the scene, while they are in front. */
export function useAppBackgroundMotionSuppressed(suppressed: boolean): void {
  const { setSuppressed } = use(BackgroundMotionContext);
  const id = useId();
  useEffect(() => {
    setSuppressed(id, suppressed);
    return () => setSuppressed(id, false);
  }, [id, setSuppressed, suppressed]);
}
