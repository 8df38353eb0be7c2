/*
 * Decides which card heads the home page for the current scope, and puts the pace note beneath it.
 * The day's share, the first pick, the countdown and the pace are worked out once here and handed
 * down, so the cards agree with each other. A first pick goes before everything else; then come an
 * empty scope, cards left for today, and finally a day with nothing left. The date line is built
 * once and placed inside whichever card is drawn.
 */
import type { ReactNode } from "react";
import { View } from "react-native";
import { dayShare, paceOf } from "@/cards/progress/studyDay";
import { paceWarning } from "@/cards/progress/subjectPace";
import { horizonOf } from "@/cards/subjects/horizonOf";
import { examCountdown, scopeDeckSet, type Subject } from "@/cards/subjects/subjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { CardsLeft } from "./CardsLeft";
import { CommandCard, HeroLine } from "./CommandCard";
import { FirstFive } from "./FirstFive";
import { hasOnlySample, type Home, movableDecks } from "./homeDialog";
import { PaceNote } from "./notes";
import { NothingLeft } from "./NothingLeft";
import { canHaveDate } from "./rowLines";
import { SubjectDateLine } from "./SubjectDateLine";
import { firstPickOf } from "./subjectPacks";

const texts = cardSubjectsStrings;

/** The top of the page, with the one button that comes next. */
export function ScopeHero({ home }: { home: Home }) {
  const { day, subjects, scope, subject, catalog, open } = home;
  const horizon = horizonOf(home.horizon, subject?.id);
  const share = dayShare(day, scopeDeckSet(subjects.view, scope));
  const pick = subject && firstPickOf(subject, day, catalog, horizon);
  // No pace is worked out while a first pick is on offer, so neither the date line nor the note
  // below warns someone who is just starting.
  const pace = subject && !pick ? paceOf(day, subject) : null;
  // Null when there is no exam ahead. Zero means the exam is today, and NothingLeft is told so by
  // exactly that test, so don't shorten it to a check for truth.
  const days = subject && examCountdown(subject, day.now);
  const dateLine = subject && canHaveDate(subject) && (
    <SubjectDateLine
      days={days}
      horizon={horizon}
      warning={paceWarning(pace)}
      onPress={() => open({ kind: "date", subject })}
    />
  );

  // The order matters: an empty scope is settled before the cards left are looked at, so the last
  // two cards can count on a total above zero.
  function card() {
    if (subject && pick) return <FirstFive home={home} subject={subject} pick={pick} dateLine={dateLine} />;
    if (share.total === 0) {
      // The welcome above it leads to the same.
      if (!subject || hasOnlySample(home)) return null;
      return <NoCards home={home} subject={subject} dateLine={dateLine} />;
    }
    if (share.left > 0) return <CardsLeft home={home} share={share} days={days} dateLine={dateLine} />;
    return <NothingLeft home={home} share={share} isExamDay={days === 0} dateLine={dateLine} />;
  }

  return (
    <>
      {card()}
      <PaceNote pace={pace} />
    </>
  );
}

function NoCards({ home, subject, dateLine }: { home: Home; subject: Subject; dateLine: ReactNode }) {
  const isFree = subject.kind === "free";
  // Only a custom subject without any decks counts as new. It gets its own heading and, if there
  // are decks that can be moved, the offer to move some in.
  const isNew = subject.kind === "custom" && subject.deckIds.length === 0;
  // Used for every kind but the free one, which has its own heading and an invitation whose
  // wording depends on whether the companion is available.
  const ofSubject = isNew ? texts.emptyCustom : texts.noCardsYet;
  return (
    <CommandCard dateLine={dateLine}>
      <View style={layout.tight}>
        <StudyText role="heading" variant="titleMedium">
          {isFree ? texts.noCardsFree : ofSubject}
        </StudyText>
        <HeroLine>
          {isFree && (isCompanionAvailable() ? texts : cardsStrings.withoutWyla).freeInvite}
        </HeroLine>
      </View>
      <View style={layout.tight}>
        <StudyButton
          icon="plus"
          label={texts.addCards}
          onPress={() => home.open({ kind: "create", place: subject.id })}
        />
        {isNew && movableDecks(home).length > 0 ? (
          <StudyButton
            compact
            look="text"
            label={texts.moveExisting}
            onPress={() => home.open({ kind: "move", into: { id: subject.id, title: subject.title } })}
          />
        ) : null}
      </View>
    </CommandCard>
  );
}
