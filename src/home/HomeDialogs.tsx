/*
 * Gathers the offers, questions, notices and sheets that can lie over the home page. HomeDialogs
 * itself follows two yes-or-no values and leaves the session to its children. ControlSheet joins
 * the timer, the chat slot and today's total for the control sheet. Whether that sheet is open
 * belongs to the caller, who is asked to close it through onCloseSheet.
 */
import { useEffect, useEffectEvent } from "react";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { lazyPart } from "@/core/launch/lazyPart";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";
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
import { CycleCelebration } from "./screen/CycleCelebration";
import { HomeNotices } from "./screen/HomeNotices";
import { canExtendFocus } from "./session/canExtendFocus";
import { useChatTakesSlot } from "./session/useChatTakesSlot";
import { useHome } from "./session/useHome";
import { useTodayFocusSeconds } from "./session/useTodayFocusSeconds";
import { HomeControlSheet } from "./timer/HomeControlSheet";

/**
 * The imports are handed over as functions, so that lazyPart and lazyDialog decide when each
 * module is loaded.
 */
const HomeCampaigns = lazyPart(() => import("./offers/HomeCampaigns"), "HomeCampaigns");
const HomeWylaEntry = lazyPart(() => import("./session/HomeWylaEntry"), "HomeWylaEntry");
const ProtectionDial = lazyDialog(() => import("./protection/ProtectionDial"), "ProtectionDial");

interface Props {
  isSheetOpen: boolean;
  onCloseSheet: () => void;
}

/** Each question follows its own part of the session, so that an open one never redraws the others. */
export function HomeDialogs({ isSheetOpen, onCloseSheet }: Props) {
  // Each selector picks a single boolean. Selecting more here would tie the whole list of dialogs
  // to more changes.
  const hasWyla = useSmartWyla((wyla) => wyla.enabled);
  const canBlockApps = useFocusProtection(({ nativeStatus }) => nativeStatus.platformAvailable);
  return (
    <>
      <WelcomeOffer />
      <ReminderOffer />
      <HomeCampaigns isSheetOpen={isSheetOpen} />
      <UpdateOffer />
      <WhatsNewOffer />
      <ReviewPrompt />
      <BoosterOffer />
      {isSheetOpen ? <ControlSheet onClose={onCloseSheet} /> : null}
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

/**
 * Mounted only while the sheet is open, so a closed sheet follows neither the timer nor today's
 * seconds.
 */
function ControlSheet({ onClose }: { onClose: () => void }) {
  const { requestReview } = useThoughtVaultActions();
  // A total that is not there yet counts as zero.
  const todayFocusSeconds = useTodayFocusSeconds() ?? 0;
  const { timer, control, isFocused } = useHome();
  // Its rows lead to pages, some by way of another dialog, and it must not lie over them.
  const closeUnderPage = useEffectEvent(onClose);
  // Runs on mounting and whenever the page gains or loses focus. The effect event calls the latest
  // onClose without being a dependency, so a new callback from the parent does not run the effect
  // again.
  useEffect(() => {
    if (!isFocused) closeUnderPage();
  }, [isFocused]);
  // The hook stands first so that it is called on every draw. Behind the && it would be skipped
  // whenever canExtendFocus is false, and React needs the same hooks in the same order each time.
  const offersExtension = useChatTakesSlot() && canExtendFocus(timer);
  // The seconds past the last whole minute are cut off: 754 becomes 754 - 34 = 720. While the
  // total rises by seconds, the sheet thus gets a new value only once a minute.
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
