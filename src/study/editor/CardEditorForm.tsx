/*
 * Draws the content of the card editor's sheet: the form or, while a chapter is being chosen, the
 * chapter list. The typed values live in the `CardEditor` passed in; the form reads its state,
 * sends changes back through `change`, and keeps only display matters to itself. A successful save
 * closes the sheet for an existing card, or returns to the front field for the next new one. The
 * hint about Wyla may appear once enough cards were added, and the parent holds whether it shows.
 */
import { type ReactNode, useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { CARD_LIMITS } from "@/cards/content/cardContent";
import type { Card, DeckChapter } from "@/cards/content/types";
import {
  dismissWylaCardsHint,
  takeWylaCardsHint,
  WYLA_CARDS_HINT_AFTER,
} from "@/cards/settings/wylaCardsHint";
import { usePricedLabel } from "@/companion/usage/usePricedLabel";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppButton } from "@/core/kit/AppButton";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { withTick } from "@/core/kit/withTick";
import { space, touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import type { CardAssist } from "@/study/assist/useCardAssist";
import { ChapterChoices, chapterName } from "@/study/deck/ChapterChoiceDialog";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { StripSurface } from "@/study/rows/StripSurface";
import { type CardInput, CardTextField } from "@/study/text/CardTextField";
import { WylaNote } from "@/study/text/WylaNote";
import type { CardEditor } from "./cardEditor";
import { CardFields, KindChoice } from "./CardFields";

const texts = cardsStrings.editor;
const SAVED_NOTICE_MS = 4000;

interface Props {
  editor: CardEditor;
  assist: CardAssist;
  /**
   * Null for a new card, which also decides what follows a save: the form stays open for another.
   */
  card: Card | null;
  chapters: readonly DeckChapter[];
  /**
   * Leaves the chapter row visible, but it can't be pressed.
   */
  chapterFixed: boolean;
  header?: ReactNode;
  /** The card is stored. */
  onDismiss: () => void;
  /** Without saving. */
  onLeave: () => void;
  onDelete?: (card: Card) => void;
  onTryWyla?: () => void;
  /**
   * Held by the parent, because the state of this form is lost whenever the sheet goes.
   */
  showsWylaHint: boolean;
  onWylaHint: (shows: boolean) => void;
}

export function CardEditorForm({
  editor,
  assist,
  card,
  chapters,
  chapterFixed,
  header,
  onDismiss,
  onLeave,
  onDelete,
  onTryWyla,
  showsWylaHint,
  onWylaHint,
}: Props) {
  const state = useSignal(editor.state);
  const refineLabel = usePricedLabel(cardsStrings.assist.refine);
  const scroll = useRef<ScrollView>(null);
  const front = useRef<CardInput>(null);
  // Set by `toggleOptions` and used up by `showOptions`. A ref is enough, as nothing drawn depends
  // on it.
  const areOptionsNew = useRef(false);
  // Passed as the initializer, so a single check is made and kept across renders; a new one on
  // each render would know of no earlier tap.
  const [isSecondTap] = useState(createDoubleTapCheck);
  const [showsOptions, setShowsOptions] = useState(false);
  const showsSaved = useRecentRise(state.added);
  // `picking` names the side a picture is being picked for, and null means none.
  const isBusy = state.saving || state.picking !== null;
  const backToForm = () => editor.change({ choosingChapter: false });

  function toggleOptions() {
    areOptionsNew.current = !showsOptions;
    setShowsOptions(!showsOptions);
  }

  // Runs on each layout of the options, but scrolls just for the first one after they open. Later
  // layouts, such as the one after a return from the chapter list, find the flag false and leave
  // the scroll position alone. Waiting a frame lets the scroll view take in the added height
  // first.
  function showOptions() {
    if (areOptionsNew.current) requestAnimationFrame(() => scroll.current?.scrollToEnd());
    areOptionsNew.current = false;
  }

  // Stores the card through the editor. When `editor.save` gives false, the form stays as it is,
  // and the footer shows the editor's feedback if there is any.
  async function save() {
    // A second tap would find the fields empty, and complain of that.
    if (isSecondTap() || !(await editor.save())) return;
    successFeedback();
    if (card) return onDismiss();
    scroll.current?.scrollTo({ y: 0, animated: false });
    front.current?.focus();
    // Read from the signal, since `state` still belongs to the render before the save. The test is
    // for equality, so the hint is asked for at the save that reaches the count and not at those
    // after it.
    if (onTryWyla && editor.state.get().added === WYLA_CARDS_HINT_AFTER)
      onWylaHint(await takeWylaCardsHint());
  }

  // The list takes the form's place inside the same sheet. Typed text survives because it is in
  // the editor, and the options stay open because `showsOptions` belongs to this component.
  // Choosing a chapter sets it and closes the list in one change; back and done close it and keep
  // the chapter as it was.
  if (state.choosingChapter) {
    return (
      <>
        <ScreenHeader
          size="inline"
          title={cardsStrings.chapter.field}
          backLabel={appStrings.common.back}
          onBack={backToForm}
          style={styles.bar}
        />
        <ScrollView contentContainerStyle={styles.content}>
          <ChapterChoices
            chapters={chapters}
            value={state.chapterId}
            onChoose={(chapterId) => editor.change({ chapterId, choosingChapter: false })}
          />
        </ScrollView>
        <View style={styles.footer}>
          <StudyButton label={cardsStrings.deck.done} onPress={backToForm} />
        </View>
      </>
    );
  }

  const isRefining = assist.busy === "refine";
  // While a save or a pick runs, the buttons to close, save and delete are off, and so is the
  // chapter row.
  return (
    <>
      <View style={[layout.row, styles.bar, styles.titleBar]}>
        <StudyText role="heading" variant="titleMedium" style={layout.fill}>
          {card ? texts.editTitle : texts.newTitle}
        </StudyText>
        <IconButton
          icon="close"
          accessibilityLabel={appStrings.common.close}
          disabled={isBusy}
          onPress={onLeave}
          style={layout.bare}
        />
      </View>
      <KeyboardAwareScrollView ref={scroll} style={layout.shrink} contentContainerStyle={styles.content}>
        {header}
        <CardFields editor={editor} frontRef={front} autoFocus={!card} />
        <AppButton
          icon={showsOptions ? "chevron-up" : "chevron-down"}
          aria-expanded={showsOptions}
          accessibilityLabel={texts.options}
          onPress={toggleOptions}
          style={layout.start}
        >
          {texts.options}
        </AppButton>
        {showsOptions ? (
          // On a small screen they open below what shows.
          <View onLayout={showOptions} style={styles.options}>
            <KindChoice value={state.kind} onChange={(kind) => editor.change({ kind })} />
            <CardTextField
              label={texts.hint}
              maxLength={CARD_LIMITS.hint}
              value={state.hint}
              onChangeText={(hint) => editor.change({ hint })}
            />
            {chapters.length > 0 ? (
              <EditorOptionRow
                icon="folder-outline"
                label={cardsStrings.chapter.field}
                value={chapterName(chapters, state.chapterId)}
                onPress={
                  chapterFixed || isBusy
                    ? undefined
                    : withTick(() => editor.change({ choosingChapter: true }))
                }
              />
            ) : null}
          </View>
        ) : null}
        <WylaNote text={state.note} reportable />
        {state.note ? (
          <StudyButton
            compact
            look="quiet"
            label={texts.removeWylaNote}
            onPress={() => editor.change({ note: "" })}
            style={layout.start}
          />
        ) : null}
        {card && assist.available ? (
          <StudyButton
            compact
            look="text"
            icon="auto-fix"
            label={isRefining ? cardsStrings.assist.refining : refineLabel}
            busy={isRefining}
            disabled={state.saving}
            onPress={() => assist.refine(card)}
            style={layout.start}
          />
        ) : null}
        <StudyText live tone="muted">
          {assist.message}
        </StudyText>
        {showsWylaHint && onTryWyla ? (
          <WylaCardsHint onTry={onTryWyla} onHide={() => onWylaHint(false)} />
        ) : null}
      </KeyboardAwareScrollView>
      <View style={styles.footer}>
        {/* Always a line, so that the button stays where it is. */}
        <StudyText live tone={state.feedback ? "error" : "primary"}>
          {state.feedback ?? (showsSaved ? `✓ ${texts.savedBrief}` : "\u00A0")}
        </StudyText>
        <StudyButton
          silent
          label={texts.save}
          busy={state.saving}
          disabled={isBusy}
          onPress={() => void save()}
        />
        {card && onDelete ? (
          <StudyButton
            compact
            look="danger"
            label={texts.delete}
            disabled={isBusy}
            onPress={() => onDelete(card)}
          />
        ) : null}
      </View>
    </>
  );
}

/** True for a while after each rise of the count. */
function useRecentRise(count: number): boolean {
  // Trails the count by `SAVED_NOTICE_MS`. It starts equal, so nothing shows at first. When the
  // count goes from 0 to 1, the two differ at once and the result is true; 4000 ms later this
  // becomes 1 and the result false. A second card after 2000 ms clears the first timer, so the
  // notice lasts until 6000 ms.
  const [settled, setSettled] = useState(count);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(count), SAVED_NOTICE_MS);
    return () => clearTimeout(timer);
  }, [count]);
  return settled !== count;
}

