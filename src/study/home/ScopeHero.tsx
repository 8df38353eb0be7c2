import { useIsFocused } from "expo-router";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { FIRST_CARDS, firstCardsHref, packStartFailure } from "@/cards/packs/packSaver";
import { usePackStart } from "@/cards/packs/usePackSaver";
import { beyondToday, dayShare, type DayShare, paceOf } from "@/cards/progress/studyDay";
import { paceWarning } from "@/cards/progress/subjectPace";
import { horizonOf } from "@/cards/subjects/horizonOf";
import { examCountdown, scopeDeckSet, type Subject } from "@/cards/subjects/subjects";
import { chooseExamScope } from "@/cards/subjects/tabState";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { openPage } from "@/core/kit/pageNavigation";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { failure } from "@/study/kit/NoticeBar";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { useLatest } from "@/study/kit/useLatest";
import { useMounted } from "@/study/kit/useMounted";
import { openPack } from "@/study/library/PackRow";
import { CommandCard, DayRingHero, HeroLine } from "./CommandCard";
import { type Home, movableDecks } from "./homeDialog";
import { PaceNote } from "./notes";
import { canHaveDate } from "./rowLines";
import { SubjectDateLine } from "./SubjectDateLine";
import { type FirstPick, firstPickOf } from "./subjectPacks";

const texts = cardSubjectsStrings;

/** The top of the page, with the one button that comes next. */
export function ScopeHero({ home }: { home: Home }) {
  const { day, subjects, scope, subject, catalog, open } = home;
  const horizon = horizonOf(home.horizon, subject?.id);
  const deckIds = scopeDeckSet(subjects.view, scope);
  const share = dayShare(day, deckIds);
  const pick = subject && firstPickOf(subject, day, catalog, horizon);
  const pace = subject && !pick ? paceOf(day, subject) : null;
  const days = subject && examCountdown(subject, day.now);
  const dateLine = subject && canHaveDate(subject) && (
    <SubjectDateLine
      days={days}
      horizon={horizon}
      warning={paceWarning(pace)}
      onPress={() => open({ kind: "date", subject })}
    />
  );

  function card() {
    if (subject && pick) return <FirstFive home={home} subject={subject} pick={pick} dateLine={dateLine} />;
    if (share.total === 0) return subject && <NoCards home={home} subject={subject} dateLine={dateLine} />;
    if (share.left > 0) return <CardsLeft home={home} share={share} days={days} dateLine={dateLine} />;
    return (
      <NothingLeft
        done={share.done}
        {...beyondToday(day, deckIds)}
        isExamDay={days === 0}
        dateLine={dateLine}
      />
    );
  }

  return (
    <>
      {card()}
      <PaceNote pace={pace} />
    </>
  );
}

interface CardProps {
  home: Home;
  dateLine: ReactNode;
}

function CardsLeft({
  home: { day, subjects, subject },
  share,
  days,
  dateLine,
}: CardProps & { share: DayShare; days: number | null }) {
  const { left, done, fresh, reviews } = share;
  const hasCardsToday = (listed: Subject | null) => listed !== null && dayShare(day, listed.deckIds).left > 0;
  const spread = subject
    ? null
    : texts.spread(subjects.view.subjects.filter(hasCardsToday).length, hasCardsToday(subjects.view.free));
  const untouched = reviews === 0 ? texts.freshWords(left) : texts.todayWords(left);
  // The ring's caption says so when all of an untouched day are new.
  const split = done === 0 && reviews === 0 ? null : texts.todaySplit(reviews, fresh);
  const start = spread ? texts.startAll : reviews > 0 ? texts.startReview : texts.startToday;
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
        <HeroLine>{spread}</HeroLine>
      </DayRingHero>
      <StudyButton label={done > 0 ? texts.continueToday : start} onPress={() => openPage("/cards-review")} />
    </CommandCard>
  );
}

function NothingLeft({
  done,
  waiting,
  more,
  next,
  isExamDay,
  dateLine,
}: ReturnType<typeof beyondToday> & { done: number; isExamDay: boolean; dateLine: ReactNode }) {
  const nextLine = <HeroLine>{next && cardsStrings.counts.nextDue(next.daysAhead, next.count)}</HeroLine>;
  const isFinished = done > 0 && waiting === 0;
  const ordinaryMore = done > 0 ? texts.studyMore(more) : texts.learnNew(more);
  return (
    <CommandCard dateLine={dateLine} finished={isFinished}>
      {done > 0 || waiting > 0 ? (
        <DayRingHero
          title={isFinished ? texts.doneTitle : texts.ringTitle}
          ring={
            isFinished
              ? null
              : {
                  value: Math.max(0, done - waiting) / Math.max(1, done),
                  figure: waiting,
                  caption: texts.backSoonWords,
                }
          }
        >
          <HeroLine strong>{done > 0 && texts.doneToday(done)}</HeroLine>
          {isFinished ? nextLine : null}
        </DayRingHero>
      ) : (
        <View style={layout.tight}>
          <StudyText role="heading" variant="titleMedium">
            {isExamDay ? texts.examReady : texts.nothingYet}
          </StudyText>
          {more > 0 && !isExamDay ? <HeroLine>{texts.newWaiting}</HeroLine> : nextLine}
        </View>
      )}
      {more > 0 ? (
        <StudyButton
          look={done > 0 || isExamDay ? "tonal" : "filled"}
          label={isExamDay ? texts.examDayStudy(more) : ordinaryMore}
          onPress={() => openPage("/cards-review?more=1")}
        />
      ) : null}
    </CommandCard>
  );
}

function FirstFive({ home, subject, pick, dateLine }: CardProps & { subject: Subject; pick: FirstPick }) {
  const startPack = usePackStart();
  const { busy, run } = useAction();
  const isFocused = useLatest(useIsFocused());
  const isMounted = useMounted();

  function begin(deckId: string) {
    // Who has left meanwhile keeps the deck, and is not pulled back.
    if (!isMounted() || !isFocused()) return;
    chooseExamScope(subject.id);
    openPage(firstCardsHref(deckId));
  }

  function start() {
    if ("deck" in pick) return begin(pick.deck.id);
    const { startFailed, startOther } = cardsStrings.scopes;
    run(() =>
      startPack(pick.pack).then(begin, (error) =>
        home.tell(failure(packStartFailure(error) === "connection" ? startFailed : startOther)),
      ),
    );
  }

  return (
    <CommandCard dateLine={dateLine}>
      <DayRingHero
        title={texts.firstSessionTitle}
        ring={{ value: 0, figure: FIRST_CARDS, caption: texts.firstSessionCaption(FIRST_CARDS) }}
      >
        <HeroLine>{texts.firstFrom(pick.title)}</HeroLine>
      </DayRingHero>
      <View style={styles.buttons}>
        <StudyButton label={texts.firstFive} busy={busy} onPress={start} />
        <StudyButton
          compact
          look="text"
          label={texts.browseChapters}
          onPress={() => openPack({ id: pick.packId })}
        />
      </View>
    </CommandCard>
  );
}

function NoCards({ home, subject, dateLine }: CardProps & { subject: Subject }) {
  const isFree = subject.kind === "free";
  const isNew = subject.kind === "custom" && subject.deckIds.length === 0;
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

const styles = StyleSheet.create({ buttons: { gap: space.xxs, marginBottom: -space.xs } });
