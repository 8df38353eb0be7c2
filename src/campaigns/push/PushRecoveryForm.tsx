/*
 * Draws the form for push recovery: one button asks for a code, a field takes it, and a second
 * button hands it in. Both buttons go through send, which calls recover and passes the outcome to
 * onResult. The form keeps only the typed code and its busy state; whether the error text shows is
 * the parent's decision, through hasFailed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { TextInput } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { westernDigits } from "@/core/texts/westernDigits";

export type RecoveryResult = "idle" | "sent" | "recovered" | "error";

const CODE_LENGTH = 6;
const texts = appStrings.campaigns;

interface Props {
  hasFailed: boolean;
  recover: (code: string) => Promise<RecoveryResult>;
  onResult: (result: RecoveryResult) => void;
}

/** Takes a push token back from an earlier installation, by a code that the server pushes to it. */
export function PushRecoveryForm({ hasFailed, recover, onResult }: Props) {
  // Holds cleaned digits only, at most CODE_LENGTH of them: a pasted "12 34 567" loses its spaces
  // first and is then cut to "123456".
  const [code, setCode] = useState("");
  const [isBusy, setBusy] = useState(false);

  async function send(given: string) {
    selectionFeedback();
    setBusy(true);
    // A rejection becomes the result "error", so the parent hears of it the same way as of an
    // error that recover returns, and the busy state is still released below.
    const result = await recover(given).catch(() => "error" as const);
    // After an error the code stays in the field, so that one wrong digit can be corrected without
    // typing the rest again.
    if (result !== "error") setCode("");
    onResult(result);
    setBusy(false);
  }

  return (
    <>
      <SettingsFootnote>{texts.recoveryDescription}</SettingsFootnote>
      <View style={styles.form}>
        <AppButton disabled={isBusy} loading={isBusy} mode="contained-tonal" onPress={() => void send("")}>
          {texts.recoverySend}
        </AppButton>
        {/* Cut after the cleaning: the field's own limit would count the spaces of a pasted code. */}
        <TextInput
          accessibilityLabel={texts.recoveryCode}
          contentStyle={styles.code}
          keyboardType="number-pad"
          mode="outlined"
          onChangeText={(text) => setCode(westernDigits(text).replace(/\D/g, "").slice(0, CODE_LENGTH))}
          placeholder={texts.recoveryCode}
          value={code}
        />
        <AppButton
          disabled={isBusy || code.length !== CODE_LENGTH}
          mode="contained"
          onPress={() => void send(code)}
        >
          {texts.recoveryVerify}
        </AppButton>
      </View>
      <View aria-live="polite">
        <SettingsFootnote tone={hasFailed ? "error" : "neutral"}>
          {hasFailed ? texts.recoveryError : texts.recoveryHint}
        </SettingsFootnote>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.xs, marginTop: space.xs, paddingHorizontal: space.md },
  code: { fontFamily: fontFamilies.regular, textAlign: "center", writingDirection: "ltr" },
});