function WylaCardsHint({ onTry, onHide }: { onTry: () => void; onHide: () => void }) {
  const { hintCards, hintCardsAction, dismissHint: hide } = appStrings.wylaCredit;

  function dismiss() {
    onHide();
    dismissWylaCardsHint();
  }

  // Following the hint counts as dismissing it, and that comes first: `onTry` may stop at the
  // question about unsaved text, and the hint is gone even if the user then stays.
  function follow() {
    dismiss();
    onTry();
  }

  return (
    <StripSurface style={[layout.row, styles.hint]}>
      <StudyText style={layout.fill}>{hintCards}</StudyText>
      <StudyButton compact look="text" label={hintCardsAction} onPress={follow} />
      <IconButton icon="close" size={18} accessibilityLabel={hide} onPress={dismiss} style={layout.bare} />
    </StripSurface>
  );
}

const styles = StyleSheet.create({
  bar: { paddingHorizontal: space.xs },
  titleBar: { minHeight: touchTarget, paddingRight: space.gutter },
  content: { gap: space.xs, paddingBottom: space.xs, paddingHorizontal: space.gutter },
  options: { gap: space.xs },
  footer: { gap: space.xxs, paddingBottom: space.md, paddingHorizontal: space.gutter },
  hint: { gap: 0, paddingRight: space.sm, paddingVertical: space.xxs },
});
