/*
 * Brings the timer, the help store and the measured scene together into Wyla's place by the pot.
 * The controller goes up to home through `handle`. The plant's state travels sideways, from
 * `PotGrowth` to `WylaByThePot`, in a signal that is created here.
 */
import { type Ref, useImperativeHandle, useState } from "react";
import { type FocusCompanionHandle, useFocusCompanion } from "@/companion/focus/useFocusCompanion";
import type { WylaHelpStore } from "@/companion/help/helpStore";
import { useWylaHelpStore } from "@/companion/help/WylaHelpProvider";
import { LakeCoverLayer } from "@/core/background/LakeCoverLayer";
import { useSignal } from "@/core/state/signal";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import type { FocusScene } from "@/home/screen/useFocusScene";
import { useHome } from "@/home/session/useHome";
import { useIntentionInSight } from "@/home/session/useIntentionInSight";
import { focusSnapshot } from "./focusSnapshot";
import { createPotPlant, PotGrowth } from "./PotGrowth";
import { useEncouragementInChat } from "./useEncouragementInChat";
import { WylaByThePot } from "./WylaByThePot";

/** The intention's row is higher than its words. */
const INTENTION_AIR = 6;

interface Props {
  handle: Ref<FocusCompanionHandle>;
  /** Null until the scene is measured. */
  scene: FocusScene | null;
  isOnIslet: boolean;
  /** A touch that he has no use for. */
  onIdlePress(): void;
}

/** Wyla beside the timer: always there for home to call, but seen only in a quiet focus. */
export function FocusCompanion(props: Props) {
  const store = useWylaHelpStore();
  return store ? <Companion {...props} store={store} /> : null;
}

/**
 * Apart from its parent so that the hooks have a store that is not null. Without a store this is
 * not mounted, and `handle` is not filled.
 */
function Companion({ store, handle, scene, ...rest }: Props & { store: WylaHelpStore }) {
  const { timer, quiet, isFocused, potScene } = useHome();
  const isWanted = useGrowthStore(({ ready, state }) => ready && state.display !== "hidden") && quiet.isOn;
  // The time is read with `get` when a snapshot is asked for. Subscribing to it here would draw
  // the whole companion again with every change of the time.
  const companion = useFocusCompanion(store, isWanted && isFocused, () =>
    focusSnapshot(timer.time.get(), timer),
  );
  useImperativeHandle(handle, () => companion.controller);
  useEncouragementInChat(companion.encourageInSheet, companion.voice);
  // The initializer makes one signal for as long as this is mounted, so the writer and the reader
  // share the same one across renders.
  const [plant] = useState(createPotPlant);
  const intentionHeight = useSignal(potScene.intentionHeight);
  const staysInSight = useIntentionInSight();
  // Has to stay below the hooks, which React needs in the same order on every render. The
  // controller is handed out even when nothing is drawn.
  if (!isWanted) return null;
  // Null as long as the scene is. `intention` is the lower edge of the intention's row, or null
  // when it is out of sight: a timer that ends at 300 and a height of 50 give 300 + 50 - 6 = 344.
  const room = scene && {
    top: scene.timerBottom,
    intention:
      quiet.showsControls || staysInSight ? scene.timerBottom + intentionHeight - INTENTION_AIR : null,
    bottom: scene.toolbarTop,
  };
  return (
    <>
      <PotGrowth plant={plant} />
      <LakeCoverLayer>
        {(transform) => (
          <WylaByThePot
            {...rest}
            plant={plant}
            room={room}
            tone={companion.settings.tone}
            transform={transform}
            voice={companion.voice}
          />
        )}
      </LakeCoverLayer>
    </>
  );
}
