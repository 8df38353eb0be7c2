/*
 * Shows how a subject's deck of mistakes is doing, as a row on the cards' home and as a header
 * above the deck itself. Both take their figures from mistakeCounts, so they agree on what still
 * needs work. The row starts from a subject and reads its deck id; the header starts from a deck
 * and searches the record of mistakes for the subject that owns it. From there the header leads on
 * to self-tests and, where the companion is available, to photographing more mistakes.
 */
import { useState } from "react";
import { View } from "react-native";
import { cardsInDeck } from "@/cards/content/cardCollection";
import type { Deck } from "@/cards/content/types";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import { masteryCounts } from "@/cards/progress/mastery";
import { dayShare, type StudyDay } from "@/cards/progress/studyDay";
import type { StudyView } from "@/cards/scheduling/studyState";
import { mistakesNextTest } from "@/cards/selftests/selfTestHint";
import { findSubject, type Subject } from "@/cards/subjects/subjects";
import { useSubjects } from "@/cards/useSubjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { openPage } from "@/core/kit/pageNavigation";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { joinCardLine, keepLastWordsTogether } from "@/core/texts/joining";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { pageHref, selfTestHubHref, selfTestRunHref, useOpenCardsHome } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { Panel } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { MistakesStrip } from "@/study/rows/MistakesStrip";
import { useSubjectHint } from "@/study/selftests/useSelfTests";

const texts = selfTestStrings.mistakes;

/** For the cards tab; the time makes each press a new request. */
export function photographMistakeParams(place: string): Record<string, string> {
  // Params are strings, so the flags are "1" and the time is converted. Without `at`, two presses
  // for one place would carry identical params.
  return { add: "1", place, mistakes: "1", at: String(Date.now()) };
}

function mistakeCounts({ cards, schedules }: Pick<StudyView, "cards" | "schedules">, deckId: string) {
  const counts = masteryCounts(cardsInDeck(cards, deckId), schedules);
  // Cards not yet studied count as needing work: 3 new, 2 learning and 4 mastered give needsWork 5
  // and mastered 4.
  return { needsWork: counts.new + counts.learning, mastered: counts.mastered };
}

/** On the cards' home, while the subject's deck of mistakes holds any. */
export function MistakesRow({ subject: { mistakesDeckId }, day }: { subject: Subject; day: StudyDay }) {
  // Returning early is fine here because this component calls no hooks.
  if (!mistakesDeckId) return null;
  const { needsWork, mastered } = mistakeCounts(day.snapshot, mistakesDeckId);
  if (needsWork + mastered === 0) return null;
  // A count of zero passes false instead of a text, so the line does not mention it.
  const line = joinCardLine([
    needsWork > 0 && texts.needsWork(needsWork),
    mastered > 0 && texts.mastered(mastered),
  ]);
  return (
    <MistakesStrip
      line={line}
      due={dayShare(day, [mistakesDeckId]).left}
      onOpen={() => openPage(pageHref("/cards-deck", { id: mistakesDeckId }))}
    />
  );
}

/** Above a deck of mistakes: how far they are mended, and where more come from. */
export function MistakesDeckHeader({ deck, view: cards, now }: { deck: Deck; view: StudyView; now: number }) {
  // The function itself is passed, so React calls it on the first render only and the header keeps
  // one catalog while it is mounted.
  const [catalog] = useState(sessionPackCatalog);
  const { record, view } = useSubjects(catalog);
  const openCardsHome = useOpenCardsHome();
  // record.mistakes maps a place id to its deck id, so this looks it up backwards. It gives
  // undefined for a deck that no place claims.
  const place = Object.keys(record.mistakes).find((id) => record.mistakes[id] === deck.id);
  // Being a hook, this must run on every render, so it stands before the early return and takes
  // null when there is no place. `cards` is the study view from the props, renamed because
  // useSubjects also returns a `view`.
  const tested = useSubjectHint(place ? findSubject(view, place) : null, view, catalog, cards, now);
  if (!place) return null;

  const withWyla = isCompanionAvailable();
  const { needsWork, mastered } = mistakeCounts(cards, deck.id);
  // null until the hint is ready, which leaves the test button out rather than showing one that
  // has no test to open.
  const next = tested.ready ? mistakesNextTest(tested) : null;
  const testButton = { compact: true, look: "tonal", icon: "clipboard-check-outline" } as const;
  // Look and label are missing on purpose: each use adds its own, as the button is secondary
  // beside a test button and tonal when it stands alone.
  const photoButton = {
    compact: true,
    icon: "camera-outline",
    onPress: () => openCardsHome(photographMistakeParams(place)),
  };
  // An empty deck has no figures worth showing, so it gets a line of text and a button to the
  // self-test hub for this place instead of a particular test.
  if (needsWork + mastered === 0) {
    return (
      <Panel testID="mistakes-empty">
        <StudyText centred tone="muted">
          {keepLastWordsTogether(withWyla ? texts.emptyLine : cardsStrings.withoutWyla.noMistakes)}
        </StudyText>
        <View style={[layout.wrap, layout.centred]}>
          <StudyButton
            {...testButton}
            label={selfTestStrings.title}
            onPress={() => openPage(selfTestHubHref(place), "navigate")}
          />
          {withWyla ? <StudyButton {...photoButton} look="text" label={texts.photographFirst} /> : null}
        </View>
      </Panel>
    );
  }
  return (
    <Panel>
      <FigureStrip
        figures={[
          { value: String(needsWork), label: texts.needsWorkLabel },
          { value: String(mastered), label: texts.masteredLabel },
        ]}
      />
      {next || withWyla ? (
        <View style={[layout.wrap, layout.centred]}>
          {next ? (
            <StudyButton
              {...testButton}
              label={next.resume ? texts.resumeTest : texts.nextTest}
              onPress={() => openPage(selfTestRunHref(next.testId, place))}
            />
          ) : null}
          {withWyla ? (
            <StudyButton {...photoButton} look={next ? "text" : "tonal"} label={texts.photograph} />
          ) : null}
        </View>
      ) : null}
    </Panel>
  );
}
