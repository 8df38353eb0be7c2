/*
 * Shows a sideways shelf of cover tiles on the home page, leading into the library. Given exams,
 * it builds a tile for each of them from the catalog; otherwise it shows the packs it was handed.
 * Until the catalog arrives, blank covers hold the place, and once it is there a last tile opens
 * the whole library. The tiles share one width and one cover size, and the shelf's minimum height
 * is worked out from these and the font scale.
 */
import { type ReactNode, useRef } from "react";
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { examTotals, sectionLeadPack } from "@/cards/packs/examSections";
import type { PackCatalog, PackSection, PackSummary } from "@/cards/packs/packCatalog";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { layout } from "@/study/kit/layout";
import { Panel } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { openPack } from "@/study/library/PackRow";
import { PackCover } from "@/study/packs/PackCover";
import { packCoverHeight } from "@/study/packs/packCoverLook";
import { openLibrary } from "./homeDialog";

const texts = cardsStrings.library;
const TILE_WIDTH = 96;
/**
 * The height comes from the tile width, so placeholders and the dashed library tile match the size
 * reserved for covers.
 */
const COVER = { width: TILE_WIDTH, height: packCoverHeight(TILE_WIDTH) };
/**
 * The numbers serve as keys; their count is how many blank covers stand in while the catalog
 * loads.
 */
const PLACEHOLDERS = [0, 1, 2];

interface Props {
  /** None while it loads. */
  catalog: PackCatalog | null;
  /** With any, the shelf shows them in the place of the packs. */
  exams: readonly PackSection[];
  /**
   * Ignored when there are exams, and not shown before the catalog has loaded.
   */
  packs: readonly PackSummary[];
}

export function PackShowcase({ catalog, exams, packs }: Props) {
  const { colors } = useTheme();
  const { fontScale } = useResponsiveLayout();
  // The tiles are laid out in reverse, so the first one sits at the right end. The ref lets the
  // shelf jump there whenever its content changes size, as when tiles replace the placeholders;
  // without the jump it would rest on the last tiles.
  const shelf = useRef<ScrollView>(null);
  const showsExams = exams.length > 0;
  // Room for the words under a cover: a title of two 20-point lines plus one 18-point line makes
  // 58. An exam tile needs 20 + 18 + 18 = 56, so it fits too. At a font scale of 1.5 this gives
  // 87. Reserving it from the start keeps the shelf from growing when the words replace the
  // placeholders.
  const wordsHeight = Math.ceil(58 * fontScale);

  // Takes the catalog as a parameter because the prop may still be null; the shelf calls this once
  // it is loaded.
  function examTile(known: PackCatalog, { id, title }: PackSection) {
    // The lead pack lends the exam its cover. Its title goes on the cover only if it has one;
    // otherwise the exam's own title is used, and without a lead pack the exam's id stands in for
    // the pack id.
    const lead = sectionLeadPack(known, id);
    const totals = examTotals(known, [id]);
    return (
      <Tile
        key={id}
        fitted
        title={title}
        lines={[texts.packTotal(totals.packs), cardsStrings.counts.cards(totals.cards)]}
        label={texts.examLabel(title, totals.packs)}
        onPress={() => openLibrary(id)}
      >
        <PackCover
          packId={lead?.id ?? id}
          title={lead?.cover ? lead.title : title}
          cover={lead?.cover}
          width={TILE_WIDTH}
        />
      </Tile>
    );
  }

  // One line under the title is enough here, since the title itself may take two.
  const packTile = (pack: PackSummary) => (
    <Tile
      key={pack.id}
      title={pack.title}
      lines={[cardsStrings.counts.cards(pack.cardCount)]}
      label={texts.packLabel(pack.title, pack.cardCount, pack.chapters.length, false)}
      onPress={() => openPack(pack)}
    >
      <PackCover packId={pack.id} title={pack.title} cover={pack.cover} width={TILE_WIDTH} />
    </Tile>
  );

  return (
    <Panel flush style={styles.showcase}>
      <View style={[layout.row, styles.head]}>
        <View style={layout.fill}>
          <StudyText role="heading" variant="titleMedium">
            {showsExams ? texts.examsTitle : texts.entryTitle}
          </StudyText>
          <StudyText tone="muted" style={typeRoles.secondary}>
            {showsExams ? texts.examsCaption : texts.entryCaption}
          </StudyText>
        </View>
        <StudyButton compact look="text" label={texts.showAll} onPress={() => openLibrary()} />
      </View>
      {/* The strip runs from the left, and the reading begins at its right end. */}
      <ScrollView
        horizontal
        ref={shelf}
        showsHorizontalScrollIndicator={false}
        onContentSizeChange={() => shelf.current?.scrollToEnd({ animated: false })}
        contentContainerStyle={[
          styles.shelf,
          { minHeight: COVER.height + wordsHeight + space.xs + 2 * space.sm },
        ]}
        testID="pack-shelf"
      >
        {catalog ? (
          <>
            {showsExams ? exams.map((exam) => examTile(catalog, exam)) : packs.map(packTile)}
            <Tile
              title={texts.allPacks}
              lines={[texts.packTotal(catalog.packs.length)]}
              label={texts.allPacks}
              onPress={() => openLibrary()}
            >
              <View style={[layout.centred, styles.cover, styles.all, { borderColor: colors.outline }]}>
                <Icon source="bookshelf" size={28} color={colors.primary} />
              </View>
            </Tile>
          </>
        ) : (
          PLACEHOLDERS.map((place) => (
            <View
              key={place}
              aria-hidden
              style={[styles.cover, { backgroundColor: colors.surfaceVariant }]}
            />
          ))
        )}
      </ScrollView>
    </Panel>
  );
}

