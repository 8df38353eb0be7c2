import { useRef } from "react";
import { Pressable } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { StillnessOrb, type StillnessOrbMode } from "./StillnessOrb";

const ACTIONS = [{ name: "activate" }];
/** A press that comes this soon after a lift belongs to that finger. */
const SAME_PRESS_MS = 500;
/** Once the space bar has begun the hold, a browser's ring would outshine the orb's own. */
const WITHOUT_FOCUS_RING = { outlineStyle: "solid", outlineWidth: 0 } as const;

/** A browser would open its menu under the resting finger, and end the press for it. */
const withoutMenu = {
  onLongPress() {},
  onContextMenu: (event: { preventDefault(): void }) => event.preventDefault(),
};

interface Props {
  mode: StillnessOrbMode;
  size: number;
  visible: boolean;
  disabled: boolean;
  onDown(): void;
  onUp(): void;
  /** A screen reader cannot hold: its activation stands for the whole hold. */
  onActivate(): void;
}

export function HeldOrb({ mode, size, visible, disabled, onDown, onUp, onActivate }: Props) {
  const pressedUntil = useRef(0);
  return (
    <Pressable
      {...withoutMenu}
      accessibilityActions={ACTIONS}
      accessibilityHint={appStrings.mentalExercises.disconnect.captions.hold}
      aria-hidden={disabled}
      aria-label={appStrings.mentalExercises.disconnect.holdLabel}
      disabled={disabled}
      onAccessibilityAction={onActivate}
      onPress={() => Date.now() > pressedUntil.current && onActivate()}
      onPressIn={() => {
        pressedUntil.current = Infinity;
        onDown();
      }}
      onPressOut={() => {
        pressedUntil.current = Date.now() + SAME_PRESS_MS;
        onUp();
      }}
      role="button"
      style={[{ borderRadius: size / 2 }, mode !== "idle" && WITHOUT_FOCUS_RING]}
    >
      <StillnessOrb mode={mode} size={size} visible={visible} />
    </Pressable>
  );
}
