/*
 * Draws a row that unfolds answers for people who can't find or switch on the setting. The answers
 * are mounted only while it is open, and their layout tells the parent, which can then scroll them
 * into view.
 */
import { useState } from "react";
import { View } from "react-native";
import { useTheme } from "react-native-paper";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { AndroidPermissionGuideContent } from "./permissionGuides";

const texts = appStrings.focusProtection.androidDisclosure;

interface Props {
  content: AndroidPermissionGuideContent;
  /** The answers are laid out; in a low window they lie below its edge. */
  onUnfolded: () => void;
}

/**
 * onUnfolded hangs on onLayout and not on the press, because at the press the answers have no
 * height yet and a scroll to the end would stop above them. It is called again if their layout
 * changes later.
 */
export function GuideHelp({ content, onUnfolded }: Props) {
  // Local state, so the row is folded again whenever the steps around it are mounted anew, as
  // after the film.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <View style={{ borderRadius: radius.row, marginHorizontal: -space.md, overflow: "hidden" }}>
        <SettingsRow expanded={isOpen} onPress={() => setOpen(!isOpen)} title={texts.troubleAction} />
      </View>
      {isOpen ? (
        <View onLayout={onUnfolded} style={{ gap: space.sm }}>
          <Answer text={content.missingHelp} title={texts.missingOptionAction} />
          {content.showRestrictedHelp ? (
            <Answer text={content.restrictedHelp} title={texts.restrictedSettingsAction} />
          ) : null}
        </View>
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
