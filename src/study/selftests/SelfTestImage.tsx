/*
 * Shows a question's picture from the kept copy or, failing that, from the server, in a box whose
 * height is settled before the picture loads.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { isMediaId } from "@/cards/content/cardMedia";
import type { CardImage } from "@/cards/content/types";
import { packImageUrl } from "@/cards/packs/packAddresses";
import { selfTestImageUris } from "@/cards/selftests/selfTestImages";
import { radius, space, touchTarget } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useSignal } from "@/core/state/signal";
import { layout } from "@/study/kit/layout";
import { FittedPicture } from "@/study/text/CardImageView";

/** From the device once it is kept there, and until then from the server. */
export function SelfTestImage({ image }: { image: CardImage }) {
  const { width, height, contentMaxWidth } = useResponsiveLayout();
  const kept = useSignal(selfTestImageUris, (uris) => uris.get(image.id));
  // The address that failed is remembered, not just the failure. When a kept copy turns up later,
  // its address differs from the failed one and is tried.
  const [failedUri, setFailedUri] = useState<string | null>(null);
  const uri = kept ?? (isMediaId(image.id) ? packImageUrl(image.id) : null);
  const shownWidth = Math.min(width, contentMaxWidth) - 2 * space.gutter;
  // The height follows the picture's proportions: 800 by 400 shown 360 wide gives 180. It is
  // capped at 40% of the window's height, 280 of 700, and doesn't go below the touch target, which
  // wins if the two collide.
  return (
    <View
      style={[
        layout.centred,
        styles.figure,
        { height: Math.max(touchTarget, Math.min((shownWidth * image.height) / image.width, 0.4 * height)) },
      ]}
    >
      <FittedPicture uri={uri === failedUri ? null : uri} alt={image.alt} onError={() => setFailedUri(uri)} />
    </View>
  );
}

const styles = StyleSheet.create({ figure: { borderRadius: radius.control, overflow: "hidden" } });
