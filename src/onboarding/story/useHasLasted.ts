import { useEffect, useState } from "react";

/** Whether `condition` has been the same, and not false, for `ms`. Every change starts the wait again. */
export function useHasLasted(condition: boolean | string, ms: number): boolean {
  const [lasted, setLasted] = useState<boolean | string>(false);
  useEffect(() => {
    if (!condition) return;
    const timer = setTimeout(() => setLasted(condition), ms);
    return () => {
      clearTimeout(timer);
      setLasted(false);
    };
  }, [condition, ms]);
  return Boolean(condition) && lasted === condition;
}
