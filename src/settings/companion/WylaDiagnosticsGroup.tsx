import { useState } from "react";
import { useWylaFailure } from "@/chat/entry/useWylaFailure";
import { AppButton } from "@/core/kit/AppButton";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla.diagnostics;

/** His last failure, to be copied for support. */
export function WylaDiagnosticsGroup() {
  const { description, copy } = useWylaFailure();
  const [result, setResult] = useState<"copied" | "copyFailed" | null>(null);
  if (!description) return null;

  const copyFailure = () =>
    copy().then(
      () => setResult("copied"),
      () => setResult("copyFailed"),
    );
  return (
    <SettingsGroup
      footer={
        result && (
          <SettingsFootnote tone={result === "copied" ? "neutral" : "error"}>
            {texts[result]}
          </SettingsFootnote>
        )
      }
    >
      <SettingsRow
        description={description}
        title={texts.title}
        trailing={
          <AppButton compact onPress={copyFailure}>
            {texts.copy}
          </AppButton>
        }
      />
    </SettingsGroup>
  );
}
