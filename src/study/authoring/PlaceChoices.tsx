/*
 * Offers places as a single choice, with a last row that opens a small form for a new subject. A
 * place from the list goes to `onChoose` at once, while a new one passes through `onCreate` first
 * and is then chosen under the id that this answers. The name input is a component of its own, so
 * that other dialogs can ask for a subject's name with the same wording and limit.
 */
import { type ComponentProps, useState } from "react";
import { View } from "react-native";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import { SUBJECT_TITLE_MAX } from "@/cards/subjects/subjectIds";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { withTick } from "@/core/kit/withTick";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { CardTextField } from "@/study/text/CardTextField";

const texts = cardSubjectsStrings;

interface Props {
  places: readonly StudyPlace[];
  /**
   * The id of the place to mark; without it no row is marked.
   */
  value?: string | null;
  onChoose: (place: StudyPlace) => void;
  /** Makes a subject of that name and answers its id. */
  onCreate: (name: string) => Promise<string>;
}

export function PlaceChoices({ places, value, onChoose, onCreate }: Props) {
  /** Null while the form for a new subject is closed. */
  const [name, setName] = useState<string | null>(null);
  const { busy, failed, run } = useAction();
  // Undefined while the form is closed and empty for a name of spaces alone. Both are falsy, so
  // one test covers them.
  const title = name?.trim();

  function create() {
    // The keyboard's done key comes here directly, past the button's `disabled`.
    if (!title) return;
    run(async () => {
      // Choosing needs the new id, so it waits for this. When it rejects, the lines below are
      // skipped, and the form stays open with the typed name for another try.
      const id = await onCreate(title);
      setName(null);
      // The result is not awaited, so `failed` in this component speaks of the creation; a caller
      // whose choice starts more work has to show that failure itself.
      onChoose({ id, title });
    });
  }

  return (
    <View style={layout.stack}>
      <EditorChoiceGroup>
        {places.map((place) => (
          <EditorChoiceRow
            key={place.id}
            label={mixedTitle(place.title)}
            selected={place.id === value}
            onPress={withTick(() => onChoose(place))}
          />
        ))}
        <EditorChoiceRow label={texts.newSubject} onPress={withTick(() => setName(name ?? ""))} />
      </EditorChoiceGroup>
      {name === null ? null : (
        <KeyboardRevealGroup style={layout.stack}>
          <SubjectNameField autoFocus value={name} onChangeText={setName} onSubmitEditing={create} />
          <StudyButton
            look="tonal"
            label={texts.createSubject}
            busy={busy}
            disabled={!title}
            onPress={create}
          />
          <StudyText tone="error">{failed && texts.failed}</StudyText>
        </KeyboardRevealGroup>
      )}
    </View>
  );
}

/**
 * `props` are spread first, so the wording, the length limit and the return key set here win over
 * what a caller passes.
 */
export function SubjectNameField(props: Omit<ComponentProps<typeof CardTextField>, "label">) {
  return (
    <CardTextField
      {...props}
      label={texts.subjectName}
      placeholder={texts.subjectPlaceholder}
      maxLength={SUBJECT_TITLE_MAX}
      returnKeyType="done"
    />
  );
}
