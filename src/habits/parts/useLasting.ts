import { useEffect, useState } from "react";

const NOTICEABLE_MS = 200;

/**
 * True once the flag has stood long enough to be noticed. A save takes milliseconds, and controls
 * that greyed out for each would flicker; what they call refuses them from the first moment.
 */
export function useLasting(flag: boolean): boolean {
  const [hasLasted, setLasted] = useState(false);
  useEffect(() => {
    if (!flag) return;
    const timer = setTimeout(() => setLasted(true), NOTICEABLE_MS);
    return () => {
      clearTimeout(timer);
      setLasted(false);
    };
  }, [flag]);
  return flag && hasLasted;
}
