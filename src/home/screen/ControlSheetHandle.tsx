/*
 * Draws the button that opens the control sheet, in one of two looks. Without discSize it is plain
 * text with a small chevron, written straight on the scene; with it, a round glass button. Both
 * share the press handler and the accessibility texts.
 */
import { StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics, sceneTextHalo } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.vererazu.home.controlSheet;

interface Props {
  onOpen: () => void;
  /** Beside the session's buttons it is a disc of their height, with a ground of its own. */
  discSize?: number;
}

export function ControlSheetHandle({ onOpen, discSize }: Props) {
  const mode = useTheme().dark ? "dark" : "light";
  // The plain look has no ground behind it, so it takes the scene's ink and, further down, a halo
  // for its text; the disc brings its own ground and uses the normal ink.
  const color = capsuleSurfaceColors[mode][discSize ? "ink" : "sceneInk"];
  // Only the plain look needs this offset, where icon and text share a line. The disc stacks them
  // in a column.
  const textOffset = useIconAlignedTextOffset();
  return (
    <CapsuleButton
      accessibilityHint={texts.openHint}
      accessibilityLabel={texts.openAccessibility}
      onPress={() => {
        selectionFeedback();
        onOpen();
      }}
      surfaceStyle={
        discSize
          ? [styles.disc, { borderRadius: discSize / 2, height: discSize, width: discSize }]
          : undefined
      }
      tone={discSize ? "glass" : "plain"}
    >
      <Icon color={color} size={discSize ? 22 : 18} source="chevron-up" />
      {discSize ? (
        <AppText maxFontSizeMultiplier={1.1} style={[styles.discText, { color }]}>
          {texts.open}
        </AppText>
      ) : (
        <AppText style={[styles.text, sceneTextHalo[mode], { color, top: textOffset }]}>{texts.open}</AppText>
      )}
    </CapsuleButton>
  );
}

/**
 * The disc drops the gap and side padding so that both fit its width.
 */
const styles = StyleSheet.create({
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium, textAlign: "center" },
  disc: { flexDirection: "column", gap: 0, paddingHorizontal: 0 },
  discText: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 16, textAlign: "center" },
});
