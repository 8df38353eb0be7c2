import { createContext, use } from "react";

/** While true, decorative motion, blur and background video are given up. */
export const PowerSavingContext = createContext(false);

export function usePowerSaving(): boolean {
  return use(PowerSavingContext);
}
