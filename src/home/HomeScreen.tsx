import { router, useLocalSearchParams } from "expo-router";
import { useState } from "react";
import { CampaignSurface } from "@/campaigns/entry";
import { AppBackground } from "@/core/background/AppBackground";
import { useBackAction } from "@/core/kit/useBackAction";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { RecallPauses, useThoughtVault } from "@/readiness/entry";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { CycleCelebration } from "./screen/CycleCelebration";
import { HomeContent } from "./screen/HomeContent";
import {
  AlertQuestions,
  BreakQuestion,
  ExtensionQuestion,
  MissedEndQuestion,
  ReminderOffer,
  StopQuestion,
} from "./screen/HomeDialogs";
import { HomeNotices } from "./screen/HomeNotices";
import { useIsAtRest } from "./screen/useIsAtRest";
import { HomeContext, useHomeSession } from "./session/useHome";
import { useSessionPublishing } from "./session/useSessionPublishing";
import { useStartRequests } from "./session/useStartRequests";
import { useTimerNotificationActions } from "./session/useTimerNotificationActions";
import { useTodayFocusSeconds } from "./session/useTodayFocusSeconds";
import { HomeControlSheet } from "./timer/HomeControlSheet";

/** The timer: what people see every day. It owns the one running session. */
export function HomeScreen() {
  const home = useHomeSession();
  useSessionPublishing(home);
  useStartRequests(home);
  useTimerNotificationActions(home);

  const { timer, quiet, isFocused } = home;
  useAppLaunchScreenReady(timer.hasRestoreError || (timer.isReady && quiet.isSettled));
  const { minimizeFocusSession } = useVererazuFocusDisplay();
  useBackAction(quiet.isOn && isFocused, minimizeFocusSession);

  return (
    <HomeContext value={home}>
      <AppBackground backdrop="scene">
        <HomeLayers />
        <RecallPauses phase={timer.phase} status={timer.status} time={timer.time} />
      </AppBackground>
    </HomeContext>
  );
}

function HomeLayers() {
  const [isSheetOpen, setSheetOpen] = useState(false);
  return (
    <>
      <HomeContent onOpenSheet={() => setSheetOpen(true)} />
      <FocusReminder isCovered={isSheetOpen} />
      <CampaignSurface />
      {isSheetOpen ? <ControlSheet onClose={() => setSheetOpen(false)} /> : null}
      <StopQuestion />
      <CycleCelebration />
      <BreakQuestion />
      <ExtensionQuestion />
      <AlertQuestions />
      <MissedEndQuestion />
      <HomeNotices />
    </>
  );
}

function ControlSheet({ onClose }: { onClose: () => void }) {
  const thoughts = useThoughtVault();
  const todayFocusSeconds = useTodayFocusSeconds() ?? 0;
  return (
    <HomeControlSheet
      onDismiss={onClose}
      onOpenThoughts={thoughts?.requestReview ?? null}
      todayFocusSeconds={todayFocusSeconds}
      visible
    />
  );
}

/** Opened from its offer, or by a tap on the reminder itself. */
function FocusReminder({ isCovered }: { isCovered: boolean }) {
  const { focusReminder } = useLocalSearchParams<{ focusReminder?: string }>();
  const [isOpen, setOpen] = useState(false);
  const isAtRest = useIsAtRest();
  return (
    <ReminderOffer
      isAtRest={isAtRest && !isCovered && !isOpen}
      isOpen={isOpen || focusReminder === "open"}
      onClose={() => {
        setOpen(false);
        if (focusReminder) router.setParams({ focusReminder: undefined });
      }}
      onOpen={() => setOpen(true)}
    />
  );
}
