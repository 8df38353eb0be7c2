import { WylaCommandBridge } from "@/chat/entry/WylaCommandBridge";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useFocusAtmosphereSignal } from "@/home/atmospheres/FocusAtmosphereProvider";

/** Joins the companion to the stores, and hands home's atmosphere down to him. */
export function WylaBridges() {
  const atmosphere = useFocusAtmosphereSignal();
  return useSmartWyla((wyla) => wyla.enabled) ? <WylaCommandBridge atmosphere={atmosphere} /> : null;
}
