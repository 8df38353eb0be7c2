import { useState } from "react";
import { View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/kit/AppText";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { space } from "@/core/kit/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { AndroidPermissionGuideContent } from "./permissionGuides";

const texts = appStrings.focusProtection.androidDisclosure;

export function GuideHelp({ content }: { content: AndroidPermissionGuideContent }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <View style={{ marginHorizontal: -space.md }}>
        <SettingsRow expanded={isOpen} onPress={() => setOpen(!isOpen)} title={texts.troubleAction} />
      </View>
      {isOpen ? <Answer text={content.missingHelp} title={texts.missingOptionAction} /> : null}
      {isOpen && content.showRestrictedHelp ? (
        <Answer text={content.restrictedHelp} title={texts.restrictedSettingsAction} />
      ) : null}
    </>
  );
}

function Answer({ title, text }: { title: string; text: string }) {
  const { colors } = useTheme();
  return (
    <View>
      <AppText accessibilityRole="header" variant="titleSmall">
        {title}
      </AppText>
      <AppText style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
        {text}
      </AppText>
    </View>
  );
}
