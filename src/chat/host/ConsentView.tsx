import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { QuietLink } from "@/chat/look/QuietLink";
import { IconWell } from "@/chat/messages/IconWell";
import { UNDER_HEADER } from "@/chat/thread/ChatThread";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { AppButton } from "@/core/kit/AppButton";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { focusHeading } from "@/platform/view/modalFocus";
import { useChat } from "./ChatContext";

const { smartWyla: texts, wylaAllowance, wylaUsageBudget } = appStrings;

/** What the user agrees to before anything of theirs leaves the device. */
export function ConsentView({ kind }: { kind: "text" | "voice" }) {
  const { colors } = useTheme();
  const { engine, acceptTerms } = useChat();
  const { pricing, points, usageBudget, voice } = useSmartWyla();
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const [showsDetails, setShowsDetails] = useState(false);
  // The button comes up under the finger that has just pressed "send".
  const isGuarded = useDoubleTapGuard(true);
  const heading = useRef<View>(null);
  // It has taken the chat's place, and the field's with it.
  useEffect(() => focusHeading(heading.current), []);
  const prices = [points.text, points.voicePerMinute, points.image] as const;
  const ofPlan =
    usageBudget || pricing === "unknown" ? wylaUsageBudget.operationRule : wylaAllowance.consentCost;
  const muted = { color: colors.onSurfaceVariant };
  return (
    <>
      <ScrollView contentContainerStyle={styles.content}>
        <View accessible ref={heading} role="heading">
          <AppText variant="titleLarge">{texts.consentTitle}</AppText>
        </View>
        <SettingsGroup style={styles.group}>
          <Assurance
            icon="shield-lock-outline"
            text={texts.consentShort}
            title={texts.consentHeads.privacy}
          />
          <Assurance icon="gesture-tap" text={texts.consentActions} title={texts.consentHeads.actions} />
          <Assurance
            icon="circle-multiple-outline"
            text={pricing === "points" && !usageBudget ? texts.billingPrices(...prices) : ofPlan}
            title={texts.consentHeads.cost}
          />
          {kind === "voice" ? <Assurance icon="microphone-outline" text={texts.microphoneFirst} /> : null}
        </SettingsGroup>
        <View style={styles.link}>
          <QuietLink
            label={showsDetails ? texts.hideDetails : texts.details}
            onPress={() => setShowsDetails(!showsDetails)}
          />
        </View>
        {showsDetails ? (
          <AppText style={muted} variant="bodyMedium">
            {pricing === "points" ? `${texts.consent}\n\n${texts.billing(...prices)}` : texts.consent}
          </AppText>
        ) : null}
      </ScrollView>
      <View style={styles.buttons}>
        <AppButton
          contentStyle={styles.button}
          disabled={isBusy}
          mode="contained"
          onPress={() => acceptTerms(false)}
        >
          {kind === "voice" && voice ? texts.acceptVoice : texts.accept}
        </AppButton>
        {kind === "voice" ? (
          <AppButton contentStyle={styles.button} onPress={() => acceptTerms(true)}>
            {texts.acceptWriting}
          </AppButton>
        ) : null}
      </View>
      {isGuarded ? <DoubleTapGuard /> : null}
    </>
  );
}

function Assurance({ icon, title, text }: { icon: string; title?: string; text: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.assurance}>
      <IconWell color={colors.primary} icon={icon} />
      <View style={styles.words}>
        {title ? <AppText variant="titleSmall">{title}</AppText> : null}
        <AppText style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
          {text}
        </AppText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: space.sm, paddingHorizontal: space.gutter, paddingTop: UNDER_HEADER },
  group: { marginTop: space.sm },
  link: { alignItems: "flex-end" },
  assurance: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm, padding: space.sm },
  words: { flex: 1, gap: 2 },
  buttons: { gap: space.xxs, paddingHorizontal: space.gutter, paddingTop: space.xs },
  button: { minHeight: touchTarget },
});
