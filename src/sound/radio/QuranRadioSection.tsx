/*
 * Draws the radio's stations as rows that start, stop or resume them, with messages for loading,
 * an empty list and failures. Everything shown comes from the radio context passed in; the section
 * keeps no state of its own. A press calls the context's functions, and the result comes back as a
 * new context value. The volume control is supplied by the caller and gets the current value and
 * the setter.
 */
import { type ReactNode, useEffect } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { isRadioActive, type QuranRadioContext } from "./quranRadio";
import type { QuranRadioStation } from "./radioCatalog";

const texts = appStrings.quranRadio;

interface Props {
  radio: QuranRadioContext | null;
  renderVolumeControl: (value: number, onChange: (value: number) => void) => ReactNode;
}

/** The stations to choose from, and how loud they are. */
export function QuranRadioSection({ radio, renderVolumeControl }: Props) {
  const { colors } = useTheme();
  // The radio keeps the same `refresh` function for its whole life. Depending on it alone, the
  // effect asks for the list once per mount and radio, not at each change of volume or phase.
  const refresh = radio?.refresh;
  useEffect(() => void refresh?.(), [refresh]);
  // A list that is switched off hides the section, unless fetching failed: then the message and
  // the refresh button still appear, without stations or volume.
  if (!radio || (!radio.enabled && !radio.catalogError)) return null;

  const { enabled, loading, stations, snapshot } = radio;
  const { station } = snapshot;
  // A newer list may lack the station in the snapshot. It then has no row to press, so a separate
  // stop button is drawn while the radio is active.
  const isGone = station !== null && !stations.some(({ id }) => id === station.id);
  return (
    <View style={styles.section}>
      <AppText variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {texts.description}
      </AppText>
      {radio.catalogError ? (
        <View style={styles.error}>
          <AppText variant="bodyMedium" style={[styles.message, { color: colors.error }]}>
            {texts.catalogError}
          </AppText>
          <AppButton compact disabled={loading} onPress={() => void radio.refresh()}>
            {texts.refresh}
          </AppButton>
        </View>
      ) : null}
      {loading && stations.length === 0 ? <ActivityIndicator accessibilityLabel={texts.loading} /> : null}
      {enabled && !loading && stations.length === 0 ? (
        <AppText variant="bodyMedium">{texts.empty}</AppText>
      ) : null}
      {enabled && stations.length > 0 ? (
        <View style={[styles.group, { borderColor: colors.outlineVariant }]}>
          {stations.map((listed, index) => (
            <View key={listed.id}>
              {index > 0 ? (
                <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />
              ) : null}
              <StationRow radio={radio} station={listed} />
            </View>
          ))}
        </View>
      ) : null}
      {isGone && isRadioActive(snapshot) ? (
        <AppButton icon="stop" mode="contained-tonal" onPress={radio.stop}>
          {texts.stopStation(station.title)}
        </AppButton>
      ) : null}
      {enabled ? (
        <View>
          <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
            {texts.volumeLabel}
          </AppText>
          {renderVolumeControl(radio.volume, radio.setVolume)}
        </View>
      ) : null}
      {radio.saveError ? (
        <AppText variant="bodySmall" style={{ color: colors.error }}>
          {texts.saveError}
        </AppText>
      ) : null}
    </View>
  );
}

function StationRow({ radio, station }: { radio: QuranRadioContext; station: QuranRadioStation }) {
  const { colors } = useTheme();
  const { phase } = radio.snapshot;
  // The snapshot's station, which can differ from the pending one: while one station plays,
  // another may wait for the list.
  const isCurrent = radio.snapshot.station?.id === station.id;
  const isPending = radio.pendingId === station.id;
  // "Paused" is left out because a press then resumes. The other active phases, such as
  // "interrupted", offer stop, and so does a pending start, which `stop` cancels.
  const canStop = isPending || (isCurrent && isRadioActive(radio.snapshot) && phase !== "paused");
  const status = getStatus();

  function getStatus(): string | null {
    // Pending comes first, since the snapshot knows nothing yet of a start that is being prepared.
    if (isPending) return texts.phases.connecting;
    if (isCurrent && phase !== "idle") return texts.phases[phase];
    // Null leaves the row without a status. The text is then drawn fully transparent and hidden
    // from screen readers, so the row keeps its height when a status appears.
    return radio.selectedId === station.id ? texts.lastStation : null;
  }
  function handlePress() {
    // The order matters: a station in the "error" or "idle" phase falls through to `play` and
    // starts anew, as does a row that is not current.
    if (canStop) radio.stop();
    else if (isCurrent && phase === "paused") radio.resume();
    else radio.play(station.id);
  }
  // Follows the row's background, which changes together with `canStop`.
  const ink = canStop ? colors.onPrimaryContainer : colors.onSurface;
  return (
    <Pressable
      role="button"
      aria-label={canStop ? texts.stopStation(station.title) : texts.playStation(station.title)}
      aria-valuetext={status ?? undefined}
      onPress={handlePress}
      style={({ pressed }) => [
        styles.row,
        canStop && { backgroundColor: colors.primaryContainer },
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.message}>
        <AppText variant="bodyLarge" style={[typeRoles.label, { color: ink }]}>
          {station.title}
        </AppText>
        <AppText
          aria-hidden={status === null}
          aria-live={isCurrent ? "polite" : "off"}
          variant="bodySmall"
          style={[{ color: canStop ? ink : colors.onSurfaceVariant }, status === null && styles.placeholder]}
        >
          {status ?? texts.live}
        </AppText>
      </View>
      <Icon source={canStop ? "stop" : "play"} size={24} color={canStop ? ink : colors.primary} />
    </Pressable>
  );
}

/**
 * Rows run in reverse, so the title, first in the markup, stands on the right and the icon on the
 * left, unless the layout direction itself is flipped.
 */
const styles = StyleSheet.create({
  section: { gap: space.md },
  error: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  message: { flex: 1 },
  group: { borderRadius: radius.row, borderWidth: 1, overflow: "hidden" },
  divider: { height: StyleSheet.hairlineWidth },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 64,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  pressed: { opacity: 0.7 },
  placeholder: { opacity: 0 },
});
