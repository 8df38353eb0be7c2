/*
 * Offers a searchable list of tags with several choices and returns them on confirmation. Choices
 * gather in a draft that starts from the selected tags, and nothing reaches the parent until the
 * footer button hands the draft over. The list joins the built-in tags, filtered here, with pages
 * the store finds for the same search. The draft is independent of what is listed, so a chosen tag
 * stays chosen when a search hides it.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { TextInput } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { AppButton } from "@/core/kit/AppButton";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { radius } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { foldText } from "@/core/texts/foldText";
import { useIntentions } from "@/intentions/IntentionsProvider";
import {
  DEFAULT_INTENTION_CATEGORIES,
  FREE_FOCUS_CATEGORY_ID,
  type IntentionCategoryCursor,
  UNCLASSIFIED_CATEGORY_ID,
} from "@/intentions/records/categories";
import { Dot } from "@/statistics/kit/Dot";
import { MutedText } from "@/statistics/kit/MutedText";
import { PagesFooter } from "@/statistics/kit/PagesFooter";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { usePages } from "@/statistics/kit/usePages";
import type { TagReference } from "./sessionSelection";

/**
 * Handed to usePages because its question changes with each keystroke; the pause spares the store
 * a read per letter.
 */
const SEARCH_PAUSE_MS = 200;
/** The store never lists these, since nobody can give them; but sessions can have them. */
const BUILT_IN = DEFAULT_INTENTION_CATEGORIES.filter(
  ({ id }) => id === FREE_FOCUS_CATEGORY_ID || id === UNCLASSIFIED_CATEGORY_ID,
);

interface Props {
  selected: readonly TagReference[];
  /**
   * An empty list is a valid answer and means no narrowing by tag.
   */
  onApply: (tags: readonly TagReference[]) => void;
  onClose: () => void;
}

/** Chooses the tags that narrow the log. */
export function StatisticsTagsDialog({ selected, onApply, onClose }: Props) {
  const getCategoryPage = useIntentions((intentions) => intentions.getCategoryPage);
  // Part of the question below, so a change to the catalogue also reads the tags anew.
  const revision = useIntentions((intentions) => intentions.categoryCatalogRevision);
  // Takes selected as its starting value only; closing without applying drops the draft.
  const [pending, setPending] = useState(selected);
  const [search, setSearch] = useState("");
  const pages = usePages(
    `${revision} ${search}`,
    async (after: IntentionCategoryCursor | null) => {
      // The cursor goes back to usePages unchanged and returns as the starting point of the next
      // page.
      const { categories, cursor } = await getCategoryPage(search, after);
      return { items: categories, cursor };
    },
    SEARCH_PAUSE_MS,
  );
  // Both sides are folded before comparing. A search of blanks trims to nothing and so matches
  // each built-in name.
  const searched = foldText(search.trim());
  // The built-in tags come first and need no read, so they can be listed while the pages are still
  // loading or have failed.
  const listed = [...BUILT_IN.filter(({ name }) => foldText(name).includes(searched)), ...pages.items];
  // Compared by id, as the tag in the draft and the one in the list may be different objects.
  const isChosen = (tag: TagReference) => pending.some(({ id }) => id === tag.id);

  function toggle(tag: TagReference) {
    selectionFeedback();
    // The order of choice is kept: with A and B chosen, pressing A leaves B, and pressing A again
    // gives B, A.
    setPending(isChosen(tag) ? pending.filter(({ id }) => id !== tag.id) : [...pending, tag]);
  }

  return (
    <StatisticsModal
      footer={
        <AppButton contentStyle={statisticsStyles.button} mode="contained" onPress={() => onApply(pending)}>
          {texts.showSessions}
        </AppButton>
      }
      keepsHeight
      onClose={onClose}
      title={texts.chooseTags}
    >
      <MutedText>{texts.tagsSelectionHint}</MutedText>
      <TextInput
        accessibilityLabel={texts.searchTags}
        contentStyle={styles.search}
        dense
        mode="outlined"
        onChangeText={setSearch}
        outlineStyle={styles.outline}
        placeholder={texts.searchTags}
        render={renderImeSafeInput}
        right={<TextInput.Icon aria-hidden focusable={false} icon="magnify" />}
        value={search}
      />
      <View style={[statisticsStyles.line, styles.summary]}>
        <MutedText style={statisticsStyles.flex} variant="bodyMedium">
          {pending.length > 0 ? texts.selectedTags(pending.length) : texts.allTags}
        </MutedText>
        {pending.length > 0 ? (
          <AppButton compact onPress={() => setPending([])}>
            {texts.clearTags}
          </AppButton>
        ) : null}
      </View>
      {listed.length > 0 ? (
        <EditorChoiceGroup>
          {listed.map((tag) => (
            <EditorChoiceRow
              key={tag.id}
              label={tag.name}
              leading={<Dot color={tag.color} size={10} />}
              multiple
              onPress={() => toggle(tag)}
              selected={isChosen(tag)}
            />
          ))}
        </EditorChoiceGroup>
      ) : null}
      <PagesFooter pages={pages} />
      {listed.length === 0 && !pages.isLoading && !pages.hasFailed ? (
        <MutedText style={statisticsStyles.centred}>{texts.noMatchingTags}</MutedText>
      ) : null}
    </StatisticsModal>
  );
}

const styles = StyleSheet.create({
  search: { textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.row },
  summary: { minHeight: 40 },
});
