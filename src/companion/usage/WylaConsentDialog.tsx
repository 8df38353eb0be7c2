/*
 * Shows the terms of paid requests and lets the user accept them or put them off. The wallet's
 * state picks between the wording for points and that for a usage budget; the long terms and the
 * prices wait behind a toggle. Accepting runs `activate`, and `onAccepted` follows only once that
 * has resolved, so the caller can then go on with the request it held back.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const { smartWyla: texts, wylaUsageBudget, wylaCredit } = appStrings;

interface Props {
  visible: boolean;
  onDismiss: () => void;
  onAccepted: () => void;
}

function Consent({ visible, onDismiss, onAccepted }: Props) {
  const ink = { color: useTheme().colors.onSurfaceVariant };
  const { usageBudget, balance, points, activate } = useSmartWyla();
  // While false, the long texts aren't rendered at all.
  const [expanded, setExpanded] = useState(false);
  // Points need a known balance and no budget: a balance of 40 without a budget gives the point
  // prices, while with both null the budget's wording is used.
  const inPoints = usageBudget === null && balance !== null;
  const cost = inPoints ? texts.billingShortTerms : wylaUsageBudget.operationRule;
  const prices = inPoints
    ? texts.billing(points.text, points.voicePerMinute, points.image)
    : wylaUsageBudget.description;
  // A paragraph's text is its key, so the texts within one list have to differ.
  return (
    <GlassDialog
      stickyActions
      visible={visible}
      title={texts.consentTitle}
      onDismiss={onDismiss}
      actions={[
        { label: wylaCredit.consentAccept, tone: "primary", onPress: () => void activate().then(onAccepted) },
        { label: texts.notNow, tone: "neutral", onPress: onDismiss },
      ]}
    >
      <View style={styles.terms}>
        {[texts.consentShort, texts.consentActions, cost].map((paragraph) => (
          <AppText key={paragraph} variant="bodyMedium" style={[styles.paragraph, ink]}>
            {paragraph}
          </AppText>
        ))}
        <AppButton
          compact
          icon={expanded ? "chevron-up" : "chevron-down"}
          accessibilityState={{ expanded }}
          onPress={() => setExpanded(!expanded)}
          style={styles.toggle}
        >
          {expanded ? texts.hideDetails : texts.details}
        </AppButton>
        {(expanded ? [texts.consent, prices] : []).map((paragraph) => (
          <AppText key={paragraph} variant="bodySmall" style={[styles.smallPrint, ink]}>
            {paragraph}
          </AppText>
        ))}
      </View>
    </GlassDialog>
  );
}

export const WylaConsentDialog = freshDialog(Consent);

const styles = StyleSheet.create({
  terms: { gap: space.xs },
  paragraph: { lineHeight: 23 },
  smallPrint: { lineHeight: 20 },
  toggle: { alignSelf: "flex-end" },
});
