import { StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { capsuleSurfaceColors, capsuleTextMetrics, sceneTextHalo } from "@/core/look/colorSets";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { fontFamilies } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.vererazu.home.controlSheet;

interface Props {
  onOpen: () => void;
  /** Over a scene that would make the words hard to read. */
  isOverScene?: boolean;
}

export function ControlSheetHandle({ onOpen, isOverScene = false }: Props) {
  const mode = useTheme().dark ? "dark" : "light";
  const color = capsuleSurfaceColors[mode][isOverScene ? "ink" : "sceneInk"];
  const textOffset = useIconAlignedTextOffset();
  return (
    <CapsuleButton
      accessibilityHint={texts.openHint}
      accessibilityLabel={texts.openAccessibility}
      onPress={() => {
        selectionFeedback();
        onOpen();
      }}
      tone={isOverScene ? "glass" : "plain"}
    >
      <Icon color={color} size={18} source="chevron-up" />
      <AppText style={[styles.text, !isOverScene && sceneTextHalo[mode], { color, top: textOffset }]}>
        {texts.open}
      </AppText>
    </CapsuleButton>
  );
}

const styles = StyleSheet.create({
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium, textAlign: "center" },
});
