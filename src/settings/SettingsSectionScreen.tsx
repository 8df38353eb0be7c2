/*
 * Shows one settings section, chosen by the address. The screen reads the section, an optional
 * target and the cycle flags, and hands them to `Section`, which draws the frame with title and
 * help; `Content` then picks the section's own components. A target's position travels the other
 * way: the component that holds it reports its offset once laid out, `Section` keeps that in
 * state, and the scaffold receives it as the scroll offset to begin at.
 */
import { useLocalSearchParams } from "expo-router";
import { useState } from "react";
import { CampaignSettings } from "@/campaigns/CampaignSettings";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { WatchSettings } from "@/habits/watch/WatchSettings";
import { CardsSettings } from "@/study/settings/CardsSettings";
import { AppVersionFooter } from "./about/AppVersionFooter";
import { NotificationSettings } from "./alerts/NotificationSettings";
import { CompanionSection } from "./companion/CompanionSection";
import { ActiveCycleNotice } from "./frame/ActiveCycleNotice";
import { SettingsScaffold } from "./frame/SettingsScaffold";
import { AppearanceSettings } from "./pages/AppearanceSettings";
import { AutomaticTaggingSettings } from "./pages/AutomaticTaggingSettings";
import { FocusEnvironmentSettings } from "./pages/FocusEnvironmentSettings";
import { PrivacyDataSettings } from "./privacy/PrivacyDataSettings";
import { sectionTitles } from "./sectionTitles";
import { type CycleFlags, firstParam, parseSettingsSectionId, type SettingsSectionId } from "./settingsRoute";
import { SupportSettings } from "./support/SupportSettings";
import { FocusRhythmSettings } from "./timer/FocusRhythmSettings";
import { AppUpdateSettings } from "./updates/AppUpdateSettings";
import { useCycleFlags } from "./useCycleFlags";
import { WhatsNewSettings } from "./whatsNew/WhatsNewSettings";

/** Every page below the settings' home; the address names the section, and may name a group to begin at. */
export function SettingsSectionScreen() {
  const params = useLocalSearchParams();
  const section = parseSettingsSectionId(params.section);
  // Without a target this is undefined, and the page has no group to begin at. It is part of the
  // key below, so the same section with another target is mounted anew.
  const target = firstParam(params.target);
  const flags = useCycleFlags();
  // A link that is followed while this screen is in front changes its address, and opens no new one.
  return <Section flags={flags} key={`${section} ${target}`} section={section} target={target} />;
}

/**
 * What the address and the cycle flags settle for one page; `Section` passes it on to `Content`
 * whole.
 */
interface Props {
  section: SettingsSectionId;
  target: string | undefined;
  flags: CycleFlags;
}

function Section(props: Props) {
  const titles = sectionTitles;
  // Undefined until the targeted group has been laid out. The key on `Section` gives each address
  // a fresh state, so an offset measured on one page is not used on the next.
  const [targetOffset, setTargetOffset] = useState<number>();
  return (
    <SettingsScaffold
      backFallback="/settings"
      initialScrollOffset={targetOffset}
      title={titles[props.section]}
    >
      <WylaHelp topic={props.section === "rhythm" ? "focus_timer_and_goal" : undefined} />
      <Content {...props} onTargetLayout={setTargetOffset} />
    </SettingsScaffold>
  );
}

/**
 * Has no default case: a section id added to `SettingsSectionId` needs a case here, or its page
 * has a title and no content.
 */
function Content({
  section,
  target,
  flags,
  onTargetLayout,
}: Props & { onTargetLayout: (y: number) => void }) {
  switch (section) {
    // The layout callback is passed on only for the target `vererazu-modes`. With another target,
    // or none, the modes would otherwise report their offset and the page would begin there
    // unasked.
    case "rhythm":
      return (
        <>
          {flags.cycleActive ? <ActiveCycleNotice /> : null}
          <FocusRhythmSettings
            {...flags}
            onVererazuModesLayout={target === "vererazu-modes" ? onTargetLayout : undefined}
          />
        </>
      );
    case "environment":
      return <FocusEnvironmentSettings />;
    // Here the target is handed on together with the callback, so `CompanionSection` itself
    // decides which layout to report.
    case "wyla-companion":
      return <CompanionSection onTargetLayout={onTargetLayout} target={target} />;
    case "notifications":
      return (
        <>
          <NotificationSettings />
          <CampaignSettings />
        </>
      );
    case "automatic-tagging":
      return <AutomaticTaggingSettings />;
    case "appearance":
      return <AppearanceSettings />;
    case "cards":
      return <CardsSettings />;
    case "privacy-data":
      return <PrivacyDataSettings />;
    case "watch":
      return <WatchSettings />;
    case "support":
      return <SupportSettings />;
    case "about":
      return (
        <>
          <AppVersionFooter />
          <WhatsNewSettings />
          <AppUpdateSettings />
        </>
      );
  }
}
