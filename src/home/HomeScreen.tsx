import { useEffect, useEffectEvent, useState } from "react";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { AppBackground } from "@/core/background/AppBackground";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { lazyPart } from "@/core/launch/lazyPart";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { HomeHelp } from "./companion/HomeHelp";
import { ReviewPrompt } from "./offers/ReviewPrompt";
import { UpdateOffer } from "./offers/UpdateOffer";
import { WelcomeOffer } from "./offers/WelcomeOffer";
import { WhatsNewOffer } from "./offers/WhatsNewOffer";
import { AlertQuestions } from "./questions/AlertQuestions";
import { BreakQuestion } from "./questions/BreakQuestion";
import { ExtensionQuestion } from "./questions/ExtensionQuestion";
import { MissedEndQuestion } from "./questions/MissedEndQuestion";
import { ReminderOffer } from "./questions/ReminderOffer";
import { ReplacementQuestion } from "./questions/ReplacementQuestion";
import { StopQuestion } from "./questions/StopQuestion";
import { ThoughtReviewOffer } from "./questions/ThoughtReviewOffer";
import { BoosterOffer } from "./readiness/BoosterOffer";
import { HomeRecall } from "./readiness/HomeRecall";
import { CycleCelebration } from "./screen/CycleCelebration";
import { HomeContent } from "./screen/HomeContent";
import { HomeNotices } from "./screen/HomeNotices";
import { canExtendFocus } from "./session/canExtendFocus";
import { useChatTakesSlot } from "./session/useChatTakesSlot";
import { useFirstIntention } from "./session/useFirstIntention";
import { HomeContext, useHome, useHomeSession } from "./session/useHome";
import { useMeditationStart } from "./session/useMeditationStart";
import { usePlannedFocus } from "./session/usePlannedFocus";
import { useSessionPublishing } from "./session/useSessionPublishing";
import { useStartRequests } from "./session/useStartRequests";
import { useTimerNotificationActions } from "./session/useTimerNotificationActions";
import { useTodayFocusSeconds } from "./session/useTodayFocusSeconds";
import { HomeControlSheet } from "./timer/HomeControlSheet";

const HomeCampaigns = lazyPart(() => import("./offers/HomeCampaigns"), "HomeCampaigns");
const HomeWylaEntry = lazyPart(() => import("./session/HomeWylaEntry"), "HomeWylaEntry");
const ProtectionDial = lazyDialog(() => import("./protection/ProtectionDial"), "ProtectionDial");

/** The timer: what people see every day. It owns the one running session. */
export function HomeScreen() {
  const home = useHomeSession();
  useSessionPublishing(home);
  usePlannedFocus(home);
  useMeditationStart(home);
  useFirstIntention(home);
  useStartRequests(home);
  useTimerNotificationActions(home);

  const { timer, shownTimer, quiet, finale, isFocused } = home;
  useAppLaunchScreenReady(timer.hasRestoreError || (timer.isReady && quiet.isSettled));
  const { minimizeFocusSession } = useVererazuFocusDisplay();
  useBackAction(quiet.isOn && isFocused, shownTimer === timer ? minimizeFocusSession : finale.end);

  return (
    <HomeContext value={{ ...home, timer: shownTimer }}>
      <AppBackground backdrop="scene">
        <HomeLayers />
        <HomeRecall />
      </AppBackground>
    </HomeContext>
  );
}

/** Each question follows its own part of the session, so that an open one never redraws the others. */
function HomeLayers() {
  const [isSheetOpen, setSheetOpen] = useState(false);
  const hasWyla = useSmartWyla((wyla) => wyla.enabled);
  const canBlockApps = useFocusProtection(({ nativeStatus }) => nativeStatus.platformAvailable);
  return (
    <>
      <HomeContent onOpenSheet={() => setSheetOpen(true)} />
      <WelcomeOffer />
      <ReminderOffer />
      <HomeCampaigns isSheetOpen={isSheetOpen} />
      <UpdateOffer />
      <WhatsNewOffer />
      <ReviewPrompt />
      <BoosterOffer />
      {isSheetOpen ? <ControlSheet onClose={() => setSheetOpen(false)} /> : null}
      <StopQuestion />
      <CycleCelebration />
      {canBlockApps ? <ProtectionDial /> : null}
      <BreakQuestion />
      <ExtensionQuestion />
      <AlertQuestions />
      <ReplacementQuestion />
      <MissedEndQuestion />
      <ThoughtReviewOffer />
      <HomeNotices />
      <HomeHelp />
      {hasWyla ? <HomeWylaEntry /> : null}
    </>
  );
}

function ControlSheet({ onClose }: { onClose: () => void }) {
  const { requestReview } = useThoughtVaultActions();
  const todayFocusSeconds = useTodayFocusSeconds() ?? 0;
  const { timer, control, isFocused } = useHome();
  // Its rows lead to pages, some by way of another dialog, and it must not lie over them.
  const closeUnderPage = useEffectEvent(onClose);
  useEffect(() => {
    if (!isFocused) closeUnderPage();
  }, [isFocused]);
  const offersExtension = useChatTakesSlot() && canExtendFocus(timer);
  return (
    <HomeControlSheet
      onDismiss={onClose}
      onExtend={offersExtension ? control.askForExtension : undefined}
      onOpenThoughts={requestReview}
      // It tells whole minutes, and is drawn for nothing less.
      todayFocusSeconds={todayFocusSeconds - (todayFocusSeconds % 60)}
      visible
    />
  );
}
