/*
 * Lists the ready packs and lets the user narrow them to a section or to the exams named in the
 * page's parameters. The parameters only seed the state; from then on the page changes its own
 * choice without navigating. Each drawing derives the exams, the section and the one narrowed
 * group from that state and the catalog, so nothing derived has to be kept in step. Pressing a
 * pack is left to its row.
 */
import { useState } from "react";
import { View } from "react-native";
import { useCards } from "@/cards/CardsProvider";
import { type ExamUnit, findUnit, rankedUnitPacks } from "@/cards/packs/examUnits";
import type { PackCatalog, PackSummary } from "@/cards/packs/packCatalog";
import { usePackCatalog } from "@/cards/packs/usePackCatalog";
import { asHorizon } from "@/cards/subjects/horizonOf";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { FilterChip } from "@/core/kit/FilterChip";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import { useOpenCardsHome, useTextParams } from "@/study/kit/cardsNavigation";
import { useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageMessage, PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { StudyList } from "@/study/rows/StudyList";
import { addedPackIds, PACK_ROW_COVER, PackRow } from "./PackRow";

const texts = cardsStrings.library;
/**
 * Bounds how many exams the `units` parameter can ask for, since its text may hold any number.
 */
const MAX_UNITS = 8;
const MAX_UNIT_SEGMENTS = 3;

interface PackGroup {
  id: string;
  title: string;
  packs: readonly PackSummary[];
}

/**
 * Keeps the catalog's order of sections and leaves out the empty ones. A pack whose section is not
 * listed goes to the last group instead of vanishing: with sections A and B and packs in A and C,
 * the result is A and "other".
 */
function sectionGroups({ sections, packs }: PackCatalog): PackGroup[] {
  const others = packs.filter((pack) => !sections.some(({ id }) => id === pack.sectionId));
  return [
    ...sections.map(({ id, title }) => ({ id, title, packs: packs.filter((pack) => pack.sectionId === id) })),
    { id: "other", title: texts.otherSection, packs: others },
  ].filter((group) => group.packs.length > 0);
}

/** All ready packs, those of one section, or those of the exams that the user named. */
export function CardLibraryScreen({ horizon }: { horizon: string | null }) {
  const params = useTextParams();
  // Called for its effect alone: it starts the load of the cards, which the marks on added packs
  // depend on. The list does not wait for them.
  useCardsStatus();
  const added = addedPackIds(useCards((cards) => cards.decks));
  const { status, catalog, reason, reload } = usePackCatalog();
  // While the cards tab is hidden, this opens the setting for it instead, and the `add` parameter
  // used below is not passed on.
  const openCardsHome = useOpenCardsHome();
  // Only the parameters of the first drawing count. The button for all packs sets an empty object,
  // which drops the section and the exams together.
  const [wanted, setWanted] = useState<{ section?: string; units?: string }>(params);
  const [chosenUnit, setChosenUnit] = useState<string>();

  // "a,,b,a" becomes a and b: empty parts go first, then the list is cut, then the set removes
  // repeats. Repeats therefore still use up places in the limit.
  const unitIds = new Set((wanted.units ?? "").split(",").filter(Boolean).slice(0, MAX_UNITS));
  // Without a catalog each id gives an empty list, so there are no units until it has come. Exams
  // without packs are dropped, as choosing one would show an empty group.
  const units = [...unitIds]
    .flatMap((id) => (catalog && findUnit(catalog, id)) ?? [])
    .filter(({ packIds }) => packIds.length > 0);
  // Falls back to the first exam before any choice, and when the chosen one is no longer among the
  // units.
  const unit = units.find(({ id }) => id === chosenUnit) ?? units[0];
  const all = catalog ? sectionGroups(catalog) : [];
  // Exams win over a section when the parameters name both.
  const section = unit ? undefined : all.find(({ id }) => id === wanted.section);
  // The single group to show, or undefined for the whole library. An exam's packs come ranked,
  // with the horizon taken into account; a section keeps the catalog's order.
  const narrow =
    catalog && unit
      ? { id: unit.id, title: texts.startHere, packs: rankedUnitPacks(catalog, unit, asHorizon(horizon)) }
      : section;
  const { missingSubject } = texts;

  // The order of the checks matters: the region's refusal has to be seen before the general error,
  // which would offer a retry.
  function body() {
    if (status === "loading") return <CalmWait style={[layout.fill, layout.centred]} />;
    // Trying again would not help, and the packs of an earlier answer could not be added.
    if (reason === "region") {
      return (
        <PageMessage text={texts.notInRegion}>
          <StudyButton look="tonal" label={texts.ownCards} onPress={() => openCardsHome({ add: "1" })} />
        </PageMessage>
      );
    }
    if (status === "error") {
      return (
        <PageMessage text={texts.loadFailed}>
          <StudyButton look="tonal" label={texts.retry} onPress={() => void reload()} />
        </PageMessage>
      );
    }
    if (all.length === 0) return <PageMessage text={texts.empty} />;
    // The key changes between the narrowed and the full list, so the scroll view is built anew and
    // the full library starts at its top. Switching between exams keeps the key and the scroll
    // position.
    return (
      <PageScroll key={narrow ? "narrow" : "all"}>
        {unit ? <UnitSwitch units={units} value={unit.id} onChange={setChosenUnit} /> : null}
        {(narrow ? [narrow] : all).map((group) => (
          <StudyList
            key={group.id}
            label={section ? null : group.title}
            thumb={PACK_ROW_COVER}
            style={layout.flush}
          >
            {group.packs.map((pack) => (
              <PackRow key={pack.id} pack={pack} added={added.has(pack.id)} />
            ))}
          </StudyList>
        ))}
        {narrow ? (
          <>
            <RowsGroup flush>
              <SettingsRow
                icon="file-document-edit-outline"
                title={missingSubject.title}
                description={
                  isCompanionAvailable() ? missingSubject.body : cardsStrings.withoutWyla.missingSubject
                }
                accessibilityLabel={`${missingSubject.title} ${missingSubject.action}`}
                onPress={withTick(() => openCardsHome({ add: "1" }))}
              />
            </RowsGroup>
            <StudyButton look="text" icon="bookshelf" label={texts.allPacks} onPress={() => setWanted({})} />
          </>
        ) : null}
      </PageScroll>
    );
  }

  // Several exams share one general title, because the switch below already names them. A single
  // exam or a section gives its own title, and that is why a section's list goes without a label.
  return (
    <StudyPage
      longTitle
      title={units.length > 1 ? texts.yourExams : ((unit ?? section)?.title ?? texts.title)}
    >
      {body()}
    </StudyPage>
  );
}

/**
 * Draws nothing for a single exam, segments for two or three, and chips that wrap onto further
 * lines for four to eight.
 */
function UnitSwitch({
  units,
  value,
  onChange,
}: {
  units: readonly ExamUnit[];
  value: string;
  onChange: (id: string) => void;
}) {
  if (units.length < 2) return null;
  if (units.length <= MAX_UNIT_SEGMENTS) {
    return (
      <SegmentedControl
        accessibilityLabel={texts.examsTabs}
        options={units.map(({ id, title }) => ({ value: id, label: title }))}
        value={value}
        onChange={onChange}
      />
    );
  }
  return (
    <View aria-label={texts.examsTabs} style={layout.wrap}>
      {units.map(({ id, title }) => (
        <FilterChip key={id} label={title} selected={id === value} onPress={withTick(() => onChange(id))} />
      ))}
    </View>
  );
}
