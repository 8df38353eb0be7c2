/*
 * Shows the mistakes of a finished round, each with the chosen and the right answer, and offers to
 * retry them, have them explained or save them as cards. It keeps no quiz state: the mistakes come
 * from the card, and the state of a save comes from the hook that the card calls. Presses go back
 * up through callbacks, and onSaved runs only after a save has resolved to true. The card then
 * reports a progress marked as saved, which returns here as isSaved and replaces the save link
 * with a confirmation.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { ActionPill } from "@/chat/look/ActionPill";
import { chatTones, floatingLook } from "@/chat/look/chatTones";
import { Chip } from "@/chat/look/Chip";
import { QuietLink } from "@/chat/look/QuietLink";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { choiceText, type QuizMistake } from "./quizProgress";
import { bareReason } from "./quizQuestions";
import { quizStyles } from "./quizStyles";
import type { MistakeSaving, QuizPlace } from "./useMistakeSaving";

const texts = appStrings.smartWyla.control.quiz;

interface Props {
  /**
   * The card draws the review only when there is at least one mistake, so an empty list needs no
   * text of its own.
   */
  mistakes: QuizMistake[];
  saving: MistakeSaving;
  /**
   * Read from the progress, so it can be true while saving.saved is still null, as when the card
   * is mounted again with a stored progress.
   */
  isSaved: boolean;
  /**
   * Blocks the explanation alone; retrying and saving send nothing to the companion.
   */
  askDisabled: boolean;
  onRetry: () => void;
  /**
   * Left out when the card has no way to ask, and the whole chip row goes with it.
   */
  onExplain?: () => void;
  onSaved: () => void;
}

/** What a round has missed, and the three things to do about it. */
export function QuizReview({ mistakes, saving, isSaved, askDisabled, onRetry, onExplain, onSaved }: Props) {
  const { colors } = useTheme();
  const { place, places, saved, status } = saving;
  // Holds back the retry and the choice of a place. The explanation stays open during a save,
  // because it does not touch the progress.
  const isSaving = status === "saving";
  // The title recorded by the save comes first, since another place may be in force by now.
  // Without a save in this mount the current place stands in, and the count falls back to the
  // number of mistakes, so two mistakes read as 2.
  const savedIn = saved?.title ?? place?.title;
  return (
    <>
      <AppText role="heading" style={[quizStyles.caption, { color: colors.onSurfaceVariant }]}>
        {texts.review}
      </AppText>
      {mistakes.map((mistake, position) => (
        <Mistake key={position} mistake={mistake} />
      ))}
      {/* The end of a save reports the progress that it began with, so no round may start meanwhile. */}
      <ActionPill disabled={isSaving} label={texts.retryWrong} onPress={onRetry} wide />
      {onExplain && (
        <View style={quizStyles.chips}>
          <Chip
            disabled={askDisabled}
            icon="lightbulb-outline"
            label={texts.explainMistakes}
            onPress={onExplain}
          />
        </View>
      )}
      {saving.canSave && place && !isSaved ? (
        <View style={styles.saving}>
          <QuietLink
            icon="cards-outline"
            label={texts.saveCards}
            loading={isSaving}
            onPress={async () => (await saving.save(mistakes)) && onSaved()}
          />
          {places.length > 1 && (
            <PlaceMenu disabled={isSaving} onChoose={saving.choose} place={place} places={places} />
          )}
        </View>
      ) : null}
      {isSaved && savedIn !== undefined && (
        <AppText aria-live="polite" style={[quizStyles.label, { color: colors.primary }]}>
          {saved?.added === 0
            ? texts.savedBefore
            : isolateLatin(texts.savedMistakes(saved?.added ?? mistakes.length, savedIn))}
        </AppText>
      )}
      {status === "failed" && (
        <AppText role="alert" style={[quizStyles.label, { color: colors.error }]}>
          {texts.saveFailed}
        </AppText>
      )}
    </>
  );
}

/**
 * A mistake carries its question's choices along with both positions, so both answers are looked
 * up here without the quiz. A null choice would show as an empty text.
 */
function Mistake({ mistake }: { mistake: QuizMistake }) {
  const theme = useTheme();
  const muted = { color: theme.colors.onSurfaceVariant };
  return (
    <View style={[styles.mistake, { backgroundColor: chatTones(theme).fill }]}>
      <AppText style={quizStyles.label}>{isolateLatin(mistake.question)}</AppText>
      <AppText style={[quizStyles.body, muted]}>
        {isolateLatin(texts.yourAnswer(choiceText(mistake, mistake.chosen)))}
      </AppText>
      <AppText style={[quizStyles.label, { color: theme.colors.primary }]}>
        {isolateLatin(texts.rightAnswer(choiceText(mistake, mistake.correct)))}
      </AppText>
      {mistake.reason ? (
        <AppText style={[quizStyles.body, muted]}>{isolateLatin(bareReason(mistake.reason))}</AppText>
      ) : null}
    </View>
  );
}

interface PlaceMenuProps {
  place: QuizPlace;
  places: readonly QuizPlace[];
  disabled: boolean;
  onChoose: (id: string) => void;
}

/**
 * Shown only if there is more than one place. It passes up an id and not a place: the hook looks
 * the id up on its next render, and the result comes back as place, which moves both the label and
 * the check mark.
 */
function PlaceMenu({ place, places, disabled, onChoose }: PlaceMenuProps) {
  const theme = useTheme();
  // Lost when the review goes away, so the menu is closed again when a later round brings it back.
  const [isOpen, setOpen] = useState(false);
  return (
    <AnchoredMenu
      anchor={
        <QuietLink
          accessibilityLabel={texts.saveInLabel(place.title)}
          disabled={disabled}
          icon="chevron-down"
          label={isolateLatin(texts.saveIn(place.title))}
          muted
          onPress={() => setOpen(true)}
        />
      }
      contentStyle={[styles.menu, floatingLook(theme), { backgroundColor: chatTones(theme).raised }]}
      onDismiss={() => setOpen(false)}
      visible={isOpen}
    >
      {places.map(({ id, title }) => (
        <AnchoredMenu.Item
          accessibilityState={{ selected: id === place.id }}
          key={id}
          onPress={() => {
            selectionFeedback();
            onChoose(id);
            // Visibility follows this state alone, so a choice has to close the menu itself.
            setOpen(false);
          }}
          title={isolateLatin(title)}
          trailingIcon={id === place.id ? "check" : undefined}
        />
      ))}
    </AnchoredMenu>
  );
}

/**
 * The reversed row puts the save link before the menu when read from the right, and wrapping lets
 * a long place title take a line of its own.
 */
const styles = StyleSheet.create({
  mistake: { borderRadius: radius.control, gap: 2, padding: space.sm },
  saving: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "space-between" },
  menu: { borderRadius: radius.row },
});
