/*
 * Draws the two setup steps and a single button beneath them that leads to whatever is still to be
 * done. The status decides how both steps look and where the button goes, while the flow carries
 * out the action and tells when the button must wait. Nothing is stored here: once the flow has
 * changed the settings or the permission, a new status moves the steps on.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { findList } from "@/protection/model/protectionSettings";
import { ActionButton } from "./ActionButton";
import type { ProtectionStatus } from "./protectionStatus";
import { StepMarker } from "./StepMarker";
import type { SetupFlow } from "./useSetupFlow";

const texts = appStrings.focusProtection.setup;

/** The apps, the permission, and one button for whichever is next. */
export function SetupSteps({ status, flow }: { status: ProtectionStatus; flow: SetupFlow }) {
  const { colors } = useTheme();
  // The two are independent, because the permission can be granted before any app is chosen. Then
  // step 2 is complete while step 1 is still current, and the hint explains that apps are what
  // remains. With neither done, step 2 gets no state at all, so that only one step is marked as
  // current.
  const { hasChosenApps, hasPermission } = status;
  const configuration = useFocusProtection((protection) => protection.effectiveConfiguration);
  // A list that can't be found counts as 0 instead of failing the render.
  const count = findList(configuration, configuration.activeListId)?.selectionCount ?? 0;
  // Serves the main button while no apps are chosen, and the edit button of step 1 afterwards.
  const chooseApps = () => flow.editList(configuration.activeListId);
  return (
    <View style={styles.steps}>
      <SetupStep
        description={hasChosenApps ? texts.appsSelected(count) : texts.appsPending}
        number={1}
        onEdit={hasChosenApps ? chooseApps : undefined}
        state={hasChosenApps ? "complete" : "current"}
        title={texts.appsTitle}
      />
      <SetupStep
        description={hasPermission ? texts.permissionDone : texts.permissionPendingAndroid}
        number={2}
        state={hasPermission ? "complete" : hasChosenApps ? "current" : undefined}
        title={texts.permissionTitle}
      />
      {hasPermission ? (
        <AppText style={[styles.hint, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
          {texts.chooseAppsWhenAuthorized}
        </AppText>
      ) : null}
      <ActionButton
        disabled={flow.isBusy}
        loading={flow.isBusy}
        mode="contained"
        onPress={hasChosenApps ? flow.authorize : chooseApps}
      >
        {hasChosenApps ? texts.showPermissionSteps : texts.chooseApps}
      </ActionButton>
    </View>
  );
}

interface StepProps {
  number: number;
  title: string;
  description: string;
  state?: "current" | "complete";
  onEdit?: () => void;
}

/**
 * The words are one accessible element with a joined label, and the edit button stays outside it
 * so that it can be reached on its own.
 */
function SetupStep({ number, title, description, state, onEdit }: StepProps) {
  const { colors } = useTheme();
  // Stays undefined for a step without a state, and the label's filter then drops it: step 2 is
  // read as number, title and description, without a gap between the full stops.
  const progress = state && { current: texts.currentStep, complete: texts.completedStep }[state];
  return (
    <View style={styles.step}>
      <StepMarker number={number} state={state} />
      <View
        accessible
        aria-label={[number, title, progress, description].filter(Boolean).join(". ")}
        style={styles.words}
      >
        <AppText variant="titleMedium">{title}</AppText>
        <AppText style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
          {description}
        </AppText>
      </View>
      {onEdit ? (
        <ActionButton accessibilityLabel={texts.editAppsAccessibility} compact onPress={onEdit}>
          {texts.editApps}
        </ActionButton>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  steps: { gap: space.md, padding: space.lg },
  step: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  words: { flex: 1 },
  hint: { textAlign: "center" },
});
