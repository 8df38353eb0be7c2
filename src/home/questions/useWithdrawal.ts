import { useEffect } from "react";

/** The timer goes on behind a question, which must not come back in another phase. */
export function useWithdrawal(isOutdated: boolean, withdraw: () => void): void {
  useEffect(() => {
    if (isOutdated) withdraw();
  }, [isOutdated, withdraw]);
}
