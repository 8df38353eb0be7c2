/*
 * Wraps the guide film in a dialog of its own with a close button. The caller holds the visibility
 * and gets every request to close through onDismiss.
 */
import { View } from "react-native";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ActionButton } from "@/protection/page/ActionButton";
import { useProtectionGuideLayout } from "./guideLayout";
import { GuideFilm, guideStyles } from "./GuideParts";
import { paragraph } from "./permissionGuides";
import type { ProtectionVideoGuide } from "./protectionVideoGuides";

const { authorization } = appStrings.focusProtection;

interface Props {
  guide: ProtectionVideoGuide | null;
  visible: boolean;
  onDismiss: () => void;
}

/** The film by itself. Closing it ends the download. */
export function ProtectionGuideDialog({ guide, visible, onDismiss }: Props) {
  const { dialogHeight } = useProtectionGuideLayout();
  // Without a guide nothing is drawn. The check stands after the layout hook because React needs
  // the same hooks to run on each render.
  if (!guide) return null;
  // A drag on the content can't start a dismissal here, just as in the Android guide while its
  // film shows.
  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => false}
      onDismiss={onDismiss}
      style={{ borderRadius: radius.sheet, maxHeight: dialogHeight, maxWidth: 460, width: "100%" }}
      visible={visible}
    >
      <GuideFilm guide={guide} intro={paragraph(authorization.descriptionIos)} />
      <View style={guideStyles.foot}>
        <ActionButton onPress={onDismiss}>{appStrings.common.close}</ActionButton>
      </View>
    </SwipeDismissableDialog>
  );
}
