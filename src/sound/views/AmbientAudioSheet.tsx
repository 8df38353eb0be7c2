/*
 * Draws the sheet's header, its list and the playback area below it, all fed by signals of the
 * mixer and the radio. The starting view, the room for the view switch and the sound list are
 * fixed in state when the sheet mounts, while the signals go on deciding what appears within those
 * limits. The sounds view offers presets and groups; the Quran view offers stations and the sounds
 * that suit them. Both share one scroll view, whose offset is reported to the surrounding dialog.
 */
import { LinearGradient } from "expo-linear-gradient";
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { type ComposedGesture, GestureDetector } from "react-native-gesture-handler";
import { ActivityIndicator, Icon, IconButton, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { useBottomFade } from "@/core/kit/useBottomFade";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { AmbientSound } from "@/sound/library/ambientSounds";
import type { AmbientAudio } from "@/sound/mixer/ambientAudio";
import { QuranRadioSection } from "@/sound/radio/QuranRadioSection";
import { AmbientNoticeBar } from "./AmbientNoticeBar";
import { PlaybackArea } from "./PlaybackArea";
import { PresetStrip } from "./PresetStrip";
import { isRadioOffered, isRadioOn, RADIO_ICON } from "./radioInSheet";
import type { getSheetLayout } from "./sheetLayout";
import { SoundGroups } from "./SoundGroups";
import { VolumeSlider } from "./VolumeSlider";

const texts = appStrings.ambientAudio;

interface Props {
  audio: AmbientAudio;
  dismiss: () => void;
  layout: ReturnType<typeof getSheetLayout>;
  renderHelp: () => ReactNode;
  scrollGesture: ComposedGesture;
  onScroll: (offset: number) => void;
}

/** One opening of the sheet: the sounds, beside them the Quran radio, and under both what plays. */
export function AmbientAudioSheet({ audio, dismiss, layout, renderHelp, scrollGesture, onScroll }: Props) {
  const { colors } = useTheme();
  const { fontScale } = useResponsiveLayout();
  const { mixer, radio } = audio;
  const isOffered = useSignal(radio, isRadioOffered);
  // Comparing with true turns a missing radio into false, so the slot below is decided on a plain
  // boolean.
  const isLoading = useSignal(radio, (now) => now?.loading === true);
  const hasRadio = useSignal(radio, isRadioOn);
  const hasSounds = useSignal(audio.context, ({ activeCount }) => activeCount > 0);
  // Parts of the sheet come and go with them, and others move under the finger.
  const isRadioNew = useDoubleTapGuard(hasRadio);
  // Needed beside the radio's own guard: if a station starts while sounds already play, this value
  // is true before and after, and only `hasRadio` changes.
  const isPlaybackNew = useDoubleTapGuard(hasRadio || hasSounds);
  // The initial value counts at mount only. A station that starts or stops later doesn't move the
  // user to the other view.
  const [view, setView] = useState<"sounds" | "quran">(isRadioOn(radio.get()) ? "quran" : "sounds");
  // The place for the two views is kept or left out for the whole opening, so that nothing jumps.
  const [hasViewsSlot] = useState(isOffered || isLoading);
  // Both conditions matter. Without the slot, a radio offered later brings no switch during this
  // opening; with it, a radio that is no longer offered takes the switch away but leaves its room.
  const hasViews = hasViewsSlot && isOffered;
  // Derived instead of resetting `view`: if the offer goes away, the sounds are shown, and if it
  // returns, so does the user's choice.
  const isQuran = hasViews && view === "quran";

  // A sound that arrives meanwhile is listed at the next opening; one that has gone is not.
  const currentSounds = useSignal(mixer.library.state, (library) => library.sounds);
  // State without a setter keeps the first list for as long as the sheet is mounted.
  const [soundsAtOpening] = useState(currentSounds);
  // Keeps the order and the entries of the opening and drops ids that the library no longer has.
  // Opened with a and b while the library now holds b and c, the sheet lists b alone.
  const sounds = soundsAtOpening.filter(({ id }) => currentSounds.some((sound) => sound.id === id));

  // `onScroll` goes through the hook because the list takes its scroll props from
  // `fade.listProps`. The dialog's decision about drags depends on this route.
  const fade = useBottomFade(onScroll);
  // One scroll view serves both views, so its offset would survive a switch. The layout effect
  // resets it before the new view is painted.
  const list = useRef<ScrollView>(null);
  // Each view begins at its top, wherever the other one was left.
  useLayoutEffect(() => list.current?.scrollTo({ y: 0, animated: false }), [isQuran]);
  // Runs at mount and again only if the signal object itself is exchanged, not when its content
  // changes. `void` keeps the result of `refresh` from reaching React as a cleanup function.
  useEffect(() => void radio.get()?.refresh(), [radio]);

  // The slot for the switch grows with the font: 48 points high up to a scale of 2, then 58 at
  // 2.5. The fade appends two alpha digits to `colors.surface`, so that theme colour must be a
  // six-digit hex value. The notice bar follows the list and the guard comes last, because later
  // siblings are drawn over earlier ones.
  return (
    <View style={styles.fill}>
      <View style={styles.header}>
        <AppText accessibilityRole="header" variant="titleLarge" style={styles.title}>
          {hasViews ? texts.listeningTitle : texts.title}
        </AppText>
        <IconButton
          icon="close"
          size={20}
          accessibilityLabel={appStrings.common.close}
          onPress={dismiss}
          style={styles.close}
        />
      </View>
      {renderHelp()}
      {hasViewsSlot ? (
        <View style={[styles.views, { height: Math.max(40, 20 * fontScale) + 8 }]}>
          {hasViews ? (
            <SegmentedControl
              accessibilityLabel={texts.tabs.label}
              options={views}
              value={view}
              onChange={setView}
            />
          ) : isLoading ? (
            <ActivityIndicator size="small" accessibilityLabel={appStrings.mentalExercises.loading} />
          ) : null}
        </View>
      ) : null}
      <View style={styles.lists}>
        <GestureDetector gesture={scrollGesture}>
          <ScrollView
            ref={list}
            {...fade.listProps}
            nestedScrollEnabled
            scrollEventThrottle={16}
            contentContainerStyle={styles.list}
          >
            {isQuran ? (
              <QuranView audio={audio} sounds={sounds} tileWidth={layout.tileWidth} />
            ) : (
              <>
                <RecitationBanner audio={audio} />
                <SectionLabel style={styles.label}>{texts.presetsSectionTitle}</SectionLabel>
                <PresetStrip
                  mixer={mixer}
                  sounds={sounds}
                  cardWidth={layout.cardWidth}
                  width={layout.contentWidth}
                />
                <SoundGroups mixer={mixer} sounds={sounds} tileWidth={layout.tileWidth} hasLabels />
              </>
            )}
          </ScrollView>
        </GestureDetector>
        {fade.isVisible ? (
          <LinearGradient colors={[`${colors.surface}00`, `${colors.surface}B8`]} style={styles.fade} />
        ) : null}
        <AmbientNoticeBar mixer={mixer} />
      </View>
      <PlaybackArea audio={audio} mixerLimit={layout.mixerLimit} isPermanent={!isQuran} />
      {isRadioNew || isPlaybackNew ? <DoubleTapGuard /> : null}
    </View>
  );
}

/**
 * `as const` keeps the values as literals, so they match the type that `setView` accepts.
 */
const views = [
  { value: "sounds", label: texts.tabs.sounds },
  { value: "quran", label: texts.tabs.quran },
] as const;

interface QuranViewProps {
  audio: AmbientAudio;
  sounds: readonly AmbientSound[];
  tileWidth: number;
}

/** The stations, and the sounds that leave room for a recitation. */
function QuranView({ audio, sounds, tileWidth }: QuranViewProps) {
  const { colors } = useTheme();
  // Undefined while there is no radio. The filter below then matches nothing, and the divider and
  // heading are left out with the tiles.
  const compatibleIds = useSignal(audio.radio, (radio) => radio?.compatibleSoundIds);
  const compatible = sounds.filter(({ id }) => compatibleIds?.includes(id));
  return (
    <>
      <Stations audio={audio} />
      {compatible.length > 0 ? (
        <>
          <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />
          <SectionLabel style={styles.label}>{texts.recitationSoundsTitle}</SectionLabel>
          <SoundGroups mixer={audio.mixer} sounds={compatible} tileWidth={tileWidth} hasLabels={false} />
        </>
      ) : null}
    </>
  );
}

/**
 * A component of its own, because it subscribes to the whole radio value; changes such as the
 * volume then needn't render the sheet around it.
 */
function Stations({ audio }: { audio: AmbientAudio }) {
  // The hook sits inside a prop but still runs on every render, which keeps the order of hooks
  // stable.
  return (
    <QuranRadioSection
      radio={useSignal(audio.radio)}
      renderVolumeControl={(value, onChange) => (
        <VolumeSlider
          accessibilityLabel={appStrings.quranRadio.volumeLabel}
          value={value}
          onChange={onChange}
        />
      )}
    />
  );
}

/**
 * The signal is read before the early return, so the hooks run alike with and without a banner.
 * The button fetches the radio when pressed and so stops the current one, not the one from the
 * last render.
 */
function RecitationBanner({ audio: { radio } }: { audio: AmbientAudio }) {
  const { colors } = useTheme();
  if (!useSignal(radio, isRadioOn)) return null;
  return (
    <View style={[styles.banner, { backgroundColor: colors.primaryContainer }]}>
      <Icon source={RADIO_ICON} size={20} color={colors.onPrimaryContainer} />
      <AppText variant="bodyMedium" style={[styles.fill, { color: colors.onPrimaryContainer }]}>
        {texts.recitationBanner}
      </AppText>
      <AppButton
        compact
        accessibilityLabel={texts.recitationBannerStopLabel}
        onPress={() => radio.get()?.stop()}
      >
        {texts.recitationBannerStop}
      </AppButton>
    </View>
  );
}

/**
 * In a left-to-right layout, `row-reverse` puts the title at the right although it comes first in
 * the tree. The fade lets touches through, or the tiles beneath its 18 points couldn't be pressed
 * there.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    minHeight: touchTarget,
    paddingLeft: space.xs,
    paddingRight: space.lg,
  },
  title: { ...typeRoles.heading, flex: 1 },
  close: { height: touchTarget, margin: 0, width: touchTarget },
  views: { justifyContent: "center", marginBottom: space.sm, marginHorizontal: space.lg },
  // However much plays, there is room to choose.
  lists: { flex: 1, minHeight: 140 },
  list: { paddingBottom: space.lg, paddingHorizontal: space.lg },
  label: { marginBottom: space.xs, paddingHorizontal: 0 },
  divider: { height: StyleSheet.hairlineWidth, marginBottom: 12, marginTop: 16 },
  fade: { bottom: 0, height: 18, left: 6, pointerEvents: "none", position: "absolute", right: 6 },
  banner: {
    alignItems: "center",
    borderRadius: radius.control,
    flexDirection: "row-reverse",
    gap: space.xs,
    marginBottom: space.sm,
    minHeight: touchTarget,
    paddingHorizontal: space.sm,
  },
});
