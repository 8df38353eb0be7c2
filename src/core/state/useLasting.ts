import { useEffect, useState } from "react";

/** Whether a thing has been there for that long, and the same one. Every change starts the wait again. */
export function useLasting(thing: boolean | string | null, ms: number): boolean {
  const [lasted, setLasted] = useState<boolean | string | null>(null);
  useEffect(() => {
    if (!thing) return;
    const timer = setTimeout(() => setLasted(thing), ms);
    return () => {
      clearTimeout(timer);
      setLasted(null);
    };
  }, [thing, ms]);
  return Boolean(thing) && lasted === thing;
}
