/*
 * Shows the steps for allowing protection on iOS, with a button to the settings and, where a film
 * can be watched, one that opens it. The steps and the film are two separate dialogs, and a single
 * flag decides which of them is visible.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { ScrollView, View } from "react-native";
import { useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { useScrollTop } from "@/core/kit/useScrollTop";
import { appStrings } from "@/core/texts/appStrings";
import { ActionButton } from "@/protection/page/ActionButton";
import { GuideHeader, GuideSteps, guideStyles } from "./GuideParts";
import { getIosProtectionVideoGuide, paragraph } from "./permissionGuides";
import { ProtectionGuideDialog } from "./ProtectionGuideDialog";
import { ProtectionGuideWatchButton } from "./ProtectionGuideWatchButton";
import { canWatchGuide } from "./protectionVideoGuides";

const texts = appStrings.focusProtection.iosPermissionGuide;

interface Props {
  onDismiss: () => void;
  onOpenSettings: () => void;
  onPrepared: () => void;
}

export function IosPermissionGuide({ visible, ...props }: Props & { visible: boolean }) {
  // Unmounting clears the flag, so a guide closed and opened again begins at the steps.
  return visible ? <Showing {...props} /> : null;
}

function Showing({ onDismiss, onOpenSettings, onPrepared }: Props) {
  const { colors } = useTheme();
  const { isAtTop, scrollProps } = useScrollTop();
  // The film is chosen by the device's locale once per showing; a later render can't swap it while
  // it plays.
  const [video] = useState(() => getIosProtectionVideoGuide(Intl.DateTimeFormat().resolvedOptions().locale));
  // The two dialogs read this flag in opposite ways, so they are not asked to show at once.
  // Closing the film sets it back to false, which brings the steps up again without ending the
  // guide.
  const [isWatching, setWatching] = useState(false);
  const report = useEffectEvent(onPrepared);
  // There are no device facts to wait for here, so the guide reports itself prepared right after
  // mounting, and once only.
  useEffect(() => report(), []);
  return (
    <>
      <SwipeDismissableDialog
        canStartContentDrag={isAtTop}
        onDismiss={onDismiss}
        style={[guideStyles.dialog, { borderColor: colors.outlineVariant }]}
        visible={!isWatching}
      >
        <ScrollView {...scrollProps} contentContainerStyle={guideStyles.content} style={guideStyles.scroll}>
          <GuideHeader icon="cellphone-cog" intro={paragraph(texts.intro)} title={texts.title} />
          <GuideSteps steps={texts.steps.map((step) => paragraph(step))} />
          {canWatchGuide(video) ? (
            <ProtectionGuideWatchButton guide={video} onPress={() => setWatching(true)} />
          ) : null}
        </ScrollView>
        <View style={guideStyles.foot}>
          <ActionButton icon="open-in-new" mode="contained" onPress={onOpenSettings}>
            {texts.openSettings}
          </ActionButton>
          <ActionButton onPress={onDismiss}>{appStrings.common.cancel}</ActionButton>
        </View>
      </SwipeDismissableDialog>
      <ProtectionGuideDialog guide={video} onDismiss={() => setWatching(false)} visible={isWatching} />
    </>
  );
}
