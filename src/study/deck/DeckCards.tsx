/*
 * Lists the cards of a deck or chapter, with the caller's content, a count and a search above
 * them. The rows pass through a chain on each render: the usual cards, the featured one moved to
 * the front, or the matches when there is a query, and finally a cut to `shownCount`. Focus or
 * text in the search field hides the caller's content, which makes room for the matches.
 * Everything sits in one `FlatList`, so header, rows and footer scroll together.
 */
import { type ReactNode, useDeferredValue, useEffect, useRef, useState } from "react";
import { FlatList, StyleSheet, type TextInput, View } from "react-native";
import { Searchbar, TouchableRipple } from "react-native-paper";
import type { Card, CardSuggestion } from "@/cards/content/types";
import { cardSearch, prepareSearch } from "@/cards/text/cardSearch";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { radius, space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { onKeyboardChange } from "@/platform/keyboard";
import { layout } from "@/study/kit/layout";
import { Rule } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardSummary } from "@/study/text/CardSummary";
import { directionStyles } from "@/study/text/CardText";
import { SourceLine } from "@/study/text/SourceLine";
import type { DeckPage } from "./deckPage";

const texts = cardsStrings.deck;
/** With more cards than this there is a search. */
const SEARCH_ABOVE = 12;
const PAGE_SIZE = 50;
/** In a browser a press on a row takes the focus first; the rows must not move before it ends. */
const BLUR_GRACE_MS = 250;

interface Props {
  page: DeckPage;
  suggestions: readonly CardSuggestion[];
  /** A card that the page was opened to show: it stands first, and is scrolled to. */
  featuredId?: string;
  /** The page explains its emptiness itself. */
  hidesEmpty: boolean;
  onOpen: (card: Card) => void;
  /** What stands above the list; it gives way to a search. */
  children: ReactNode;
}

export function DeckCards({ page, suggestions, featuredId, hidesEmpty, onOpen, children }: Props) {
  const { colors, canvas } = useRowColors();
  const list = useRef<FlatList<Card>>(null);
  const field = useRef<TextInput>(null);
  // Keeps the pending blur, so that a focus that returns in time can cancel it.
  const blurTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Lets the jump to the featured card happen once; without it each later change in height above
  // the list would pull the user back.
  const hasScrolled = useRef(false);
  const [search, setSearch] = useState("");
  const [hasFocus, setFocus] = useState(false);
  const [shownCount, setShownCount] = useState(PAGE_SIZE);
  // The letter shows at once; the rows follow.
  const query = useDeferredValue(search).trim();

  // Android's back button closes the keyboard and leaves the focus, which would keep the plan hidden.
  useEffect(() => onKeyboardChange((phase) => phase === "didHide" && field.current?.blur()), []);

  const { cards, deck } = page;
  // A deck page with chapters lists just the cards that are in none, while a search looks through
  // all of `cards`. With 20 cards, 5 of them under the null key, the list has 5 rows and a search
  // covers 20.
  const showsLoose = !page.chapter && page.chapters.length > 0 && !query;
  const usual = showsLoose ? (page.byChapter.get(null) ?? []) : cards;
  // Looked up in `cards` and not in `usual`, so a card that sits in a chapter can still be
  // featured on the deck's page. A query drops it, which leaves the matches in their own order.
  const featured = query || !featuredId ? undefined : cards.find(({ id }) => id === featuredId);
  // The featured card is taken out of its usual position, or it would stand in the list twice
  // under the same key.
  const unsearched = featured ? [featured, ...usual.filter((card) => card !== featured)] : usual;
  const listed = query ? cards.filter(cardSearch(query)) : unsearched;
  // With 120 cards the list shows 50, then 100, then 120 rows.
  const rows = listed.slice(0, shownCount);
  const suggested = new Set(suggestions.map(({ cardId }) => cardId));
  // The loose label counts the cards without a chapter, so a featured card from a chapter does not
  // raise it. The other label counts what is listed and follows the search: 3 matches among 20
  // cards read as 3. Without cards there is no label.
  const label = showsLoose
    ? usual.length > 0 && texts.looseLabel(usual.length)
    : cards.length > 0 && texts.cardsLabel(listed.length);
  // A deck with chapters is not called empty even when it has no cards, since `showsLoose` rules
  // that out.
  const isEmpty = cards.length === 0 && !showsLoose && !hidesEmpty;

  // This is an element and not a component defined in here: such a component would be a new type
  // on each render, and remounting it would take the focus from the search field. The caller's
  // content is hidden by style for a similar reason, as it keeps its state that way.
  const header = (
    <View style={[layout.stack, styles.header]}>
      <View
        style={[layout.stack, (hasFocus || search !== "") && styles.gone]}
        onLayout={({ nativeEvent }) => {
          // The height of the caller's content is the distance to the list, so content 400 high
          // scrolls by 400 and brings the label and the featured card to the top.
          if (!featured || hasScrolled.current) return;
          // Set before the frame is requested, so a second layout in the meantime does not ask for
          // another scroll.
          hasScrolled.current = true;
          requestAnimationFrame(() =>
            list.current?.scrollToOffset({ offset: nativeEvent.layout.height, animated: false }),
          );
        }}
      >
        {children}
      </View>
      {label ? <SectionLabel>{label}</SectionLabel> : null}
      {cards.length > SEARCH_ABOVE || search ? (
        <Searchbar
          ref={field}
          placeholder={texts.search}
          accessibilityLabel={texts.search}
          searchAccessibilityLabel={texts.search}
          clearAccessibilityLabel={texts.clearSearch}
          value={search}
          onChangeText={(text) => {
            setSearch(text);
            // New text starts with the first page again, or rows unfolded for the last query would
            // be drawn for this one too.
            setShownCount(PAGE_SIZE);
          }}
          onFocus={() => {
            // Without this, a blur less than 250 ms ago would still clear the focus flag and bring
            // the hidden content back under an active field.
            clearTimeout(blurTimer.current);
            setFocus(true);
            // The timeout lets the focus be handled before this work starts on the cards.
            setTimeout(() => prepareSearch(cards));
          }}
          onBlur={() => (blurTimer.current = setTimeout(() => setFocus(false), BLUR_GRACE_MS))}
          style={[styles.search, { backgroundColor: canvas.card, borderColor: colors.outlineVariant }]}
          inputStyle={[directionStyles.rtl, styles.searchText]}
        />
      ) : null}
      <StudyText centred live tone="muted">
        {query ? listed.length === 0 && texts.noMatch : isEmpty && texts.noCards}
      </StudyText>
    </View>
  );
  // The button names all that remain, not the size of the next step: with 120 listed and 50 shown
  // it says 70, and a press adds 50. The footnote belongs to the deck's own page and is left out
  // on a chapter's.
  const footer = (
    <View style={[layout.stack, layout.below]}>
      {listed.length > rows.length ? (
        <StudyButton
          look="text"
          label={texts.showMore(listed.length - rows.length)}
          onPress={() => setShownCount(shownCount + PAGE_SIZE)}
        />
      ) : null}
      {!page.chapter && cards.length > 0 ? (
        <SettingsFootnote>
          {(deck.pack ? cardsStrings.packDeck : cardsStrings.share).footnote}
        </SettingsFootnote>
      ) : null}
    </View>
  );
  // With "handled" a tap on a row opens the card even while the keyboard is up; by default the
  // first tap would only close the keyboard.
  return (
    <FlatList
      ref={list}
      data={rows}
      keyExtractor={(card) => card.id}
      renderItem={({ item, index }) => (
        <CardRow
          card={item}
          first={index === 0}
          last={index === rows.length - 1}
          featured={item === featured}
          suggested={suggested.has(item.id)}
          onOpen={onOpen}
        />
      )}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      showsVerticalScrollIndicator={false}
      contentContainerStyle={styles.content}
    />
  );
}

