/*
 * Puts together the scrolling part of the home page, from the banner at the top to the guide
 * button at the foot. The same home object goes to the blocks and to Discovery, and the guide
 * opens through it. The focus timer's state is read in the small components CardsBanner and
 * CardsHelp, so that its changes redraw them and not the whole content.
 */
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { ALL_SCOPE } from "@/cards/subjects/subjectIds";
import { defaultSubjectScope } from "@/cards/subjects/subjects";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { space } from "@/core/look/theme";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { StudyButton } from "@/study/kit/StudyButton";
import { CardReminderSettings } from "@/study/settings/CardReminderSettings";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { Discovery } from "./Discovery";
import { HomeBlocks } from "./HomeBlocks";
import type { Home } from "./homeDialog";

interface Props {
  home: Home;
  chosenExams: readonly string[];
  drafts: number;
  isLoading: boolean;
}

/** What scrolls. A component of its own: neither a round's start nor a change of tabs draws it again. */
export function HomeContent({ home, chosenExams, drafts, isLoading }: Props) {
  // Discovery goes with the general view: it shows for the scope of all or the default one, and
  // another chosen scope hides it.
  const { scope, subjects } = home;
  return (
    <>
      <CardsBanner />
      <HomeBlocks home={home} drafts={drafts} />
      {scope === ALL_SCOPE || scope === defaultSubjectScope(subjects.view) ? (
        <Discovery home={home} chosenExams={chosenExams} isLoading={isLoading} />
      ) : null}
      <CardReminderSettings flat />
      <StudyButton
        compact
        look="quiet"
        icon="help-circle-outline"
        label={cardSubjectsStrings.explain}
        style={{ alignSelf: "center", marginTop: space.stack }}
        onPress={() => home.open({ kind: "guide" })}
      />
    </>
  );
}

function CardsBanner() {
  const { hasSessionSummary, isFocusChromeHidden } = useVererazuFocusDisplay();
  return <ImageBannerSlot placement="cards" present={!hasSessionSummary && !isFocusChromeHidden} />;
}

export function CardsHelp({ isPresented }: { isPresented: boolean }) {
  const { isFocusChromeHidden, isVererazuFocusRunning } = useVererazuFocusDisplay();
  // A focus round that runs with its chrome in view still holds the help back, whereas the banner
  // goes by the hidden chrome and the session summary.
  const isUndisturbed = isPresented && !isFocusChromeHidden && !isVererazuFocusRunning;
  return <WylaHelp topic="cards_chat" active={isUndisturbed} />;
}
