import { useEffect, useState } from "react";

/** True once the flag has stood for that long without a break. */
export function useLasting(flag: boolean, ms: number): boolean {
  const [hasLasted, setLasted] = useState(false);
  useEffect(() => {
    if (!flag) return;
    const timer = setTimeout(() => setLasted(true), ms);
    return () => {
      clearTimeout(timer);
      setLasted(false);
    };
  }, [flag, ms]);
  return flag && hasLasted;
}
