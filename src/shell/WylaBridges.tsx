import { WylaCommandBridge } from "@/chat/entry/WylaCommandBridge";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { lazyPart } from "@/core/launch/lazyPart";
import { useFocusAtmosphereSignal } from "@/home/atmospheres/FocusAtmosphereProvider";

const WylaAccountBridge = lazyPart(() => import("@/chat/entry/WylaAccountBridge"), "WylaAccountBridge");

/** Joins the companion to the stores and the account, and hands home's atmosphere down to him. */
export function WylaBridges() {
  const atmosphere = useFocusAtmosphereSignal();
  if (!useSmartWyla((wyla) => wyla.enabled)) return null;
  return (
    <>
      <WylaCommandBridge atmosphere={atmosphere} />
      <WylaAccountBridge />
    </>
  );
}
