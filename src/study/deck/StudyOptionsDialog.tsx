/*
 * Edits a local copy of one deck's study preferences on a main page and four subpages, and writes
 * it to the store in one go. Each choice is merged into the copy, and the subpages return to the
 * main page, the only one that can save. The chapter choices are worked out anew on every render,
 * so they follow the deck when its content changes while the dialog is open.
 */
import { useRef, useState } from "react";
import { Keyboard, type ScrollView, StyleSheet, View } from "react-native";
import { useCards } from "@/cards/CardsProvider";
import { cardsInDeck } from "@/cards/content/cardCollection";
import { cardChapterId, deckChapters } from "@/cards/content/chapters";
import type { Card, Deck } from "@/cards/content/types";
import { packStudyNote, packStudyScope } from "@/cards/packs/packStudyScope";
import { preferencesFor } from "@/cards/scheduling/planCards";
import {
  LOOSE_CHAPTER,
  parseStudyTime,
  STUDY_TIME_PRESETS,
  type StudyPreferences,
} from "@/cards/scheduling/studyState";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import {
  EditorChoiceGroup,
  EditorChoiceRow,
  EditorOptionGroup,
  EditorOptionRow,
} from "@/core/kit/EditorOptionRow";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { asOneOf } from "@/core/parse";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { StudyTimeChoice, type TypedTime, typedTimeOf } from "./StudyTimeChoice";

const texts = cardsStrings.study;

type Page = "main" | "time" | "chapters" | "order" | "review";

const TITLES = {
  main: texts.customize,
  time: texts.time,
  chapters: texts.chapters,
  order: texts.order,
  review: texts.reviewOrder,
};
/**
 * The keys are the values that options.order takes, and OneOf lists them in the order written
 * here.
 */
const ORDERS = {
  sequence: { label: texts.sequence, description: texts.sequenceHint },
  chapters: { label: texts.spread, description: texts.spreadHint },
};
const REVIEW_ORDERS = {
  mixed: { label: texts.reviewMixed, description: texts.reviewMixedHint },
  sequence: { label: texts.reviewSequence, description: texts.reviewSequenceHint },
};

interface Props {
  visible: boolean;
  deck: Deck;
  onDismiss: () => void;
  /** The pack's content is being downloaded, and may change the chapters. */
  opening?: boolean;
  /**
   * Only changes the note about the pack; unlike opening, it does not block the button.
   */
  packSyncing?: boolean;
}

/** The chapters that can be chosen, those that hold cards, and those that are chosen. */
function chapterChoices(deck: Deck, cards: readonly Card[], chosen: readonly string[] | null) {
  // Cards without a chapter are filed under LOOSE_CHAPTER, so the rest of the dialog can treat
  // them as one more chapter.
  const filled = new Set(
    cardsInDeck(cards, deck.id).map((card) => cardChapterId(card, deck) ?? LOOSE_CHAPTER),
  );
  // An earlier choice of loose cards keeps its row even after the last such card is gone.
  const hasLoose = filled.has(LOOSE_CHAPTER) || chosen?.includes(LOOSE_CHAPTER);
  const choices = [
    ...deckChapters(deck),
    ...(hasLoose ? [{ id: LOOSE_CHAPTER, title: cardsStrings.deck.noChapter }] : []),
  ];
  // Null means all chapters and selects every filled one. A list loses the ids that can no longer
  // be chosen: a and b become just a once b is deleted. An empty list stays empty and does not
  // turn into all.
  return {
    choices,
    filled,
    selection: chosen?.filter((id) => choices.some((choice) => choice.id === id)) ?? [...filled],
  };
}

