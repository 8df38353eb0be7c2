/*
 * Shows one pack and turns it into a deck of the user's own. The pack comes from the catalog or
 * from a request for it, whichever is there first, and the full page waits until the cards are
 * ready and the catalog has stopped loading. Every button and chapter row then takes the same
 * path: a press may first ask to restore an archived subject, then one guarded action saves the
 * pack and navigates. Navigation and success messages come only after the save, and only if the
 * page is still in front.
 */
import { router } from "expo-router";
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import { ownEntry } from "@/cards/content/ownEntry";
import { packUnit } from "@/cards/packs/examUnits";
import type { PackCatalog, PackSummary } from "@/cards/packs/packCatalog";
import { fetchPack } from "@/cards/packs/packClient";
import { isPackId } from "@/cards/packs/packIds";
import { FIRST_CARDS, firstCardsHref } from "@/cards/packs/packSaver";
import { packFailureReason, type PackFailureReason, PackRequestError } from "@/cards/packs/sendPackRequest";
import { splitPackDescription } from "@/cards/packs/splitPackDescription";
import { usePackCatalog } from "@/cards/packs/usePackCatalog";
import { usePackSaver } from "@/cards/packs/usePackSaver";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import { freeDayRoom } from "@/cards/scheduling/freeDayPlan";
import { packFirstDay } from "@/cards/subjects/pace";
import { chooseExamScope } from "@/cards/subjects/tabState";
import { useSubjects } from "@/cards/useSubjects";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { openPage, returnToTab } from "@/core/kit/pageNavigation";
import { SettingsFootnote, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { space, touchTarget } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle, rightToLeftText } from "@/core/texts/direction";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { packLinkSharing } from "@/study/deck/sharing";
import { pageHref, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { carryNotice, failure, FOOTER_INSET, NoticeBar, success, useNotice } from "@/study/kit/NoticeBar";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageMessage, PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { usePresented } from "@/study/kit/usePresented";
import { PackCover } from "@/study/packs/PackCover";
import { CardText } from "@/study/text/CardText";
import { RestoreDialog } from "./RestoreDialog";

const texts = cardsStrings.pack;
const COVER_WIDTH = 104;

/**
 * Null means that the current request has no answer yet.
 */
type Lookup = { pack: PackSummary } | { reason: PackFailureReason } | null;

/** The catalog's entry shows at once; the server's own answer, which may refuse the pack, follows. */
function usePack(id: string | undefined, catalog: PackCatalog | null) {
  const [attempt, setAttempt] = useState(0);
  const [answer, setAnswer] = useState<{ key: string; lookup: Lookup } | null>(null);
  // Ties an answer to the id and the attempt it was asked for. After a retry "x/0" becomes "x/1",
  // the stored answer no longer matches, and the old failure disappears at once without being
  // reset.
  const key = `${id}/${attempt}`;
  useEffect(() => {
    // The request itself is not cancelled; this flag keeps the late answer of an earlier id or
    // attempt from overwriting a newer one.
    let isWanted = true;
    // An id of the wrong form is never requested. It is rejected as "missing" and so runs through
    // the same handling as a refusal.
    const request = isPackId(id) ? fetchPack(id) : Promise.reject(new PackRequestError("missing"));
    // The catch stands before the then, so a failure turns into an ordinary value and both
    // outcomes are stored by the same line.
    void request
      .catch((error) => ({ reason: packFailureReason(error) }))
      .then((lookup) => isWanted && setAnswer({ key, lookup }));
    return () => void (isWanted = false);
  }, [id, key]);

  const lookup = answer?.key === key ? answer.lookup : null;
  const reason = lookup && "reason" in lookup ? lookup.reason : null;
  // A pack refused for the region or as missing must not go on showing from the catalog. After
  // other failures, such as a lost connection, the listed entry stays visible.
  const listed =
    reason === "region" || reason === "missing" ? undefined : catalog?.packs.find((pack) => pack.id === id);
  return {
    pack: lookup && "pack" in lookup ? lookup.pack : listed,
    reason,
    retry: () => setAttempt(attempt + 1),
  };
}

export function CardPackScreen({ chosenUnits }: { chosenUnits: readonly string[] }) {
  const { id, chapter } = useTextParams();
  // Also starts the load of the cards, which the pending view further down does not do itself.
  const status = useCardsStatus();
  const { catalog, status: catalogStatus } = usePackCatalog();
  const { pack, reason, retry } = usePack(id, catalog);
  // The catalog tells which exam the pack belongs to.
  const isReady = useCalmRevealPresented(status === "ready" && catalogStatus !== "loading");
  // A catalog that failed to load does not hold the page back: it is then null, and the pack is
  // shown without its exam.
  if (pack && isReady)
    return <ShownPack pack={pack} catalog={catalog} chapterId={chapter} chosenUnits={chosenUnits} />;

  // Asking again would bring the same refusal, so these two reasons lead to the library. That page
  // replaces this one, so going back does not return to the refusal.
  const isFinal = reason === "region" || reason === "missing";
  // The failure shows only while there is no pack at all. In every other case the pending view
  // stands here, also when the pack is known but the cards are still loading or failed to load.
  return (
    <StudyPage title={cardsStrings.library.title}>
      {reason && !pack ? (
        <PageMessage
          title={reason === "region" ? texts.regionTitle : undefined}
          text={reason === "region" ? texts.regionBody : texts.errors[reason]}
        >
          <StudyButton
            look="tonal"
            label={isFinal ? texts.openLibrary : cardsStrings.library.retry}
            onPress={isFinal ? () => openPage("/cards-library", "replace") : retry}
          />
        </PageMessage>
      ) : (
        <CardsPending />
      )}
    </StudyPage>
  );
}

/** Where the user goes once the pack is a deck. */
type WayOn = { to: "study" | "home" } | { to: "deck"; chapterId?: string };

interface Props {
  pack: PackSummary;
  catalog: PackCatalog | null;
  /** The chapter that a link named. */
  chapterId: string | undefined;
  chosenUnits: readonly string[];
}

function ShownPack({ pack, catalog, chapterId, chosenUnits }: Props) {
  const store = useCardsStore();
  const savePack = usePackSaver();
  const subjects = useSubjects(catalog, chosenUnits);
  const isPresented = usePresented();
  // One action is shared by the footer and the chapter rows, so the pack cannot be added twice by
  // two quick presses on different ones.
  const adding = useAction();
  // Undefined until the pack has been added. The footer, the hints and the shortcut in `add` all
  // depend on it, and it follows the store, so they change once the deck exists.
  const deck = useCards(({ decks }) => decks.find((entry) => entry.pack?.id === pack.id));
  const [notice, setNotice] = useNotice();
  /** What the user pressed before being asked to restore the archived subject. */
  const [waiting, setWaiting] = useState<WayOn | null>(null);
  // Remembers which button was pressed, as the shared action knows only that something is running.
  const [pressed, setPressed] = useState<WayOn["to"] | null>(null);

  const unit = catalog && packUnit(catalog, pack.id);
  // A pack outside every known exam forms a subject of its own, so a pack with the id "x" gets
  // "pack:x". Archiving, removal and restoring all look the subject up by this id.
  const subjectId = unit?.id ?? `pack:${pack.id}`;
  const subjectTitle = unit?.title ?? pack.title;
  // A chapter id that the pack does not have gives undefined, and the page then behaves as if the
  // link had named none.
  const chapter = pack.chapters.find(({ id }) => id === chapterId);
  const { summary, credits } = splitPackDescription(pack.description);
  const share = packLinkSharing(pack.id, pack.title);
  const deckHref = (deckId: string, at?: string) => pageHref("/cards-deck", { id: deckId, chapter: at });

  // Saves the pack, makes sure that the cards tab is on, then navigates. It throws on failure and
  // leaves the message to its caller.
  async function add(way: WayOn) {
    // A deck that is there opens without a connection too; its page brings it up to date.
    if (deck && way.to === "deck") return void openPage(deckHref(deck.id, way.chapterId));
    // A library subject that the user removed is put back before the save, so that the new deck
    // does not end up under a removed subject.
    if (subjects.record.removed.includes(subjectId)) await subjects.addLibrarySubject(subjectId);
    const saved = await savePack(pack);
    // Read from the store at this point, since the values of the drawing may be out of date after
    // the waits above.
    const { settings, setTabEnabled } = store.cards.get();
    if (!settings.tabEnabled && !(await setTabEnabled(true))) throw new Error("settings_failed");
    successFeedback();
    // If the user has gone elsewhere meanwhile, the deck stays saved but nothing pulls them away.
    // The exam's scope is left as it was too.
    if (!isPresented()) return;
    // The notice is carried because this page is about to be covered, and its own notices are
    // hidden then.
    if (way.to === "deck") {
      carryNotice(success(texts.added(saved.added)));
      return router.push(deckHref(saved.deck.id, way.chapterId));
    }
    // Set before the return, so that the tab opens on the exam this pack belongs to.
    if (unit) chooseExamScope(unit.id);
    // For "study" the value is false and `pageHref` leaves the parameter out, so the tab hears of
    // the added pack only on the way "home".
    returnToTab(pageHref("/cards", { added: way.to === "home" && pack.title }));
    // Pushed on top of the tab just returned to, so going back from the first cards leads there.
    if (way.to === "study") router.push(firstCardsHref(saved.deck.id));
  }

  function go(way: WayOn) {
    endDoubleTap();
    // The action ignores a press while it runs. Without this check such a press would still move
    // the spinner to the wrong button.
    if (!adding.busy) setPressed(way.to);
    // Failures are caught here and become a notice, so the action's own `failed` stays false. A
    // failed pack request has a text for its reason; everything else, the tab's setting included,
    // uses the one for "save".
    adding.run(() =>
      add(way).catch((error) =>
        setNotice(failure(texts.errors[error instanceof PackRequestError ? error.reason : "save"])),
      ),
    );
  }

  // The entry for all buttons and rows. For an archived subject nothing is saved yet: the way is
  // kept while the dialog asks.
  function press(way: WayOn) {
    if (ownEntry(subjects.record.archived, subjectId) === undefined) go(way);
    else setWaiting(way);
  }

  // Closes the dialog first; the way arrives as an argument and so survives the clearing. Only a
  // successful restore carries on with it, and it calls `go` directly, because `press` could still
  // see the old record and ask again. On failure the pack is not added.
  function restore(way: WayOn | null) {
    setWaiting(null);
    subjects.restoreSubject(subjectId).then(
      () => {
        chooseExamScope(subjectId);
        setNotice(success(cardSubjectsStrings.restored(subjectTitle)));
        if (way) go(way);
      },
      () => setNotice(failure(cardSubjectsStrings.failed)),
    );
  }

  // While one way runs, all buttons are disabled but only the pressed one shows the spinner.
  const button = (way: WayOn) => ({
    busy: adding.busy && pressed === way.to,
    disabled: adding.busy,
    onPress: () => press(way),
  });
  // With an exam's date the days until then decide instead.
  const hasDate = subjects.view.subjects.some(({ id, examDate }) => id === subjectId && examDate !== null);
  // With a date the room is set to 0, which makes `firstDay` at most 0 and so selects the label
  // without a number.
  const room = useCards((cards) => (hasDate ? 0 : freeDayRoom(studySnapshot(cards), Date.now())));
  // The smaller of what the pack would start with and what the day still has room for: 15 and 10
  // give 10. The label names the number only if it is above `FIRST_CARDS`.
  const firstDay = Math.min(packFirstDay(pack.cardCount), room);
  // An added pack needs one button, which opens its deck at the linked chapter if there is one.
  // Otherwise the main button adds and goes on, and the compact one below adds and returns to the
  // tab.
  const footer = deck ? (
    <StudyButton {...button({ to: "deck", chapterId: chapter?.id })} label={texts.open} />
  ) : (
    <>
      {chapter ? (
        <StudyButton {...button({ to: "deck", chapterId: chapter.id })} label={texts.addFromChapter} />
      ) : (
        <StudyButton
          {...button({ to: "study" })}
          label={firstDay > FIRST_CARDS ? texts.startFirstOfDay(firstDay) : texts.startFirst}
        />
      )}
      <StudyButton
        {...button({ to: "home" })}
        compact
        look="text"
        label={unit ? texts.addToStudy : texts.add}
      />
    </>
  );

  // The notice bar has to clear the footer: its inset grows by `touchTarget` while there is no
  // deck, as the footer then has a second row.
  return (
    <StudyPage
      size="inline"
      oneLine
      title={unit?.title ?? cardsStrings.library.title}
      footer={footer}
      trailing={
        share && (
          <IconButton
            icon="share-variant-outline"
            accessibilityLabel={texts.share}
            onPress={withTick(share)}
            style={layout.bare}
          />
        )
      }
    >
      <PageScroll>
        <View style={[layout.row, styles.head]}>
          <PackCover packId={pack.id} title={pack.title} cover={pack.cover} width={COVER_WIDTH} />
          <View style={[layout.fill, layout.tight]}>
            <StudyText role="heading" variant="titleLarge" style={styles.title}>
              {mixedTitle(pack.title)}
            </StudyText>
            <StudyText tone="muted">
              {cardsStrings.library.packLine(pack.cardCount, pack.chapters.length)}
            </StudyText>
            <StudyText tone="primary" variant="labelLarge">
              {deck && cardsStrings.library.inYourCards}
            </StudyText>
          </View>
        </View>
        {summary ? <CardText text={summary} /> : null}
        <RowsGroup flush label={texts.chaptersLabel}>
          {pack.chapters.map(({ id, title, cardCount }) => (
            <SettingsRow
              key={id}
              icon={id === chapter?.id ? "bookmark" : "folder-outline"}
              title={mixedTitle(title)}
              description={texts.chapterLine(cardCount)}
              accessibilityHint={deck ? texts.open : texts.addFromChapter}
              disabled={adding.busy}
              onPress={withTick(() => press({ to: "deck", chapterId: id }))}
            />
          ))}
        </RowsGroup>
        {credits ? <SettingsFootnote>{rightToLeftText(credits)}</SettingsFootnote> : null}
      </PageScroll>
      <RestoreDialog
        name={waiting && subjectTitle}
        onRestore={() => restore(waiting)}
        onDismiss={() => setWaiting(null)}
      />
      <NoticeBar
        notice={notice}
        inset={deck ? FOOTER_INSET : FOOTER_INSET + touchTarget}
        onDismiss={() => setNotice(null)}
      />
    </StudyPage>
  );
}

/**
 * `head` follows `layout.row` in the list where it is used, so its wider gap replaces the row's
 * own.
 */
const styles = StyleSheet.create({ head: { gap: space.md }, title: { lineHeight: 34 } });
