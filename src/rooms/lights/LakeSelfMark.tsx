/*
 * Shows a small label above the given slot and fades it between places instead of sliding it. A
 * slot becomes a list of at most one item, and useLingering keeps the old item until its fade
 * reports the end.
 */
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import { Fade } from "./Fade";
import { boxAt } from "./LightPicture";
import { sceneLabelStyle } from "./sceneLabelStyle";
import { HOP_IN_MS, HOP_OUT_MS } from "./useLightPlace";
import { useLingering } from "./useLingering";

/** "You", above the user's own light. It leaves and comes back in step with the light's hop. */
export function LakeSelfMark({
  slot,
  motion,
  isDark,
}: {
  slot: LakeSlot | null;
  motion: boolean;
  isDark: boolean;
}) {
  // The key is the position, so a move makes a new item while the old one leaves. A change of size
  // alone keeps the key and updates the label where it stands.
  const marks = useLingering(slot ? [{ key: `${slot.x} ${slot.y}`, ...slot }] : []);
  return marks.map(({ item: { key, x, y, size }, ...leaving }) => (
    <Fade
      {...leaving}
      delay={HOP_OUT_MS}
      inMs={HOP_IN_MS}
      key={key}
      motion={motion}
      outMs={HOP_OUT_MS}
      style={boxAt(x, y - 0.26 * size - 9, 64, 18)}
    >
      <AppText maxFontSizeMultiplier={1.2} numberOfLines={1} style={sceneLabelStyle(isDark)}>
        {focusRoomsStrings.lake.listYou}
      </AppText>
    </Fade>
  ));
}