interface RowProps extends Record<"first" | "last" | "featured" | "suggested", boolean> {
  card: Card;
  onOpen: (card: Card) => void;
}

/** The rows together look like one card. */
function CardRow({ card, first, last, featured, suggested, onOpen }: RowProps) {
  const { colors, canvas, tier } = useRowColors();
  // The background alone sets the featured row apart; the border stays the same so that the frame
  // around all rows is unbroken.
  const look = { backgroundColor: featured ? tier.iconWell : canvas.card, borderColor: canvas.cardBorder };
  return (
    <View style={[styles.frame, look, first && styles.first, last && styles.last]}>
      {first ? null : <Rule />}
      <TouchableRipple
        role="button"
        rippleColor={`${colors.primary}14`}
        onPress={withTick(() => onOpen(card))}
      >
        <View style={[layout.tight, styles.row]}>
          <CardSummary card={card} />
          <SourceLine source={card.source} />
          <StudyText tone="primary" variant="labelMedium">
            {suggested && cardsStrings.editor.fromWyla}
          </StudyText>
        </View>
      </TouchableRipple>
    </View>
  );
}

/**
 * A row draws its side borders only, `first` adds the top and `last` the bottom, so neighbours do
 * not double a line. A single row gets both and becomes a closed card.
 */
const styles = StyleSheet.create({
  content: { paddingBottom: space.xl, paddingHorizontal: space.gutter, paddingTop: space.xs },
  header: { marginBottom: space.stack },
  gone: { display: "none" },
  search: { borderWidth: 1, flexDirection: "row-reverse" },
  searchText: { minWidth: 0 },
  frame: { borderLeftWidth: 1, borderRightWidth: 1, overflow: "hidden" },
  first: { borderTopLeftRadius: radius.card, borderTopRightRadius: radius.card, borderTopWidth: 1 },
  last: { borderBottomLeftRadius: radius.card, borderBottomRightRadius: radius.card, borderBottomWidth: 1 },
  row: { justifyContent: "center", minHeight: 56, paddingHorizontal: space.md, paddingVertical: space.sm },
});
