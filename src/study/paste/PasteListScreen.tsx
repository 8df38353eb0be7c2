/*
 * Turns a pasted list into cards, for an existing deck or a new one. PasteListScreen waits until
 * the cards are ready and then mounts PasteList, which holds the form. Each change of the text,
 * separator or swap is parsed again, and that one result feeds the preview, the count on the
 * button and the saving. Text and deck name are also kept in a module-level map, so leaving the
 * screen or a failed save does not lose them. A successful save clears that entry and moves on to
 * the deck.
 */
import { router } from "expo-router";
import { useMemo, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { deckChapters, defaultChapterId, validChapterId } from "@/cards/content/chapters";
import { uniqueDeckTitle } from "@/cards/content/titles";
import type { Deck } from "@/cards/content/types";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import {
  detectSeparator,
  MAX_PASTED_CARDS,
  parsePastedList,
  pastedLines,
} from "@/cards/paste/parsePastedList";
import { PASTE_SEPARATORS, type PasteSeparator } from "@/cards/paste/splitLine";
import { FREE_SCOPE, isPlaceId } from "@/cards/subjects/subjectIds";
import { firstStrongDirection } from "@/cards/text/textDirection";
import { useSubjects } from "@/cards/useSubjects";
import { FilterChip } from "@/core/kit/FilterChip";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { readCopiedText } from "@/platform/clipboard";
import { ChapterChoiceDialog, chapterName } from "@/study/deck/ChapterChoiceDialog";
import { pageHref, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { failure, FOOTER_INSET, NoticeBar, useNotice } from "@/study/kit/NoticeBar";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { usePresented } from "@/study/kit/usePresented";
import { CardTextField } from "@/study/text/CardTextField";
import { PastePreview } from "./PastePreview";

const texts = cardsStrings.paste;
/**
 * Applies to typing, through the field's maxLength, and to the clipboard, through a cut before the
 * text is set.
 */
export const PASTE_MAX_CHARS = 60_000;

/** A list outlasts its screen until it is saved: by the deck it is for, or under "new". */
const pasteMemory = new Map<string, { text: string; deckTitle: string }>();

export function PasteListScreen() {
  const params = useTextParams();
  const isReady = useCalmRevealPresented(useCardsStatus() === "ready");
  // An id that matches no deck leaves this undefined, and the form then makes a new deck.
  const deck = useCards(({ decks }) => decks.find(({ id }) => id === params.deck));
  // The form's initial state is read from the store and the memory just once, so it must not mount
  // before the cards are ready. The key remounts it for another deck, which would otherwise keep
  // the former deck's text and chapter.
  if (isReady) return <PasteList key={deck?.id} deck={deck} chapter={params.chapter} place={params.place} />;
  return (
    <StudyPage title={texts.title}>
      <CardsPending />
    </StudyPage>
  );
}

function PasteList({ deck, chapter, place }: { deck?: Deck; chapter?: string; place?: string }) {
  const store = useCardsStore();
  const { placeDecks } = useSubjects(sessionPackCatalog());
  const key = deck?.id ?? "new";
  const [typed, setTyped] = useState(() => pasteMemory.get(key) ?? { text: "", deckTitle: "" });
  // null means automatic: the parser is then left to choose the separator.
  const [separator, setSeparator] = useState<PasteSeparator | null>(null);
  const [showsSeparators, setShowsSeparators] = useState(false);
  const [swap, setSwap] = useState(false);
  // Takes the chapter from the address if this deck has it, else the deck's default. A new deck
  // has no chapters to choose from and starts with null.
  const [chapterId, setChapterId] = useState(() =>
    deck ? (validChapterId(deck, chapter ?? null) ?? defaultChapterId(deck, store.cards.get().cards)) : null,
  );
  const [isChoosingChapter, setChoosingChapter] = useState(false);
  const [wasClipboardEmpty, setClipboardEmpty] = useState(false);
  /** A deck that a failed save has left behind; the next one fills it. */
  const made = useRef<Deck>(undefined);
  const saving = useAction();
  const isPresented = usePresented();
  const [notice, setNotice] = useNotice();

  const { text } = typed;
  const isBlank = text.trim() === "";
  // Memoised so that typing a deck name or opening a dialog does not parse up to 60,000 characters
  // again.
  const lines = useMemo(() => parsePastedList(text, separator, { swap }), [text, separator, swap]);
  // Worked out even when a separator has been chosen by hand, because the automatic chip goes on
  // naming what it would use.
  const detected = useMemo(() => detectSeparator(text), [text]);
  // Lines without content are dropped here but stay in `lines` for the preview. Of 5 lines with 2
  // such, the button counts and saves 3.
  const contents = lines.flatMap(({ content }) => content ?? []);
  const automatic = isBlank ? texts.autoEmpty : texts.auto(texts.separators[detected]);
  const chapters = deck ? deckChapters(deck) : [];

  // Every edit of the text or deck name has to go through here. Setting the state directly would
  // leave the memory behind, and the edit would be gone on the next visit. It also takes away a
  // notice about an earlier failure.
  function type(part: Partial<typeof typed>) {
    const next = { ...typed, ...part };
    pasteMemory.set(key, next);
    setTyped(next);
    setNotice(null);
  }

  async function pasteClipboard() {
    const copied = (await readCopiedText()) ?? "";
    // Remembered for a hint that shows only while the field is blank. A blank clipboard leaves the
    // text as it was.
    setClipboardEmpty(copied.trim() === "");
    if (copied.trim()) type({ text: cutText(copied, PASTE_MAX_CHARS) });
  }

  // The steps run in a fixed order: find or make the deck, place it, add the cards, and only then
  // forget the list. A failure at any step throws past the rest, so the text is still there for
  // another try.
  async function save() {
    const { decks, createDeck, addAllCards } = store.cards.get();
    // A name of only spaces counts as none, and the default is then made unique among the existing
    // titles. The title matters only if a deck is created below.
    const title =
      typed.deckTitle.trim() ||
      uniqueDeckTitle(
        texts.defaultDeck,
        decks.map((other) => other.title),
      );
    const target = deck ?? made.current ?? (await createDeck(title));
    // Set before placing and adding, since either can fail after the deck exists. A second try
    // then finds the deck here instead of creating another.
    made.current = target;
    // Only a deck made here is placed; one that was passed in stays where it is. A missing place
    // and the free scope need no placing.
    if (!deck && isPlaceId(place) && place !== FREE_SCOPE) await placeDecks([target.id], place);
    await addAllCards(target.id, contents, chapterId);
    pasteMemory.delete(key);
    successFeedback();
    // The cards are saved by now, but someone who has left this page must not be pulled to the
    // deck.
    if (!isPresented()) return;
    // The page that this one was opened from is not shown twice.
    const href = pageHref("/cards-deck", { id: target.id, chapter: chapterId });
    // dismissTo goes back to a deck page already in the stack. It is used only if the list went to
    // the very chapter this page was opened with; a new deck or another chapter replaces this page
    // instead. The `?? null` lets a missing param equal a null chapter.
    endDoubleTap();
    if (deck && chapterId === (chapter ?? null)) router.dismissTo(href);
    else router.replace(href);
  }

  // Only a full deck gets its own message; any other error is told in general words.
  const tellFailure = (error: Error) =>
    setNotice(failure(error.message === "deck_full" ? cardsStrings.deck.full : texts.failed));
  // Disabled without usable cards, so a press cannot create an empty deck. The catch sits inside
  // the action, which therefore sees a failed save as finished and not as rejected.
  const footer = (
    <StudyButton
      silent
      label={texts.save(contents.length)}
      busy={saving.busy}
      disabled={contents.length === 0}
      onPress={() => saving.run(() => save().catch(tellFailure))}
    />
  );
  // The line about the limit needs both of its tests: a list of exactly MAX_PASTED_CARDS lines
  // fills the limit too, but nothing of it was left out.
  return (
    <StudyPage title={texts.title} subtitle={deck && texts.toDeck(deck.title)} footer={footer}>
      <PageScroll>
        <StudyText tone="muted">{texts.help}</StudyText>
        {isBlank ? (
          <StudyButton
            look="tonal"
            icon="content-paste"
            label={texts.fromClipboard}
            onPress={() => void pasteClipboard()}
          />
        ) : null}
        <StudyText live tone="muted">
          {isBlank && wasClipboardEmpty && texts.clipboardEmpty}
        </StudyText>
        <CardTextField
          multiline
          tall
          label={texts.field}
          maxLength={PASTE_MAX_CHARS}
          direction={isBlank ? undefined : firstStrongDirection(text)}
          value={text}
          onChangeText={(next) => type({ text: next })}
        />
        <StudyText tone="muted">
          {lines.length === MAX_PASTED_CARDS && pastedLines(text).length > MAX_PASTED_CARDS && texts.limit}
        </StudyText>
        {showsSeparators ? (
          <View>
            <SectionLabel>{texts.separator}</SectionLabel>
            <View style={[layout.wrap, styles.chips]}>
              {[null, ...PASTE_SEPARATORS].map((name) => (
                <FilterChip
                  key={name}
                  label={name ? texts.separators[name] : automatic}
                  selected={name === separator}
                  onPress={withTick(() => setSeparator(name))}
                />
              ))}
            </View>
          </View>
        ) : null}
        <SettingsGroup style={layout.flush}>
          {showsSeparators ? null : (
            <SettingsRow
              title={texts.separator}
              value={automatic}
              onPress={withTick(() => {
                endDoubleTap();
                // Nothing sets this back, so the chips replace the row for as long as the form is
                // mounted.
                setShowsSeparators(true);
              })}
            />
          )}
          <SettingsRow
            title={texts.swap}
            description={texts.swapHint}
            accessory="switch"
            checked={swap}
            onPress={() => setSwap(!swap)}
          />
        </SettingsGroup>
        <RowsGroup flush>
          {chapters.length > 0 && (
            <SettingsRow
              icon="folder-outline"
              title={cardsStrings.chapter.field}
              value={chapterName(chapters, chapterId)}
              onPress={withTick(() => setChoosingChapter(true))}
            />
          )}
        </RowsGroup>
        {deck ? null : (
          <CardTextField
            label={texts.deckName}
            placeholder={texts.defaultDeck}
            maxLength={CARD_LIMITS.title}
            value={typed.deckTitle}
            onChangeText={(deckTitle) => type({ deckTitle })}
          />
        )}
        <PastePreview lines={lines} />
      </PageScroll>
      <ChapterChoiceDialog
        visible={isChoosingChapter}
        chapters={chapters}
        value={chapterId}
        onDismiss={() => setChoosingChapter(false)}
        onChoose={(id) => {
          setChapterId(id);
          setChoosingChapter(false);
        }}
      />
      <NoticeBar notice={notice} inset={FOOTER_INSET} onDismiss={() => setNotice(null)} />
    </StudyPage>
  );
}

/**
 * Comes after layout.wrap in the style array, so its row gap wins over any set there.
 */
const styles = StyleSheet.create({ chips: { rowGap: 0 } });
