/*
 * Draws the home's lists: the subjects, the decks of one subject, and the packs that could still
 * be added to it. Subject and deck rows take their numbers from the shared `StudyDay` through
 * `dayShare`, and the functions of `rowLines` turn these into line, badge and ring. Tapping a
 * subject switches the scope, tapping a deck opens its page, and tapping a pack goes to
 * `openPack`. The components keep no local state of their own.
 */
import { StyleSheet, View } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import type { Deck } from "@/cards/content/types";
import type { PackSummary } from "@/cards/packs/packCatalog";
import { useKnownPackCovers } from "@/cards/packs/usePackCatalog";
import { deckExamWords } from "@/cards/progress/statusLines";
import { dayShare, type DayShare, paceOf } from "@/cards/progress/studyDay";
import { paceWarning } from "@/cards/progress/subjectPace";
import { horizonOf } from "@/cards/subjects/horizonOf";
import { listedName } from "@/cards/subjects/studyPlaces";
import {
  examCountdown,
  examPhase,
  packNameInSubject,
  type Subject,
  subjectStudyCount,
} from "@/cards/subjects/subjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { openPage } from "@/core/kit/pageNavigation";
import { withTick } from "@/core/kit/withTick";
import { space, typeRoles } from "@/core/look/theme";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { joinCardLine, keepLastWordsTogether } from "@/core/texts/joining";
import { pageHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { openPack } from "@/study/library/PackRow";
import { RowEnd } from "@/study/rows/RowEnd";
import { BROWSE_THUMB, RowThumb } from "@/study/rows/RowThumb";
import { StudyList } from "@/study/rows/StudyList";
import { StudyRow } from "@/study/rows/StudyRow";
import { type Home, switchScope } from "./homeDialog";
import { deckRowLine, rowBadge, rowRingOf, subjectRowLine } from "./rowLines";
import { otherPacksOf, subjectNames } from "./subjectPacks";

const texts = cardSubjectsStrings;
/**
 * Keyed by the subject's `kind`, so a new kind needs an icon here too.
 */
const SUBJECT_ICONS = { free: "cards-outline", custom: "notebook-outline", library: "school-outline" };

/**
 * This is a component, not a helper, because it calls a hook: `rowOf` and `deckRow` run once per
 * list item, where the number of hook calls would change with the list.
 */
function Thumb({ deck, icon, share }: { deck: Deck | undefined; icon: string; share: DayShare }) {
  const covers = useKnownPackCovers();
  // A deck that came from no pack leaves `pack` without a value, and `RowThumb` then has just the
  // icon to go by. While the covers are not known, the pack is passed without one.
  const pack = deck?.pack && { id: deck.pack.id, title: deck.title, cover: covers?.[deck.pack.id] };
  return <RowThumb pack={pack} icon={icon} progress={rowRingOf(share)} />;
}

export function SubjectRows({ home: { day, subjects } }: { home: Home }) {
  const { view, record } = subjects;

  // Serves the list of subjects and the single free row alike; the share covers all decks of the
  // subject together.
  function rowOf(subject: Subject) {
    const share = dayShare(day, subject.deckIds);
    const pending = examPhase(subject, record, day.now) === "undecided";
    // Free study has no such count. The null makes `subjectRowLine` fall through to the learned
    // cards.
    const study = subject.kind === "free" ? null : subjectStudyCount(subject);
    const line = subjectRowLine({
      pending,
      study,
      cards: share,
      days: examCountdown(subject, day.now),
      warning: paceWarning(paceOf(day, subject)),
    });
    // The first pack deck lends its cover to the whole subject. With no pack decks the index gives
    // undefined, nothing is found, and the icon of the kind is used.
    const deck = day.snapshot.decks.find(({ id }) => id === subject.packDeckIds[0]);
    return (
      <StudyRow
        key={subject.id}
        title={mixedTitle(listedName(view, subject))}
        line={line}
        attention={pending}
        badge={rowBadge(share)}
        thumb={<Thumb deck={deck} icon={SUBJECT_ICONS[subject.kind]} share={share} />}
        onPress={withTick(() => switchScope(subject.id))}
      />
    );
  }

  return (
    <>
      <StudyList label={texts.yourSubjects}>{view.subjects.map(rowOf)}</StudyList>
      <StudyList label={texts.freeSection}>{view.free && rowOf(view.free)}</StudyList>
    </>
  );
}

/** The deck of mistakes has its own strip, or the invitation to fill it. */
export function DeckRows({ home: { day, catalog }, subject }: { home: Home; subject: Subject }) {
  const isFree = subject.kind === "free";
  const names = subjectNames(subject, catalog);

  function deckRow(deck: Deck) {
    const share = dayShare(day, [deck.id]);
    // The deck of mistakes stays an ordinary row in one case: it is empty and the companion is not
    // available.
    if (deck.id === subject.mistakesDeckId && (share.total > 0 || isCompanionAvailable())) return null;
    // The mark tells the user's decks from pack decks beside them. In a subject that has no pack
    // decks it would stand on every row and tell nothing, so it is left out.
    const isOwnAmongPacks = !deck.pack && subject.packDeckIds.length > 0;
    return (
      <StudyRow
        key={deck.id}
        title={mixedTitle(deck.pack ? packNameInSubject(deck.title, names) : deck.title)}
        line={deckRowLine(share, [
          isOwnAmongPacks && texts.madeByYou,
          isFree && deckExamWords(deck, day.now),
        ])}
        badge={rowBadge(share)}
        thumb={
          <Thumb
            deck={deck}
            icon={deck.source === "demo" ? "flask-outline" : "cards-outline"}
            share={share}
          />
        }
        onPress={withTick(() => openPage(pageHref("/cards-deck", { id: deck.id })))}
      />
    );
  }

  // Rows follow the order of `deckIds`, not that of the snapshot. `?? []` lets `flatMap` drop an
  // id without a deck: for a, b and c with b absent, rows for a and c remain.
  const decks = subject.deckIds.flatMap((deckId) => day.snapshot.decks.find(({ id }) => id === deckId) ?? []);
  return <StudyList label={isFree ? texts.studyingFree : texts.studyingNow}>{decks.map(deckRow)}</StudyList>;
}

export function OtherPacks({ home: { day, catalog, horizon }, subject }: { home: Home; subject: Subject }) {
  // Added packs and the first pick are already left out here, so the length can serve as the count
  // in the label.
  const packs = otherPacksOf(subject, day, catalog, horizonOf(horizon, subject.id));
  const names = subjectNames(subject, catalog);
  return (
    <StudyList label={texts.otherPacks(subject.title, packs.length)} thumb={BROWSE_THUMB}>
      {packs.map((pack) => (
        <SubjectPackRow key={pack.id} pack={pack} name={packNameInSubject(pack.title, names)} />
      ))}
    </StudyList>
  );
}

function SubjectPackRow({ pack, name }: { pack: PackSummary; name: string }) {
  // The ripple appends two hex digits of alpha to the colour (14 is 20 of 255, about 8%), so
  // `primary` has to be in the form #rrggbb.
  const { colors } = useTheme();
  // Used twice, in the spoken label and as the last visible line, so both give the same counts.
  const line = texts.packLinePro(pack.chapters.length, pack.cardCount);
  return (
    <TouchableRipple
      role="button"
      aria-label={joinCardLine([name, pack.short, line])}
      rippleColor={`${colors.primary}14`}
      onPress={withTick(() => openPack(pack))}
    >
      <View style={[layout.row, styles.pack]}>
        <RowThumb pack={pack} />
        <View style={layout.fill}>
          <StudyText variant="titleMedium" numberOfLines={2} textBreakStrategy="balanced">
            {mixedTitle(name)}
          </StudyText>
          <StudyText numberOfLines={2} style={styles.short}>
            {pack.short && keepLastWordsTogether(pack.short)}
          </StudyText>
          <StudyText tone="muted" style={typeRoles.secondary}>
            {line}
          </StudyText>
        </View>
        <RowEnd />
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  pack: { gap: space.sm, minHeight: 72, paddingHorizontal: space.md, paddingVertical: space.xs },
  short: { fontSize: 13, lineHeight: 20 },
});
