/*
 * Edits the text of a card draft in a dialog and hands the draft with its new content to onSave.
 * The edits live in local state that is filled from the draft at mount, while the draft itself
 * stays unchanged. That state drives the fields, the save button and the question about unsaved
 * changes. Saving goes through useAction, which supplies the busy state and the failure line.
 */
import { useState } from "react";
import { View } from "react-native";
import { CARD_LIMITS, type CardContentInput, normalizeCardContent } from "@/cards/content/cardContent";
import type { CardDraft } from "@/cards/content/types";
import { WylaReportAction } from "@/companion/report/WylaReportAction";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { KindChoice, sideLabel } from "@/study/editor/CardFields";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { CardTextField } from "@/study/text/CardTextField";

const texts = cardsStrings.editor;

interface Props {
  visible: boolean;
  draft: CardDraft | null;
  onDismiss: () => void;
  /**
   * Gets the content as typed; the normalizing in this dialog only decides whether saving is
   * possible.
   */
  onSave: (draft: CardDraft, content: CardContentInput) => Promise<void>;
}

/** What the companion wrote, not what the user has made of it. */
function reportedText({ front, back, hint, wylaNote }: CardDraft): string {
  // Built from the draft rather than the edited state, with a label above each part.
  const parts = [
    [texts.front, front],
    [texts.back, back],
    [texts.hint, hint],
    [texts.fromWyla, wylaNote],
  ];
  // A part without text is dropped with its label, so a draft with only a front and a back gives
  // two blocks with a blank line between them.
  return parts.flatMap(([label, text]) => (text ? `${label}\n${text}` : [])).join("\n\n");
}

function DraftEditor({ visible, draft, onSave, onDismiss }: Props) {
  // useState reads the draft on the first render only, so another draft needs a new mount to show
  // up here. The fallbacks cover a null draft, since hooks must run before the early return.
  const [content, setContent] = useState({
    kind: draft?.kind ?? "basic",
    front: draft?.front ?? "",
    back: draft?.back ?? "",
    hint: draft?.hint ?? "",
  });
  // Keeps the content as it was at mount, to compare against.
  const [opened] = useState(content);
  const { busy, failed, run } = useAction();
  // Comparing as JSON works because the spreads keep the order of the keys; text typed and then
  // restored counts as unchanged.
  const { leave, question } = useUnsavedQuestion(() => JSON.stringify(content) !== JSON.stringify(opened));
  // Both the close button and the dialog's own dismissal pass through the question.
  const dismiss = () => leave(onDismiss);
  if (!draft) return null;
  const field = (name: "front" | "back" | "hint") => ({
    maxLength: CARD_LIMITS[name],
    value: content[name],
    // Replaces one field and keeps the others, including the kind.
    onChangeText: (text: string) => setContent({ ...content, [name]: text }),
  });
  return (
    <GlassDialog
      visible={visible}
      onDismiss={dismiss}
      stickyActions
      title={cardsStrings.drafts.editTitle}
      actions={[
        {
          label: texts.save,
          tone: "primary",
          disabled: busy || !normalizeCardContent(content),
          loading: busy,
          // Doesn't dismiss the dialog itself; closing after a save is up to the parent.
          onPress: () => run(() => onSave(draft, content)),
        },
        { label: texts.close, onPress: dismiss },
      ]}
    >
      <View style={layout.stack}>
        <KindChoice value={content.kind} onChange={(kind) => setContent({ ...content, kind })} />
        <CardTextField {...field("front")} multiline label={sideLabel(content.kind, "front")} />
        <CardTextField {...field("back")} multiline label={sideLabel(content.kind, "back")} />
        <CardTextField {...field("hint")} label={texts.hint} />
        <WylaReportAction answer={reportedText(draft)} source="cards" />
        <StudyText tone="error">{failed && cardsStrings.drafts.failed}</StudyText>
      </View>
      {question}
    </GlassDialog>
  );
}

export const DraftEditorDialog = freshDialog(DraftEditor);
