import { type Ref, useImperativeHandle, useState } from "react";
import { type FocusCompanionHandle, useFocusCompanion } from "@/companion/focus/useFocusCompanion";
import type { WylaHelpStore } from "@/companion/help/helpStore";
import { useWylaHelpStore } from "@/companion/help/WylaHelpProvider";
import { LakeCoverLayer } from "@/core/background/LakeCoverLayer";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useHome } from "@/home/session/useHome";
import { focusSnapshot } from "./focusSnapshot";
import { createPotPlant, PotGrowth } from "./PotGrowth";
import type { StandRoom } from "./potStand";
import { WylaByThePot } from "./WylaByThePot";

interface Props {
  handle: Ref<FocusCompanionHandle>;
  /** Null until the scene is measured. */
  room: StandRoom | null;
  isOnIslet: boolean;
  /** A touch that he has no use for. */
  onIdlePress(): void;
}

/** Wyla beside the timer: always there for home to call, but seen only in a quiet focus. */
export function FocusCompanion(props: Props) {
  const store = useWylaHelpStore();
  return store ? <Companion {...props} store={store} /> : null;
}

function Companion({ store, handle, room, ...rest }: Props & { store: WylaHelpStore }) {
  const { timer, quiet, isFocused } = useHome();
  const isWanted = useGrowthStore(({ ready, state }) => ready && state.display !== "hidden") && quiet.isOn;
  const companion = useFocusCompanion(store, isWanted && isFocused, () =>
    focusSnapshot(timer.time.get(), timer),
  );
  useImperativeHandle(handle, () => companion.controller);
  const [plant] = useState(createPotPlant);
  if (!isWanted) return null;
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
