/*
 * Shows a sheet in which the user asks for the device's position or searches for a city. The outer
 * component sets up the sheet and its scroll tracking; the inner one holds the search and the
 * list. Cities appear once their list has been loaded, and until then an offer to download it may
 * stand in the header. Choices, retries and closing go out through callbacks, while the waiting
 * and error states come back in as props.
 */
import { useEffect, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { SearchField } from "@/core/keyboard/SearchField";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { InlineSaveStatus } from "@/core/kit/InlineSaveStatus";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { SettingsFootnote, SettingsRow } from "@/core/kit/SettingsRow";
import { useScrollTop } from "@/core/kit/useScrollTop";
import { withTick } from "@/core/kit/withTick";
import { radius, space } from "@/core/look/theme";
import { useRemoteMedia } from "@/core/media/useRemoteMedia";
import { appStrings } from "@/core/texts/appStrings";
import { loadPrayerCities, prayerCitiesLoaded, searchPrayerCities } from "@/prayer/cities/prayerCities";
import type { PrayerLocation } from "@/prayer/times/prayerLocation";
import { CityListOffer } from "./CityListOffer";
import { usePrayerSheetStyle } from "./usePrayerSheetStyle";

const texts = appStrings.prayerReminders;
/**
 * Holds the three texts the status line below can take. A further message belongs here too.
 */
const messages = [texts.saveError, texts.locationError, texts.currentLocationNote];

/**
 * The owner keeps the state of locating and saving; the picker adds to it only the query and
 * whether the cities are loaded.
 */
interface Props {
  disabled: boolean;
  locating: boolean;
  /** The last request for the position failed. */
  error: boolean;
  saveFailed: boolean;
  selectedId?: string;
  onLocate: () => void;
  onSelect: (location: PrayerLocation) => void;
  onRetry: () => void;
  onDismiss: () => void;
}

/** The device's position or a city. It only tells what was chosen; its owner saves and closes. */
export function PrayerLocationPicker(props: Props) {
  // One hook serves both ends: the list reports its scrolling through scrollProps, and the sheet
  // asks isAtTop before a drag on the content may start to close it. If the list lost these props,
  // the sheet would no longer know where it stands.
  const { isAtTop, scrollProps } = useScrollTop();
  return (
    <SwipeDismissableDialog
      canStartContentDrag={isAtTop}
      maintainHeight
      onDismiss={props.onDismiss}
      opaque
      style={usePrayerSheetStyle()}
      visible
    >
      {({ androidScrollGesture }) => (
        <>
          <ScreenHeader
            closeLabel={texts.close}
            onClose={props.onDismiss}
            size="inline"
            style={styles.header}
            title={texts.manualTitle}
          />
          <Places {...props} gesture={androidScrollGesture} scrollProps={scrollProps} />
        </>
      )}
    </SwipeDismissableDialog>
  );
}

interface PlacesProps extends Props {
  /**
   * Derived from the detector's own prop, so the type follows the gesture library.
   */
  gesture: Parameters<typeof GestureDetector>[0]["gesture"];
  scrollProps: ReturnType<typeof useScrollTop>["scrollProps"];
}

function Places({ gesture, scrollProps, ...props }: PlacesProps) {
  const { disabled, locating, error, saveFailed, selectedId, onLocate, onSelect, onRetry } = props;
  const media = useRemoteMedia("prayerCities");
  const [isLoaded, setLoaded] = useState(prayerCitiesLoaded);
  const [query, setQuery] = useState("");
  // Empty until the list is loaded. The text for no matches is held back as well, so a list that
  // is still missing is not taken for a search without results.
  const cities = isLoaded ? searchPrayerCities(query) : [];

  // Tries to load the cities on opening and again when media.uri changes, as it does once a
  // download has delivered the file. An unsuccessful try stores false, which changes nothing and
  // so starts no loop. The flag drops an answer that comes after the sheet has closed or a newer
  // try has begun.
  useEffect(() => {
    if (isLoaded) return;
    let isAwaited = true;
    void loadPrayerCities().then((hasLoaded) => isAwaited && setLoaded(hasLoaded));
    return () => void (isAwaited = false);
  }, [isLoaded, media.uri]);

  // A failed save outranks a failed request for the position: if both are set, the save error is
  // shown.
  const locationNote = error ? texts.locationError : texts.currentLocationNote;
  // An element, not a component defined here. A function made anew on each render would be a new
  // component type to React, and the search field would be mounted again and lose its focus at
  // each key.
  const header = (
    <View style={styles.above}>
      <EditorChoiceGroup>
        <SettingsRow
          disabled={disabled}
          icon="crosshairs-gps"
          loading={locating}
          onPress={onLocate}
          title={locating ? texts.locating : texts.locate}
        />
      </EditorChoiceGroup>
      <View style={styles.status}>
        <InlineSaveStatus
          busy={disabled || locating}
          hasError={error || saveFailed}
          message={saveFailed ? texts.saveError : locationNote}
          messages={messages}
          onRetry={onRetry}
          retryLabel={texts.retry}
        />
      </View>
      {isLoaded ? (
        <>
          <SearchField
            clearLabel={texts.clearSearch}
            label={texts.citySearch}
            onChange={setQuery}
            query={query}
          />
          <SettingsFootnote>{texts.cityNote}</SettingsFootnote>
        </>
      ) : null}
      {!isLoaded && media.checked && !media.uri ? <CityListOffer media={media} /> : null}
    </View>
  );
  // The detector ties the sheet's gesture to the list, so that dragging the sheet and scrolling
  // can work together.
  return (
    <GestureDetector gesture={gesture}>
      <FlatList
        {...scrollProps}
        contentContainerStyle={styles.list}
        data={cities}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
        keyExtractor={({ id }) => id}
        ListEmptyComponent={isLoaded ? <SettingsFootnote>{texts.cityEmpty}</SettingsFootnote> : null}
        ListFooterComponent={<SettingsFootnote>{texts.cityAttribution}</SettingsFootnote>}
        ListHeaderComponent={header}
        renderItem={({ item: city }) => (
          <View style={styles.city}>
            <EditorChoiceRow
              disabled={disabled || locating}
              label={city.label}
              onPress={withTick(() => onSelect(city))}
              selected={city.id === selectedId}
            />
          </View>
        )}
        style={styles.fill}
        // Each key draws the rows anew, so only those near the window are drawn.
        windowSize={2}
      />
    </GestureDetector>
  );
}

/**
 * The negative top margin draws the header up into the sheet's own spacing.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { marginTop: -space.md, paddingHorizontal: space.sm },
  list: { paddingBottom: space.md, paddingHorizontal: space.md },
  above: { marginBottom: space.xs },
  status: { paddingRight: space.md },
  city: { borderRadius: radius.row, overflow: "hidden" },
});
