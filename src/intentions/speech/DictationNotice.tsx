/*
 * Shows the reason why dictation ended as an error message, and for a missing permission offers to
 * open the app's system settings. The notice belongs to the dictation hook; only the failure to
 * open the settings is kept here.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { appStrings } from "@/core/texts/appStrings";
import { hasSystemPages, openSystemPage } from "@/platform/links";
import type { Dictation } from "./useDictation";

const texts = appStrings.intentions.voice;
const DURATION_MS = 5000;
/** Above the buttons at the lower edge of the screen. */
const BOTTOM = 104;

/** Why dictation ended, and the way to the microphone's permission. */
export function DictationNotice({ notice, dismissNotice }: Pick<Dictation, "notice" | "dismissNotice">) {
  // While set, it replaces the notice's text and also removes the settings action, so the failed
  // step is not offered again.
  const [hasSettingsFailed, setSettingsFailed] = useState(false);

  // Both are cleared together; a flag left behind would make the next notice show the settings
  // failure instead of its own text.
  function dismiss() {
    setSettingsFailed(false);
    dismissNotice();
  }

  async function openSettings() {
    // The notice closes only when the page has opened; otherwise it stays and changes its text.
    if (await openSystemPage("app")) dismiss();
    else setSettingsFailed(true);
  }

  if (!notice) return null;
  const offersSettings = notice === "permission" && hasSystemPages && !hasSettingsFailed;
  return (
    <AppPortal>
      <AppSnackbar
        // A new text stays its full time.
        key={hasSettingsFailed ? "settings" : notice}
        visible
        tone="error"
        duration={DURATION_MS}
        onDismiss={dismiss}
        action={offersSettings ? { label: texts.settings, onPress: () => void openSettings() } : undefined}
        wrapperStyle={{ bottom: BOTTOM }}
      >
        {hasSettingsFailed ? texts.settingsFailed : texts.errors[notice]}
      </AppSnackbar>
    </AppPortal>
  );
}
