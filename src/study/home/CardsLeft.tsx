import type { ReactNode } from "react";
import { beyondToday, dayShare, type DayShare } from "@/cards/progress/studyDay";
import { studyMinutes } from "@/cards/scheduling/studyState";
import { scopeDeckSet, type Subject } from "@/cards/subjects/subjects";
import { openPage } from "@/core/kit/pageNavigation";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { StudyButton } from "@/study/kit/StudyButton";
import { CommandCard, DayRingHero, HeroLine } from "./CommandCard";
import { type Home, hasOnlySample } from "./homeDialog";

const texts = cardSubjectsStrings;

interface Props {
  home: Home;
  share: DayShare;
  days: number | null;
  dateLine: ReactNode;
}

/** The day's cards, while there are any. */
export function CardsLeft({ home, share, days, dateLine }: Props) {
  const {
    day,
    subjects: { view },
    scope,
    subject,
  } = home;
  const { left, done, fresh, reviews } = share;
  const hasCardsToday = (listed: Subject | null) => listed !== null && dayShare(day, listed.deckIds).left > 0;
  const studied = subject ? [] : view.subjects.filter(hasCardsToday);
  const withFree = !subject && hasCardsToday(view.free);
  const spread = texts.spread(studied.length, withFree);
  const untouched = reviews === 0 ? texts.freshWords(left) : texts.todayWords(left);
  // The ring's caption says so when all of an untouched day are new.
  const split = done === 0 && reviews === 0 ? null : texts.todaySplit(reviews, fresh);
  // On the day of the exam the plan brings no new cards; who wants some all the same can have them.
  const more = days === 0 ? beyondToday(day, scopeDeckSet(view, scope)).more : 0;

  function start(): string {
    if (done > 0) return texts.continueToday;
    if (spread) return texts.startAll;
    if (studied[0]) return texts.startOne(studied[0].title);
    return reviews > 0 ? texts.startReview : texts.startToday;
  }

  return (
    <CommandCard dateLine={dateLine}>
      <DayRingHero
        title={texts.ringTitle}
        ring={{
          value: done / (done + left),
          figure: left,
          caption: done > 0 ? texts.leftWords(left) : untouched,
        }}
      >
        <HeroLine strong>{done > 0 && texts.doneToday(done)}</HeroLine>
        <HeroLine>{days !== null && days <= 1 && fresh === 0 ? texts.lastReviewWords : split}</HeroLine>
        <HeroLine>{texts.dayMinutes(studyMinutes(day.snapshot.study, fresh, reviews))}</HeroLine>
        <HeroLine>{spread}</HeroLine>
      </DayRingHero>
      {/* Beside the way to cards of one's own, the sample is the lesser one. */}
      <StudyButton
        look={hasOnlySample(home) ? "tonal" : "filled"}
        label={start()}
        onPress={() => openPage("/cards-review")}
      />
      {more > 0 ? (
        <StudyButton
          compact
          look="text"
          label={texts.examDayMore(more)}
          onPress={() => openPage("/cards-review?more=1")}
        />
      ) : null}
    </CommandCard>
  );
}
