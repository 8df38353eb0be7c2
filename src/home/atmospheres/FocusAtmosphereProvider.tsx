import { AbsentProvider } from "@/core/kit/absent";

export const FocusAtmosphereProvider = AbsentProvider;

const atmosphere = { isReady: true };

export function useFocusAtmosphere() {
  return atmosphere;
}
