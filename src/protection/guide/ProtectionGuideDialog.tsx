import { ScrollView, View } from "react-native";
import { SwipeDismissableDialog } from "@/core/kit/SwipeDismissableDialog";
import { radius } from "@/core/kit/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ActionButton } from "@/protection/page/ActionButton";
import { useProtectionGuideLayout } from "./guideLayout";
import { GuideFilm, GuideHeader, guideStyles } from "./GuideParts";
import { paragraph } from "./permissionGuides";
import type { ProtectionVideoGuide } from "./protectionVideoGuides";

const { androidDisclosure, authorization } = appStrings.focusProtection;

interface Props {
  guide: ProtectionVideoGuide | null;
  visible: boolean;
  onDismiss: () => void;
}

/** The film by itself. Closing it ends the download. */
export function ProtectionGuideDialog({ guide, visible, onDismiss }: Props) {
  const { dialogHeight } = useProtectionGuideLayout();
  if (!guide) return null;
  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => false}
      onDismiss={onDismiss}
      style={{ borderRadius: radius.sheet, height: dialogHeight, maxWidth: 460, width: "100%" }}
      visible={visible}
    >
      <ScrollView contentContainerStyle={guideStyles.content} style={guideStyles.scroll}>
        <GuideHeader intro={paragraph(authorization.descriptionIos)} title={androidDisclosure.title} />
        <GuideFilm guide={guide} />
      </ScrollView>
      <View style={guideStyles.foot}>
        <ActionButton onPress={onDismiss}>{appStrings.common.close}</ActionButton>
      </View>
    </SwipeDismissableDialog>
  );
}
