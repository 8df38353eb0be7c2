import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { LowBalanceBar } from "@/chat/cards/LowBalanceBar";
import { QuietLink } from "@/chat/look/QuietLink";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { isLowPoints, messagesLeft } from "@/companion/wallet/pointCosts";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { hasSystemPages, openSystemPage } from "@/platform/links";
import { useChat, useChatRule } from "./ChatContext";
import { isResting, momentOf, pointsLeft } from "./chatRules";
import { chatStrip, type Strip } from "./chatStrip";
import { useWalletEntry } from "./useWalletEntry";

const { smartWyla: texts, wylaAllowance, wylaUsageBudget } = appStrings;

/** Between the thread and the composer: a failure, a limit, or how little is left. */
export function StripLine() {
  const { engine, composer, sheet, flow } = useChat();
  const wyla = useSmartWyla();
  const { shortfall, parkNote, notice, retry } = useSignal(sheet);
  const parking = useSignal(composer, (state) => state.parking);
  const isCovered = useSignal(composer, (state) => state.attachRowsOpen);
  const isCardsMode = useSignal(flow.state, (state) => state.active);
  const issue = useSignal(engine.state, (chat) => chat.issue);
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  const resting = useChatRule(isResting);
  const mayHint = useChatRule(momentOf) !== "focusRound";
  if (isCardsMode) return null;

  const hasRetry = retry !== null;
  const strip = chatStrip({
    ...wyla,
    shortfall,
    parkNote,
    parking,
    notice,
    issue,
    resting,
    hasRetry,
    mayHint,
  });
  if (strip && !isCovered) return <Line {...strip} />;
  const balance = pointsLeft(wyla);
  if (balance === null || !isLowPoints(balance, wyla.points) || parking || isInCall || !mayHint) return null;
  return (
    <View style={styles.place}>
      <LowBalanceBar
        line={texts.balanceCovers(Math.max(0, balance), messagesLeft(balance, wyla.points))}
        state={balance <= 0 ? "out" : "low"}
      />
    </View>
  );
}

function Line({ text, action, noted }: Strip) {
  const { colors } = useTheme();
  const { engine, wyla } = useChat();
  const isBusy = useSignal(engine.state, (chat) => chat.busy);
  const link = useAction(action);
  useEffect(() => {
    if (!noted) return;
    if (noted === "nearDay") lightImpactFeedback();
    // Only once it has gone: the note of it takes the line away.
    return () => wyla.get().noteToday(noted);
  }, [noted, wyla]);
  return (
    <View aria-live="polite" style={[styles.place, styles.strip, { borderColor: colors.outlineVariant }]}>
      <AppText style={[styles.text, { color: colors.onSurfaceVariant }]} variant="bodySmall">
        {text}
      </AppText>
      {link ? <QuietLink disabled={isBusy} label={link.label} onPress={link.open} /> : null}
    </View>
  );
}

function useAction(action: Strip["action"]): { label: string; open(): void } | null {
  const { engine, sheet, retry, sendWithExtra } = useChat();
  const wallet = useWalletEntry();
  const hasBudget = useSmartWyla((wyla) => wyla.usageBudget !== null);
  async function openSettings() {
    if (!(await openSystemPage("app"))) changeFields(sheet, { notice: texts.settingsFailed });
  }
  switch (action) {
    case "reopen":
      return { label: texts.retry, open: engine.onRetry };
    case "retry":
      return { label: texts.retry, open: retry };
    case "settings":
      return hasSystemPages ? { label: texts.openSettings, open: openSettings } : null;
    case "useExtra":
      return { label: (hasBudget ? wylaUsageBudget : wylaAllowance).useExtra, open: sendWithExtra };
    case "wallet":
      return wallet;
    case undefined:
      return null;
  }
}

const styles = StyleSheet.create({
  place: { marginHorizontal: space.sm, marginTop: space.xxs },
  strip: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: space.xxs,
    minHeight: touchTarget,
    paddingLeft: space.xxs,
    paddingRight: space.sm,
  },
  text: { flex: 1, fontSize: 13, lineHeight: 19, paddingVertical: space.xs },
});
