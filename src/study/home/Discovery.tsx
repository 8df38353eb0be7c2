/*
 * Offers what the library still holds for this user. Without a catalog it shows a loading showcase
 * or the plain library row and goes no further. With one, it works out exam sections and packs,
 * leaves out the packs already held, and hands both to PackShowcase, while the row of other exams
 * is used when there are no exam sections to show. Taps leave through openLibrary, openOtherExam
 * or home.open, so no state of its own is needed.
 */
import { StyleSheet, View } from "react-native";
import { chosenExamsFirst, localExamSections } from "@/cards/packs/examSections";
import { usePackExperiments } from "@/cards/packs/usePackCatalog";
import { type OtherExam, otherExams } from "@/cards/subjects/examTracks";
import { followedSubjectIds } from "@/cards/subjects/subjects";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { ArrivalFade } from "@/study/kit/ArrivalFade";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { addedPackIds } from "@/study/library/PackRow";
import { useRowColors } from "@/study/rows/useRowColors";
import { UtilityRow } from "@/study/rows/UtilityRow";
import { type Home, openLibrary, openOtherExam, otherExamName } from "./homeDialog";
import { PackShowcase } from "./PackShowcase";
import { showcasePacks } from "./subjectPacks";

interface Props {
  home: Home;
  /** The exams that the user named at the start come first. */
  chosenExams: readonly string[];
  /**
   * Matters while the catalog is missing; once there is one, it is shown whatever this says.
   */
  isLoading: boolean;
}

/** What the library has besides: exams for someone who follows none yet, else further exams and packs. */
export function Discovery({ home, chosenExams, isLoading }: Props) {
  const { day, subjects, catalog } = home;
  // Read before the early return, as hooks must run in the same order on each render. It stands in
  // when the catalog brings no experiments.
  const remembered = usePackExperiments().experiments;
  const library = home.hasLibrary ? (
    <UtilityRow icon="bookshelf" title={cardsStrings.library.allPacks} onPress={() => openLibrary()} />
  ) : null;
  if (!catalog) return isLoading ? <PackShowcase catalog={null} exams={[]} packs={[]} /> : library;
  const followed = followedSubjectIds(subjects.view);
  // The fallback takes the whole experiments object, not single keys: a catalog whose experiments
  // lack examPacks counts as off, even if the remembered ones say "on".
  const showsExams = followed.length === 0 && (catalog.experiments ?? remembered).examPacks === "on";
  const exams = showsExams ? chosenExamsFirst(localExamSections(catalog), chosenExams) : [];
  const archivedPacks = subjects.view.archived.flatMap(({ packIds }) => packIds);
  // Packs of archived subjects are left out beside the added ones, so that an exam put away is not
  // offered again as something new.
  const packs = showcasePacks(catalog, new Set([...addedPackIds(day.snapshot.decks), ...archivedPacks]));
  return (
    <ArrivalFade>
      {exams.length > 0 ? null : (
        <OtherExamsRow
          exams={otherExams(catalog, followed)}
          onAddOther={() => home.open({ kind: "name", subject: null })}
        />
      )}
      {exams.length + packs.length > 0 ? (
        <PackShowcase catalog={catalog} exams={exams} packs={packs} />
      ) : (
        library
      )}
    </ArrivalFade>
  );
}

function OtherExamsRow({
  exams,
  onAddOther,
}: {
  exams: readonly OtherExam[];
  /** For an exam that the library does not have. */
  onAddOther: () => void;
}) {
  const { colors, tier } = useRowColors();
  // With no exam to list, the heading and the button for an unlisted exam go as well.
  if (exams.length === 0) return null;
  return (
    <View style={styles.exams}>
      <SectionLabel tone="strong">{cardsStrings.scopes.othersTitle}</SectionLabel>
      <View style={layout.wrap}>
        {exams.map((exam) => (
          <StudyButton
            key={exam.sectionId}
            compact
            look="tonal"
            icon="plus"
            label={otherExamName(exam)}
            colors={{ surface: tier.outlineChip, ink: tier.outlineChipInk }}
            style={{ borderColor: tier.outlineChipBorder, borderWidth: 1 }}
            onPress={() => openOtherExam(exam)}
          />
        ))}
        <StudyButton
          compact
          look="text"
          icon="plus"
          label={cardsStrings.scopes.addOtherExam}
          style={{ borderColor: colors.outline, borderWidth: 1 }}
          onPress={onAddOther}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ exams: { gap: space.xs, marginTop: space.section } });
