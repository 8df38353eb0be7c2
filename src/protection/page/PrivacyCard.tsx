/*
 * Shows a centred line about privacy that unfolds to the details when it is pressed. Whether it is
 * open is kept only in the component, so it starts folded each time it is mounted.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.focusProtection;

export function PrivacyCard() {
  const color = useTheme().colors.onSurfaceVariant;
  const [isOpen, setOpen] = useState(false);
  // The spoken label adds a short piece of information that the visible line leaves out, and the
  // expanded state is announced with it. The details are mounted only while open.
  return (
    <View>
      <Pressable
        aria-expanded={isOpen}
        aria-label={`${texts.privacy}. ${texts.privacyInfo}`}
        onPress={() => {
          selectionFeedback();
          setOpen(!isOpen);
        }}
        role="button"
        style={styles.row}
      >
        <Icon color={color} size={18} source="information-outline" />
        <AppText style={{ color }} variant="labelLarge">
          {texts.privacy}
        </AppText>
      </Pressable>
      {isOpen ? (
        <AppText style={[styles.details, { color }]} variant="bodyMedium">
          {texts.privacyDetails}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * The reversed row puts the icon to the right of the text, where an Arabic line begins.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "center",
    minHeight: touchTarget,
  },
  details: { paddingHorizontal: space.md, textAlign: "center" },
});