interface TileProps {
  title: string;
  /** The title shrinks to one line. */
  fitted?: boolean;
  /**
   * Each text is also its row's key, so the lines within one tile must differ.
   */
  lines: readonly string[];
  /**
   * Replaces the visible words for a screen reader, so it has to carry the title and counts by
   * itself.
   */
  label: string;
  onPress: () => void;
  children: ReactNode;
}

function Tile({ title, fitted = false, lines, label, onPress, children }: TileProps) {
  // An unfitted title gets a fixed height of two lines, 40 points at scale 1 and 60 at 1.5. A
  // short title therefore takes as much room as a long one, and the lines below stay level across
  // tiles.
  const { fontScale } = useResponsiveLayout();
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={withTick(onPress)}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      {children}
      {fitted ? (
        <FittedText minimumFontScale={0.8} style={styles.title}>
          {title}
        </FittedText>
      ) : (
        <AppText numberOfLines={2} style={[styles.title, { height: Math.ceil(40 * fontScale) }]}>
          {mixedTitle(title)}
        </AppText>
      )}
      {lines.map((line) => (
        <StudyText key={line} tone="muted" numberOfLines={1} style={styles.line}>
          {line}
        </StudyText>
      ))}
    </Pressable>
  );
}

/**
 * The shelf's flexGrow lets a few tiles fill the strip's full width, so that in reversed order
 * they still start at the right edge.
 */
const styles = StyleSheet.create({
  showcase: { marginTop: space.section },
  head: { paddingLeft: space.xxs, paddingRight: space.md, paddingTop: space.md },
  shelf: {
    flexDirection: "row-reverse",
    flexGrow: 1,
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  tile: { width: TILE_WIDTH },
  pressed: { opacity: 0.7 },
  cover: { ...COVER, borderRadius: radius.control },
  all: { borderStyle: "dashed", borderWidth: 1 },
  title: { ...typeRoles.heading, fontSize: 13, lineHeight: 20, marginTop: space.xs },
  line: { fontSize: 12, lineHeight: 18 },
});
