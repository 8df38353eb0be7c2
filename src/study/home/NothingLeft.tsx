/*
 * Draws the home card for a scope with nothing left for today. The caller passes today's share,
 * and beyondToday tells what lies past it for the same decks. From these the card shows a ring, a
 * finished message or a plain heading. Below that comes a button for more cards or, when a subject
 * has none waiting and none to add, the self-tests.
 */
import type { ReactNode } from "react";
import { View } from "react-native";
import { firstCardsHref } from "@/cards/packs/packSaver";
import { beyondToday, type DayShare, dayShare } from "@/cards/progress/studyDay";
import { scopeDeckSet } from "@/cards/subjects/subjects";
import { openPage } from "@/core/kit/pageNavigation";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { TestNow } from "@/study/selftests/selfTestRows";
import { CommandCard, DayRingHero, HeroLine } from "./CommandCard";
import type { Home } from "./homeDialog";

const texts = cardSubjectsStrings;

interface Props {
  home: Home;
  share: DayShare;
  isExamDay: boolean;
  dateLine: ReactNode;
}

/** The day is done, or had nothing to do: what could come next all the same. */
export function NothingLeft({ home, share, isExamDay, dateLine }: Props) {
  const { done } = share;
  const { day, subjects, scope, subject, catalog } = home;
  const { snapshot } = day;
  // A null set means no limit by deck, which is why the search for a new pack falls back to true.
  const deckIds = scopeDeckSet(subjects.view, scope);
  const { waiting, more, next } = beyondToday(day, deckIds);
  const nextLine = <HeroLine>{next && cardsStrings.counts.nextDue(next.daysAhead, next.count)}</HeroLine>;
  // Cards still waiting keep the day unfinished: with 10 done and 3 waiting the ring stands at
  // 7/10, with 2 done and 5 waiting it is held at 0.
  const isFinished = done > 0 && waiting === 0;

  // The first pack deck in scope that isn't paused, has cards and has none learned yet.
  const newPack = snapshot.decks.find(({ id, pack }) => {
    const { learned, total } = dayShare(day, [id]);
    const isOpen = (deckIds?.has(id) ?? true) && !snapshot.pausedNewDeckIds?.has(id);
    return pack && isOpen && learned === 0 && total > 0;
  });

  // Shown just when nothing is done and nothing waits, so it speaks of what comes next.
  function outlook() {
    if (!isExamDay) return more > 0 ? <HeroLine>{texts.newWaiting}</HeroLine> : nextLine;
    return share.learned > 0 ? nextLine : <HeroLine>{cardsStrings.remaining(share.total)}</HeroLine>;
  }

  // The exam day is tested before the new pack, and the button's target follows the same order.
  // Change both together, or the label will promise another page than the one that opens.
  function moreLabel(): string {
    if (isExamDay) return texts.examDayStudy(more);
    if (newPack) return texts.startNewPack;
    return done > 0 ? texts.studyMore(more) : texts.learnNew(more);
  }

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
            {isExamDay && share.learned > 0 ? texts.examReady : texts.nothingYet}
          </StudyText>
          {outlook()}
        </View>
      )}
      {more > 0 ? (
        <StudyButton
          look={done > 0 || isExamDay ? "tonal" : "filled"}
          label={moreLabel()}
          onPress={() =>
            openPage(newPack && !isExamDay ? firstCardsHref(newPack.id) : "/cards-review?more=1")
          }
        />
      ) : null}
      {more === 0 && waiting === 0 && subject ? (
        <TestNow subject={subject} view={subjects.view} catalog={catalog} day={day} />
      ) : null}
    </CommandCard>
  );
}
