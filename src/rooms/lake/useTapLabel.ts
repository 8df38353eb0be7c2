/*
 * Decides which single label the lake shows and for how long. A tap or an incoming glow stores a
 * wish with only a key and perhaps a text; the slot and person are looked up in the current scene
 * on each render. The label therefore follows its light, and disappears with it.
 */
import { useEffect, useState } from "react";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeGlow, LakePerson } from "@/rooms/contract/lake";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import type { LakeScene } from "@/rooms/scene/buildLakeScene";

const TAP_LABEL_MS = 4000;
const GLOW_LINE_MS = 6000;

export interface TapLabel {
  key: string;
  slot: LakeSlot;
  person: LakePerson | null;
  /** In place of the person's own words. */
  text: string | null;
}

/** The one label on the lake: of the light that was tapped, or of a glow that has come. */
export function useTapLabel(scene: LakeScene) {
  const [wish, setWish] = useState<{ key: string; glowText: string | null } | null>(null);
  // Each wish is a new object, so a second glow from the same person starts the time afresh.
  useEffect(() => {
    if (!wish) return;
    const timer = setTimeout(() => setWish(null), wish.glowText ? GLOW_LINE_MS : TAP_LABEL_MS);
    return () => clearTimeout(timer);
  }, [wish]);

  const placed = scene.near.find(({ person }) => person.pid === wish?.key);
  const trace = scene.traces.find(({ key }) => key === wish?.key);
  // A glow from somebody with no place in the scene is told at the user's own light; a plain tap
  // has no such fallback.
  const slot = placed?.slot ?? trace?.slot ?? (wish?.glowText ? scene.self : null);
  const label: TapLabel | null =
    wish && slot
      ? { key: wish.key, slot, person: placed?.person ?? null, text: wish.glowText ?? trace?.label ?? null }
      : null;
  return {
    label,
    // A second tap on the same light closes its label, but a tap on a light that shows a glow's
    // line switches to the ordinary label.
    toggle: (key: string) => setWish(wish?.key === key && !wish.glowText ? null : { key, glowText: null }),
    tellOf: ({ pid, title }: LakeGlow) =>
      setWish({ key: pid ?? "far", glowText: focusRoomsStrings.lake.glowFrom(title) }),
    hide: () => setWish(null),
  };
}
