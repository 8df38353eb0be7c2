import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { appStrings } from "@/core/texts/appStrings";
import type { PlanningFocusPlan } from "@/intentions/records/planningOccurrence";
import { focusPlanOfSettings } from "@/planning/model/planningFocusPlan";
import { PlanningFocusPlanFields } from "./PlanningFocusPlanFields";

const texts = appStrings.planning.focusPlan;

interface Props {
  visible: boolean;
  initialPlan: PlanningFocusPlan | null;
  /** Null: the user's own timer settings apply. The owner hides the dialog. */
  onSave: (plan: PlanningFocusPlan | null) => void;
  onDismiss: () => void;
}

export function PlanningFocusPlanDialog({ visible, ...content }: Props) {
  const settings = useAppPreferences((preferences) => preferences.vererazuSettings);
  const start = content.initialPlan ?? focusPlanOfSettings(settings);
  return (
    <SwipeDismissableDialog
      visible={visible}
      onDismiss={content.onDismiss}
      canStartContentDrag={() => false}
      style={styles.dialog}
    >
      <Content key={JSON.stringify(start)} start={start} {...content} />
    </SwipeDismissableDialog>
  );
}

function Content({
  start,
  initialPlan,
  onSave,
  onDismiss,
}: Omit<Props, "visible"> & { start: PlanningFocusPlan }) {
  const { colors } = useTheme();
  const [plan, setPlan] = useState(start);
  function save(chosen: PlanningFocusPlan | null) {
    selectionFeedback();
    onSave(chosen);
  }
  return (
    <ScrollView bounces={false} contentContainerStyle={styles.content}>
      <AppText accessibilityRole="header" variant="titleLarge">
        {texts.title}
      </AppText>
      <PlanningFocusPlanFields plan={plan} onChange={setPlan} />
      <AppButton mode="contained" contentStyle={styles.main} onPress={() => save(plan)}>
        {texts.save}
      </AppButton>
      <View style={styles.others}>
        <AppButton textColor={colors.onSurfaceVariant} onPress={onDismiss}>
          {appStrings.common.cancel}
        </AppButton>
        {initialPlan ? <AppButton onPress={() => save(null)}>{texts.useCurrent}</AppButton> : null}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  dialog: { maxWidth: 440, width: "100%" },
  content: { gap: space.sm, paddingBottom: space.md, paddingHorizontal: space.gutter },
  main: { minHeight: touchTarget },
  others: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "space-around" },
});
