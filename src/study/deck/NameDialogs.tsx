/*
 * Builds the naming dialogs for decks and for chapters on one shared form. The form holds the
 * title, checks it and runs the save, and the two wrappers supply the wording. The chapter wrapper
 * also adds a switch, whose state it joins to the title when the form submits.
 */
import { type ReactNode, useState } from "react";
import { View } from "react-native";
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { isValidDeckTitle } from "@/cards/content/titles";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { CardTextField } from "@/study/text/CardTextField";

const texts = cardsStrings.deck;

interface NameProps {
  visible: boolean;
  /** Empty for a new one. */
  initialTitle?: string;
  onDismiss: () => void;
}

interface FormProps extends NameProps {
  wording: { rename: string; newTitle: string; nameLabel: string; namePlaceholder: string };
  /**
   * Receives the title as it was typed: the form checks it but does not trim it.
   */
  onSubmit: (title: string) => Promise<void>;
  children?: ReactNode;
}

/**
 * Whether initialTitle is empty decides both the heading and the main button, creating or
 * renaming. The rest of the props, visible and onDismiss, pass straight to the dialog.
 */
function NameForm({ wording, initialTitle = "", onSubmit, children, ...dialog }: FormProps) {
  const [title, setTitle] = useState(initialTitle);
  const { busy, failed, run } = useAction();
  const isValid = isValidDeckTitle(title);
  // Checks validity again because the keyboard's done key calls this directly, past the disabled
  // state of the button.
  const submit = () => isValid && run(() => onSubmit(title));
  return (
    <GlassDialog
      {...dialog}
      title={initialTitle ? wording.rename : wording.newTitle}
      actions={[
        {
          label: initialTitle ? texts.save : texts.create,
          tone: "primary",
          disabled: !isValid || busy,
          loading: busy,
          onPress: submit,
        },
        { label: texts.cancel, onPress: dialog.onDismiss },
      ]}
    >
      <View style={layout.stack}>
        <CardTextField
          autoFocus
          label={wording.nameLabel}
          placeholder={wording.namePlaceholder}
          maxLength={CARD_LIMITS.title}
          returnKeyType="done"
          value={title}
          onChangeText={setTitle}
          onSubmitEditing={submit}
        />
        {children}
        <StudyText tone="error">{failed && cardsStrings.editor.saveFailed}</StudyText>
      </View>
    </GlassDialog>
  );
}

function DeckName(props: NameProps & Pick<FormProps, "onSubmit">) {
  return <NameForm {...props} wording={texts} />;
}

interface ChapterProps extends NameProps {
  /** The deck's cards without a chapter, which a new one may gather. */
  looseCount: number;
  /**
   * Sets where the adoption switch starts: on for a deck's first chapter, off for later ones.
   */
  firstChapter: boolean;
  onSubmit: (title: string, adoptLoose: boolean) => Promise<void>;
}

function ChapterName({ looseCount, firstChapter, onSubmit, ...rest }: ChapterProps) {
  const { chapter } = cardsStrings;
  const [adopts, setAdopts] = useState(firstChapter);
  // Renaming a chapter never offers to gather cards, and neither does a deck without loose ones.
  const offersAdoption = !rest.initialTitle && looseCount > 0;
  // The switch counts only if it was offered. For a first chapter with no loose cards adopts is
  // true, but false is submitted, because the user never saw the choice.
  return (
    <NameForm {...rest} wording={chapter} onSubmit={(title) => onSubmit(title, offersAdoption && adopts)}>
      <RowsGroup flush>
        {offersAdoption && (
          <SettingsRow
            title={chapter.adoptLoose(looseCount)}
            description={chapter.adoptHint}
            accessory="switch"
            checked={adopts}
            onPress={() => setAdopts(!adopts)}
          />
        )}
      </RowsGroup>
    </NameForm>
  );
}

export const DeckNameDialog = freshDialog(DeckName);
export const ChapterNameDialog = freshDialog(ChapterName);
