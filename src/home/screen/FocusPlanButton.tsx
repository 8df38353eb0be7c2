/*
 * Shows a planned intention's timer settings as a button and opens an editor for them. What is
 * saved goes to two places, the home draft and the timer's dial, which have to agree on the
 * minutes. The plan passed in as a prop is not changed itself.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";
import { useHome } from "@/home/session/useHome";
import type { PlanningFocusPlan } from "@/intentions/records/planningOccurrence";

/**
 * The editor comes through a dynamic import, so its module is not a static dependency of home.
 */
const PlanningFocusPlanDialog = lazyDialog(
  () => import("@/planning/editor/PlanningFocusPlanDialog"),
  "PlanningFocusPlanDialog",
);

const texts = appStrings.planning.focusPlan;

/** The next cycle runs on a planned intention's own timer; what is changed here holds for that cycle only. */
export function FocusPlanButton({ plan, summary }: { plan: PlanningFocusPlan; summary: string }) {
  const { draft, timer } = useHome();
  const [isOpen, setOpen] = useState(false);
  const color = capsuleSurfaceColors[useTheme().dark ? "dark" : "light"].ink;
  const top = useIconAlignedTextOffset();

  // Null takes the plan out of the draft and leaves the dial where it stands. In both cases the
  // editor closes.
  function save(focusPlan: PlanningFocusPlan | null) {
    draft.change({ focusPlan });
    // The dial may have been turned, and a plan that is the same as before would not turn it back.
    if (focusPlan) timer.selectFocusMinutes(focusPlan.focusMinutes);
    setOpen(false);
  }

  // The editor opens with the dial's minutes, not the plan's: a plan of 25 with the dial turned to
  // 40 starts at 40. The plan's other fields are taken over as they are.
  return (
    <>
      <CapsuleButton
        accessibilityHint={texts.editHint}
        accessibilityLabel={appStrings.common.nameWithState(texts.title, summary)}
        onPress={() => setOpen(true)}
      >
        <Icon color={color} size={16} source="timer-cog-outline" />
        <AppText style={[styles.text, { color, top }]}>{summary}</AppText>
      </CapsuleButton>
      <PlanningFocusPlanDialog
        initialPlan={{ ...plan, focusMinutes: timer.selectedFocusMinutes }}
        onDismiss={() => setOpen(false)}
        onSave={save}
        visible={isOpen}
      />
    </>
  );
}

const styles = StyleSheet.create({ text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium } });
