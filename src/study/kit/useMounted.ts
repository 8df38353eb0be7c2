import { useEffect, useState } from "react";
import { createSignal } from "@/core/state/signal";

/** For work that may end after its view has gone. */
export function useMounted(): () => boolean {
  const [mounted] = useState(() => createSignal(true));
  useEffect(() => {
    mounted.set(true);
    return () => mounted.set(false);
  }, [mounted]);
  return mounted.get;
}
