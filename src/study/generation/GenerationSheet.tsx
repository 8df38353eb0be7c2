import { Image } from "expo-image";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { parseYouTubeId } from "@/cards/content/cardSource";
import { hasTimestamps, parseTranscript } from "@/cards/content/transcript";
import { GENERATION_NOTE_LIMIT, SOURCE_TEXT_LIMIT } from "@/companion/cards/cardRequests";
import { usePricedLabel } from "@/companion/usage/usePricedLabel";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { FilterChip } from "@/core/kit/FilterChip";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { radius } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { westernDigits } from "@/core/texts/westernDigits";
import { layout } from "@/study/kit/layout";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { CardText } from "@/study/text/CardText";
import { CardTextField } from "@/study/text/CardTextField";
import type { CardsGeneration } from "./cardsGeneration";
import { type GenerationWay, isComplete, materialCost } from "./material";

const texts = cardsStrings.generate.sheet;
const COUNTS = [null, 5, 10, 20, 30] as const;

interface Props {
  generation: CardsGeneration;
}

interface SheetProps extends Props {
  visible: boolean;
  /** The wallet is being read for the request. */
  isChecking: boolean;
}

function Sheet({ visible, generation, isChecking }: SheetProps) {
  const state = useSignal(generation.state);
  // It keeps its way while it fades.
  const [way] = useState(state.way ?? "text");
  const { target, pending, notice } = state;
  const busy = state.busy || isChecking;
  const sendLabel = usePricedLabel(target.mistake ? texts.sendMistake : texts.send, (terms) =>
    materialCost(way, state, terms),
  );
  const label = busy ? texts.working : pending ? texts.collect : sendLabel;
  return (
    <GlassDialog
      closable
      stickyActions
      visible={visible}
      title={cardSubjectsStrings.ways[target.mistake ? "mistake" : way].title}
      description={target.mistake ? texts.mistakeHelp : undefined}
      stickyFooter={
        notice && (
          <StudyText live tone={notice.tone === "error" ? "error" : "muted"}>
            {notice.text}
          </StudyText>
        )
      }
      onDismiss={() => generation.change({ way: null })}
      actions={[
        {
          label,
          tone: "primary",
          loading: busy,
          disabled: busy || (!pending && !isComplete(way, state)),
          onPress: withTick(generation.submit),
        },
      ]}
    >
      <View style={layout.stack}>
        {way === "photo" ? (
          <Photos generation={generation} />
        ) : (
          <TypedMaterial generation={generation} way={way} />
        )}
        {target.mistake ? null : <Options generation={generation} />}
      </View>
    </GlassDialog>
  );
}

function Photos({ generation }: Props) {
  const { colors } = useTheme();
  const { photos, photoLimit, picking, busy } = useSignal(generation.state);
  const source = {
    compact: true,
    look: "tonal",
    disabled: picking || busy || (photoLimit > 1 && photos.length >= photoLimit),
  } as const;
  return (
    <>
      {photos.length > 0 ? (
        <View style={layout.wrap}>
          {photos.map((uri, place) => (
            <View key={place}>
              <Image source={{ uri }} accessibilityLabel={texts.photo(place + 1)} style={styles.photo} />
              <IconButton
                icon="close"
                size={16}
                containerColor={colors.surface}
                accessibilityLabel={texts.removePhoto(place + 1)}
                disabled={busy}
                onPress={() => generation.change({ photos: photos.toSpliced(place, 1) })}
                style={styles.remove}
              />
            </View>
          ))}
        </View>
      ) : null}
      <StudyButton
        {...source}
        icon="camera-outline"
        label={texts.camera}
        onPress={() => void generation.choosePhoto("camera")}
      />
      <StudyButton
        {...source}
        icon="image-outline"
        label={texts.gallery}
        onPress={() => void generation.choosePhoto("gallery")}
      />
    </>
  );
}

function TypedMaterial({ generation, way }: Props & { way: GenerationWay }) {
  const state = useSignal(generation.state);
  const field = (name: "link" | "transcript" | "text") => ({
    label: texts[name],
    value: state[name],
    onChangeText: (text: string) => generation.change({ [name]: text }),
  });
  if (way === "text")
    return <CardTextField {...field("text")} multiline tall maxLength={SOURCE_TEXT_LIMIT} />;
  if (way === "youtube") {
    const isTimeless = state.transcript.trim() !== "" && !hasTimestamps(parseTranscript(state.transcript));
    const isWrong = state.link.trim() !== "" && !parseYouTubeId(state.link);
    return (
      <>
        <CardTextField {...field("link")} direction="ltr" keyboardType="url" error={isWrong} />
        <StudyText tone="error">{isWrong && texts.linkInvalid}</StudyText>
        {state.takesLinks === false || state.transcript ? (
          <>
            <CardTextField {...field("transcript")} multiline tall placeholder={texts.transcriptHelp} />
            <StudyText live tone="muted" variant="bodySmall">
              {isTimeless && texts.transcriptTimeless}
            </StudyText>
          </>
        ) : null}
      </>
    );
  }
  const page = (name: "firstPage" | "lastPage") => (
    <View style={layout.fill}>
      <CardTextField
        figure
        selectTextOnFocus
        label={texts[name]}
        keyboardType="number-pad"
        maxLength={5}
        error={!isComplete("pdf", state)}
        value={state[name]}
        onChangeText={(text) => generation.change({ [name]: westernDigits(text) })}
      />
    </View>
  );
  return (
    <>
      <CardText variant="titleMedium" numberOfLines={2} text={state.pdf?.name ?? ""} />
      <StudyText tone="muted">{state.pdf && texts.pdfPages(state.pdf.pageCount)}</StudyText>
      <View style={layout.row}>
        {page("firstPage")}
        {page("lastPage")}
      </View>
      <StudyText tone="muted" variant="bodySmall">
        {texts.pageLimit(state.pageLimit)}
      </StudyText>
      <StudyText tone="muted" variant="bodySmall">
        {state.textOnly && cardsStrings.generate.pdfTrialHint}
      </StudyText>
    </>
  );
}

function Options({ generation }: Props) {
  const { count, keepWording, note } = useSignal(generation.state);
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <RowsGroup flush>
        <SettingsRow title={texts.options} expanded={isOpen} onPress={withTick(() => setOpen(!isOpen))} />
      </RowsGroup>
      {isOpen ? (
        <>
          <StudyText tone="muted" variant="labelLarge">
            {texts.count}
          </StudyText>
          <View style={layout.wrap}>
            {COUNTS.map((choice) => (
              <FilterChip
                key={choice}
                label={choice ? String(choice) : texts.countAuto}
                selected={choice === count}
                onPress={withTick(() => generation.change({ count: choice }))}
              />
            ))}
          </View>
          <RowsGroup flush>
            <SettingsRow
              title={texts.keepWording}
              accessory="switch"
              checked={keepWording}
              onPress={() => generation.change({ keepWording: !keepWording })}
            />
          </RowsGroup>
          <CardTextField
            multiline
            label={texts.note}
            maxLength={GENERATION_NOTE_LIMIT}
            value={note}
            onChangeText={(text) => generation.change({ note: text })}
          />
        </>
      ) : null}
    </>
  );
}

export const GenerationSheet = freshDialog(Sheet);

const styles = StyleSheet.create({
  photo: { borderRadius: radius.control, height: 96, width: 74 },
  remove: { left: 2, margin: 0, position: "absolute", top: 2 },
});
