/*
 * Maps the actions the session allows to toolbar buttons and lays them out in a fixed order.
 * Labels and handlers come from the parent through `presentation`, while the short texts under the
 * buttons are chosen here. The tools button is there in every state; the others depend on
 * `actions`.
 */
import { StyleSheet, View } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import type { SessionAction } from "@/timer/session/sessionActions";
import { SessionToolbar, type SessionToolbarItem } from "./SessionToolbar";

/**
 * Restoring the focus view is kept apart because it brings its own handler and a ready state.
 */
type ToolbarAction = Exclude<SessionAction, "restoreFocusView">;

export type SessionActionPresentation = Record<
  ToolbarAction,
  { label: string; icon: string; onPress: () => void; accessibilityHint?: string }
>;

interface Props {
  actions: readonly SessionAction[];
  presentation: SessionActionPresentation;
  /** Back to the focus view that was left. */
  restore: { accessibilityLabel: string; ready: boolean; onPress: () => void };
  tools: { accessibilityLabel: string; accessibilityHint: string; disabled: boolean; onPress: () => void };
}

const texts = appStrings.vererazu.home.sessionToolbar;

/**
 * Typed as a full record, so a new toolbar action does not compile until it has a short label.
 */
const shortLabels: Record<ToolbarAction, string> = {
  skipFocus: texts.skipFocus,
  skipBreak: texts.skipBreak,
  takeBreak: texts.takeBreak,
  endAndSave: texts.end,
  finishForNow: texts.finish,
};

/** What the session allows now: the next phase at the right, the tools in the middle, the end at the left. */
export function SessionControls({ actions, presentation, restore, tools }: Props) {
  // Keeps the order of `actions`, not that of `wanted`. The short label replaces the one spread in
  // from the presentation, and the full wording remains for screen readers.
  function present(wanted: readonly SessionAction[]): SessionToolbarItem[] {
    return actions
      .filter((action): action is ToolbarAction => wanted.includes(action))
      .map((action) => ({
        ...presentation[action],
        key: action,
        label: shortLabels[action],
        accessibilityLabel: presentation[action].label,
      }));
  }
  // Built on every render but placed only if the action is allowed; until `ready` it is shown
  // disabled.
  const restoring: SessionToolbarItem = {
    key: "restoreFocusView",
    label: texts.restore,
    icon: "fit-to-screen-outline",
    accessibilityLabel: restore.accessibilityLabel,
    disabled: !restore.ready,
    onPress: restore.onPress,
  };
  return (
    <View style={styles.column}>
      <SessionToolbar
        items={[
          ...present(["skipFocus", "skipBreak", "takeBreak"]),
          ...(actions.includes("restoreFocusView") ? [restoring] : []),
          { ...tools, key: "tools", label: texts.tools, icon: "dots-horizontal-circle-outline" },
          ...present(["endAndSave", "finishForNow"]),
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({ column: { alignItems: "center", marginTop: 10, width: "100%" } });
