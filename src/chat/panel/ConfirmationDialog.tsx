/*
 * Asks the user about a plan before it is run, and lets them change it first. The question comes
 * from the parent, while busy and failed are read from the panel's state; the answers go back to
 * the panel as confirm, decline, dismiss or edit. Two dialogs share the one visible flag: the
 * question, and the editor that takes its place while the plan is being edited.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { cannotSimplyBeUndone } from "@/chat/commands/planPolicy";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { CommandPanel, PanelState } from "./commandPanel";
import { editableParts } from "./editableParts";
import { EditPlanDialog } from "./EditPlanDialog";

const texts = appStrings.smartWyla;

interface Props {
  visible: boolean;
  question: PanelState["question"];
  panel: CommandPanel;
}

/** Asks before what can't simply be taken back, with the safe answer in front, and about a plan that came late. */
export function ConfirmationDialog({ visible, question, panel }: Props) {
  const busy = useSignal(panel.state, (state) => state.busy);
  /** The plan whose words and times the user is changing. */
  const [editedId, setEditedId] = useState<string | null>(null);
  // Adds an error line under the plan's lines; the answers stay as they were, so the user can try
  // again or cancel.
  const failed = useSignal(panel.state, (state) => state.failed);
  const plan = question?.plan;
  // Without a plan this is false, so the careful order of answers is the default.
  const isHarmless = plan !== undefined && !cannotSimplyBeUndone(plan);
  // An explicit no calls decline, whereas closing the dialog without an answer calls dismiss; the
  // panel is told which of the two it was.
  const cancel = {
    label: texts.confirmCancel,
    disabled: busy,
    onPress: () => plan && panel.decline(plan),
  };
  const run = {
    label: texts.confirmAction,
    disabled: busy,
    loading: busy,
    onPress: () => plan && panel.confirm(plan),
  };
  // Compared by id and not kept as a flag: if another plan arrives while the editor is open, its
  // question is shown first and not its editor.
  const isEditing = plan !== undefined && editedId === plan.id;
  const edit = { label: texts.editPlan.open, disabled: busy, onPress: () => setEditedId(plan?.id ?? null) };
  // One action with editable parts is enough to offer the edit button; without a plan this is
  // undefined and the button is left out.
  const mayEdit = plan?.actions.some((action) => editableParts(action).length > 0);
  // The primary tone goes with the first answer: running for a harmless plan, cancelling for any
  // other, where running is marked as danger.
  const answers = isHarmless
    ? [{ ...run, tone: "primary" } as const, cancel]
    : [{ ...cancel, tone: "primary" } as const, { ...run, tone: "danger" } as const];
  // The two conditions for visibility exclude each other, so the dialogs don't stack. Dismissing
  // the editor brings the question back; saving does so only after panel.edit has resolved, and
  // until then the editor stays open.
  return (
    <>
      <EditPlanDialog
        busy={busy}
        onDismiss={() => setEditedId(null)}
        onSave={(actions) => plan && void panel.edit(plan, actions).then(() => setEditedId(null))}
        plan={plan}
        visible={visible && isEditing}
      />
      <FreshGlassDialog
        actions={mayEdit ? [...answers, edit] : answers}
        description={plan?.recovered ? texts.control.recoveredPlan : texts.confirmLead}
        dismissable={!busy}
        icon="shield-check-outline"
        onDismiss={() => plan && panel.dismiss(plan)}
        title={texts.confirmTitle}
        visible={visible && !isEditing}
      >
        <View style={styles.lines}>
          {question?.lines.map((line, position) => (
            <AppText key={position} style={styles.line}>
              {isolateLatin(line)}
            </AppText>
          ))}
          {failed && <SettingsFootnote tone="error">{texts.control.failed}</SettingsFootnote>}
        </View>
      </FreshGlassDialog>
    </>
  );
}

const styles = StyleSheet.create({
  lines: { gap: space.xs },
  line: { ...typeRoles.label, fontSize: 16, lineHeight: 24, textAlign: "center" },
});