function StudyOptions({ visible, deck, onDismiss, opening = false, packSyncing = false }: Props) {
  const cards = useCards();
  // Read once at mount, so later changes in the store do not overwrite what the user is choosing.
  const [options, setOptions] = useState(() => preferencesFor(cards, deck.id));
  const [page, setPage] = useState<Page>("main");
  /** While a time of the user's own is being typed. */
  const [typed, setTyped] = useState<TypedTime | null>(null);
  const scroll = useRef<ScrollView>(null);
  const { busy, failed, run } = useAction();
  // Merges into the options of the current render, so a second call in the same handler would undo
  // the first. Changes that belong together must go in one part.
  const change = (part: Partial<StudyPreferences>) => setOptions({ ...options, ...part });
  const { choices, filled, selection } = chapterChoices(deck, cards.cards, options.chapters);
  // True for an empty list and for a list whose chapters have all vanished, but not for null,
  // which stands for all.
  const lacksChapter = options.chapters !== null && selection.length === 0;
  // Undefined means that no time is being typed, and null that the typed one cannot be used, which
  // disables the button. The fields count only on the time page.
  const typedMinutes = page === "time" && typed ? parseStudyTime(typed.hours, typed.minutes) : undefined;

  function showPage(next: Page) {
    endDoubleTap();
    setPage(next);
  }

  // Serves the header, the main button on subpages and the dialog's own dismissal, so dismissing a
  // subpage leads to the main page and only there closes the dialog. While a save is running it
  // does nothing.
  function backOrClose() {
    if (busy) return;
    if (page === "main") return onDismiss();
    // A time that cannot be used is dropped here, and the minutes chosen before remain.
    if (typedMinutes) change({ minutes: typedMinutes });
    Keyboard.dismiss();
    showPage("main");
  }

  async function save() {
    // Stores the cleaned selection in place of the raw list, so vanished chapters do not stay in
    // the preferences. Null is kept as null, so chapters added later are included as well.
    const isSaved = await cards.setStudyPreferences(deck.id, {
      ...options,
      chapters: options.chapters && selection,
    });
    // A refused save must throw: that is how it reaches run as a failure, and it keeps the dialog
    // open with the user's choices.
    if (!isSaved) throw new Error("not_saved");
    onDismiss();
  }

  function openTime() {
    const { minutes } = options;
    // The typing fields start open only for a time that is not among the presets. No limit and the
    // preset times show as plain choices.
    setTyped(minutes === null || asOneOf(minutes, STUDY_TIME_PRESETS) ? null : typedTimeOf(minutes));
    showPage("time");
  }

  // All pages are built on each render, but only the current one is mounted. The two chapter rows
  // count differently: a deck with one chapter and some loose cards has two choices to select
  // from, yet offers no chapter order, since loose cards are not counted there. Tapping "all
  // chapters" switches between null and an empty list, and the empty list has to be filled before
  // it can be applied.
  const pages = {
    main: (
      <>
        <StudyText tone="muted">{texts.optionsHint}</StudyText>
        <StudyText tone="muted">
          {packStudyNote(packStudyScope(deck, cards.cards, cards.schedules, options), packSyncing)}
        </StudyText>
        <EditorOptionGroup>
          <EditorOptionRow
            valueBelow
            icon="clock-outline"
            label={texts.time}
            value={options.minutes === null ? texts.openTime : texts.minutes(options.minutes)}
            onPress={openTime}
          />
          {choices.length >= 2 ? (
            <EditorOptionRow
              valueBelow
              icon="folder-outline"
              label={texts.chapters}
              value={options.chapters ? texts.selectedChapters(selection.length) : texts.allChapters}
              onPress={() => showPage("chapters")}
            />
          ) : null}
          {deckChapters(deck).length >= 2 ? (
            <EditorOptionRow
              valueBelow
              icon="sort"
              label={texts.order}
              value={ORDERS[options.order].label}
              onPress={() => showPage("order")}
            />
          ) : null}
          <EditorOptionRow
            valueBelow
            icon="shuffle-variant"
            label={texts.reviewOrder}
            value={REVIEW_ORDERS[options.review].label}
            onPress={() => showPage("review")}
          />
        </EditorOptionGroup>
      </>
    ),
    time: (
      <StudyTimeChoice
        minutes={options.minutes}
        typed={typed}
        onMinutes={(minutes) => change({ minutes })}
        onTyped={setTyped}
        onDone={backOrClose}
        onFieldsShown={() => scroll.current?.scrollToEnd()}
      />
    ),
    chapters: (
      <EditorChoiceGroup>
        <EditorChoiceRow
          multiple
          label={texts.allChapters}
          selected={!options.chapters}
          onPress={withTick(() => change({ chapters: options.chapters ? null : [] }))}
        />
        {choices.map(({ id, title }) => {
          const selected = selection.includes(id);
          // The first tap turns "all" into a list: with a, b and c filled, unticking b gives a and
          // c. Ticking b again gives a, c, b, which is still a fixed list and not null.
          const toggled = selected ? selection.filter((other) => other !== id) : [...selection, id];
          return (
            <EditorChoiceRow
              key={id}
              multiple
              label={mixedTitle(title)}
              selected={selected}
              disabled={!filled.has(id)}
              onPress={withTick(() => change({ chapters: toggled }))}
            />
          );
        })}
      </EditorChoiceGroup>
    ),
    order: <OneOf choices={ORDERS} value={options.order} onChoose={(order) => change({ order })} />,
    review: (
      <OneOf choices={REVIEW_ORDERS} value={options.review} onChoose={(review) => change({ review })} />
    ),
  };

  const isMain = page === "main";
  // A missing chapter blocks only the main page, so the user can still move between pages to
  // choose one. A running download blocks every page, because the chapters may change under the
  // selection.
  const disabled = busy || opening || (isMain && lacksChapter) || typedMinutes === null;
  // The message about a missing chapter takes precedence over that of a failed save, as it tells
  // what has to be done first.
  return (
    <GlassDialog
      stickyActions
      visible={visible}
      scrollRef={scroll}
      onDismiss={backOrClose}
      actions={[
        {
          label: isMain ? texts.apply : texts.backToOptions,
          tone: "primary",
          disabled,
          loading: busy,
          onPress: isMain ? () => run(save) : backOrClose,
        },
      ]}
    >
      <View style={layout.stack}>
        <ScreenHeader
          size="inline"
          title={TITLES[page]}
          backLabel={texts.backToOptions}
          onBack={isMain ? undefined : backOrClose}
          closeLabel={texts.close}
          onClose={isMain ? backOrClose : undefined}
          style={styles.header}
        />
        {pages[page]}
        <StudyText tone="error">{lacksChapter ? texts.chooseChapter : failed && texts.saveFailed}</StudyText>
      </View>
    </GlassDialog>
  );
}

/**
 * Ties the value and the callback to the keys of choices, so an order cannot be passed to the
 * review setting by mistake. The cast is needed because Object.keys is typed as plain strings.
 */
function OneOf<Value extends string>({
  choices,
  value,
  onChoose,
}: {
  choices: Record<Value, { label: string; description: string }>;
  value: Value;
  onChoose: (value: Value) => void;
}) {
  return (
    <EditorChoiceGroup>
      {(Object.keys(choices) as Value[]).map((key) => (
        <EditorChoiceRow
          key={key}
          label={choices[key].label}
          description={choices[key].description}
          selected={key === value}
          onPress={withTick(() => onChoose(key))}
        />
      ))}
    </EditorChoiceGroup>
  );
}

/** Nothing is stored before the user saves. */
export const StudyOptionsDialog = freshDialog(StudyOptions);

const styles = StyleSheet.create({ header: { marginHorizontal: -space.xs, marginTop: space.xs } });
