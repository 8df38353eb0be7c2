/*
 * Supplies the icon, label, hint and handler for the session buttons, with the handlers taken from
 * home's session control. Which of them appear is not decided here.
 */
import { appStrings } from "@/core/texts/appStrings";
import { useHome } from "@/home/session/useHome";
import type { SessionActionPresentation } from "@/home/timer/SessionControls";

const texts = appStrings.vererazu.home.sessionActions;

export function useSessionActionPresentation(): SessionActionPresentation {
  const { control, isOpenTimer } = useHome();
  // Several entries share a handler and differ in wording: finishForNow and endAndSave both
  // request the end, skipFocus and skipBreak both skip. An open timer changes just the label of
  // skipBreak.
  return {
    finishForNow: {
      icon: "check-circle-outline",
      label: texts.finishForNow,
      accessibilityHint: texts.endAndSaveHint,
      onPress: control.requestEnd,
    },
    skipFocus: { icon: "coffee-outline", label: texts.skipFocus, onPress: control.skip },
    skipBreak: {
      icon: "play-circle-outline",
      label: isOpenTimer ? texts.returnToFocus : texts.skipBreak,
      onPress: control.skip,
    },
    takeBreak: {
      icon: "coffee-outline",
      label: texts.takeBreak,
      accessibilityHint: texts.takeBreakHint,
      onPress: control.askForBreak,
    },
    endAndSave: {
      icon: "stop-circle-outline",
      label: texts.endAndSave,
      accessibilityHint: texts.endAndSaveHint,
      onPress: control.requestEnd,
    },
  };
}
