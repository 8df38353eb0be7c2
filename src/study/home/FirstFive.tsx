/*
 * Offers a short first session from one subject's pick. A pick that already has a deck goes
 * straight to begin; otherwise the pack is started first, and begin receives the id of the deck
 * that results. From there the scope is set and the page for the first cards opens, while a failed
 * start ends in a notice through home.tell.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { FIRST_CARDS, firstCardsHref, packStartFailure } from "@/cards/packs/packSaver";
import { usePackStart } from "@/cards/packs/usePackSaver";
import type { Subject } from "@/cards/subjects/subjects";
import { chooseExamScope } from "@/cards/subjects/tabState";
import { openPage } from "@/core/kit/pageNavigation";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { failure } from "@/study/kit/NoticeBar";
import { StudyButton } from "@/study/kit/StudyButton";
import { useAction } from "@/study/kit/useAction";
import { usePresented } from "@/study/kit/usePresented";
import { openPack } from "@/study/library/PackRow";
import { CommandCard, DayRingHero, HeroLine } from "./CommandCard";
import type { Home } from "./homeDialog";
import type { FirstPick } from "./subjectPacks";

const texts = cardSubjectsStrings;

interface Props {
  home: Home;
  subject: Subject;
  pick: FirstPick;
  dateLine: ReactNode;
}

/** In the place of the day's ring, until the subject's first card is studied. */
export function FirstFive({ home, subject, pick, dateLine }: Props) {
  const startPack = usePackStart();
  const { busy, run } = useAction();
  const isPresented = usePresented();

  function begin(deckId: string) {
    // Who has left meanwhile keeps the deck, and is not pulled back.
    if (!isPresented()) return;
    // The scope changes after the check above, so a user who has left keeps the scope they had.
    chooseExamScope(subject.id);
    openPage(firstCardsHref(deckId));
  }

  function start() {
    if ("deck" in pick) return begin(pick.deck.id);
    const { startFailed, startOther } = cardsStrings.scopes;
    // Both handlers go to one then: the second catches a failed startPack but not an error thrown
    // in begin, so the notice about the pack is not shown for trouble in opening the page. A lost
    // connection gets startFailed, another failure startOther. The promise is returned to run,
    // which comes from the same hook as the button's busy flag.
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

const styles = StyleSheet.create({ buttons: { gap: space.xxs, marginBottom: -space.xs } });
