import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { UnreadableWallet } from "@/companion/usage/UnreadableWallet";
import { WalletContents } from "@/companion/usage/WalletContents";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useChat, useChatRule } from "./ChatContext";
import { hasPointsOnly, isResting, walletReason } from "./chatRules";
import { useStatusLine } from "./useStatusLine";

const { smartWyla: texts, wylaUsageBudget } = appStrings;

export function WalletView() {
  const { engine } = useChat();
  const leadsBack = useSignal(engine.state, (chat) => chat.walletFromChat);
  const countsPoints = useSmartWyla(hasPointsOnly);
  return (
    <>
      <WalletHeader title={countsPoints ? texts.walletTitle : wylaUsageBudget.title} />
      <UnreadableWallet onRetry={engine.onRetry} style={styles.unreadable} />
      {useChatRule(isResting) ? (
        <Resting />
      ) : (
        <ScrollView contentContainerStyle={styles.content}>
          <Reason />
          <WalletContents onSignedIn={leadsBack ? engine.onOpen : undefined} />
        </ScrollView>
      )}
    </>
  );
}

function Reason() {
  const { colors } = useTheme();
  const { engine } = useChat();
  const needed = useSignal(engine.state, (chat) => chat.needed);
  const reason = useSmartWyla((wyla) => walletReason(needed, wyla));
  if (reason === null) return null;
  return (
    <AppText aria-live="polite" style={[styles.reason, { color: colors.tertiary }]} variant="bodyLarge">
      {reason}
    </AppText>
  );
}

function WalletHeader({ title }: { title: string }) {
  const { colors } = useTheme();
  const { engine } = useChat();
  const leadsBack = useSignal(engine.state, (chat) => chat.walletFromChat);
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  const line = useStatusLine(true);
  return (
    <View style={styles.header}>
      {leadsBack ? (
        <IconButton accessibilityLabel={texts.backToChat} icon="arrow-right" onPress={engine.onOpen} />
      ) : null}
      <View style={[styles.titles, !leadsBack && styles.inset]}>
        <AppText role="heading" variant="titleLarge">
          {title}
        </AppText>
        {line ? (
          // A count of seconds would never let a screen reader finish.
          <View aria-live={line.live ? "polite" : undefined} style={styles.status}>
            {line.live ? <View style={[styles.dot, { backgroundColor: colors.primary }]} /> : null}
            <AppText
              numberOfLines={1}
              style={{ color: line.live ? colors.primary : colors.onSurfaceVariant }}
              variant="bodySmall"
            >
              {line.text}
            </AppText>
          </View>
        ) : null}
      </View>
      <IconButton
        accessibilityLabel={isInCall ? texts.endTalk : texts.close}
        icon="close"
        onPress={engine.onClose}
      />
    </View>
  );
}

function Resting() {
  const { engine } = useChat();
  const issue = useSignal(engine.state, (chat) => chat.issue);
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  return (
    <>
      <View style={styles.resting}>
        <AppText aria-live="polite" style={styles.restingText} variant="bodyLarge">
          {issue ? texts.issues[issue] : texts.restingBody}
        </AppText>
      </View>
      <AppButton
        accessibilityLabel={texts.retry}
        contentStyle={styles.retryContent}
        disabled={isBusy}
        icon="refresh"
        loading={isBusy}
        mode="contained"
        onPress={engine.onRetry}
        style={styles.retry}
      >
        {texts.retry}
      </AppButton>
    </>
  );
}

const styles = StyleSheet.create({
  unreadable: { marginHorizontal: space.gutter },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    paddingHorizontal: space.xxs,
    paddingTop: space.xs,
  },
  titles: { flex: 1 },
  inset: { paddingRight: space.md },
  status: { alignItems: "center", flexDirection: "row-reverse", gap: 6 },
  dot: { borderRadius: 3, height: 6, width: 6 },
  content: { paddingBottom: space.gutter, paddingHorizontal: space.gutter },
  reason: { marginTop: space.sm },
  resting: { flex: 1, justifyContent: "center", padding: space.xl },
  restingText: { textAlign: "center" },
  retry: { marginHorizontal: space.gutter },
  retryContent: { minHeight: touchTarget },
});
