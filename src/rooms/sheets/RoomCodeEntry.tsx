/*
 * Lets the user type a code and enter with it. The logic lives in an entry object made once per
 * mount, which is given the storage, the lookup and the service calls it needs; the component
 * renders its state and forwards typing and submitting to it. An effect starts the entry and
 * cancels it when the sheet is leaving or the component unmounts.
 */
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { useWindowSize } from "@/platform/view/window";
import { RoomApiError } from "@/rooms/client/RoomApiError";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { ROOM_ENTRY_DRAFT_LIMIT } from "@/rooms/service/entryDraft";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { roomStorage } from "@/rooms/service/roomStorage";
import { AppealOffer } from "@/rooms/share/AppealOffer";
import { type CodeEntryParts, createCodeEntry } from "./createCodeEntry";
import { resolveRoomEntry } from "./resolveRoomEntry";
import { sheetStyles } from "./sheetStyles";

/**
 * Three such lines are reserved, scaled with the user's font size: 66 at a scale of 1, 99 at 1.5.
 */
const STATUS_LINE_HEIGHT = 22;

interface Props extends Pick<CodeEntryParts, "onEnter" | "onPreview"> {
  /** Shown and looked up at once. */
  initialCode: string | null;
  /** The sheet is on its way out. */
  isCancelled: boolean;
}

export function RoomCodeEntry({ initialCode, isCancelled, onEnter, onPreview }: Props) {
  const { colors } = useTheme();
  const { fontScale } = useWindowSize();
  const { available, refreshConfig, discardInviteLanding } = useFocusRooms();
  // The initializer runs once, so typing and rerendering keep the same entry. It also means that
  // the entry holds the callbacks, `available` and `initialCode` of the first render.
  const [entry] = useState(() =>
    createCodeEntry(
      {
        draft: roomStorage.draft,
        resolveRoom: resolveRoomEntry,
        // The grant comes first, since its end is what gets stored. A failed write is swallowed:
        // the preview has been granted by then, and the entry still receives the grant.
        async activatePreview(key) {
          const grant = await focusRoomsApi.activatePreview(key);
          await roomStorage.previewUntil.write(grant.until).catch(() => undefined);
          return grant;
        },
        discardInviteLanding,
        // When rooms are available this passes without a request. Otherwise the configuration is
        // fetched again, and entering goes on if it now says enabled; a missing configuration
        // counts as not enabled.
        async beforeEnter() {
          if (!available && !(await refreshConfig())?.enabled) throw new RoomApiError("unavailable", 503);
        },
        onEnter,
        onPreview,
      },
      initialCode,
    ),
  );
  // Turning `isCancelled` on runs the cleanup and starts nothing new; turning it off again would
  // start the same entry once more.
  useEffect(() => {
    if (isCancelled) return;
    entry.start();
    // Handed over uncalled, as `type` is below, so these functions must work without a receiver.
    return entry.cancel;
  }, [entry, isCancelled]);
  const { text, isReady, isEntering, message } = useSignal(entry.state);
  // Guards field and button alike: no typing or pressing before the entry is ready, nor while it
  // is entering.
  const disabled = !isReady || isEntering;

  return (
    <KeyboardRevealGroup style={sheetStyles.form}>
      <TextInput
        accessibilityHint={texts.codeHint}
        aria-label={texts.codeLabel}
        autoCapitalize="characters"
        autoCorrect={false}
        autoFocus={isReady && !initialCode}
        contentStyle={styles.code}
        editable={!disabled}
        error={message !== null}
        // A field that cannot be written in yet takes no focus.
        key={String(isReady)}
        maxLength={ROOM_ENTRY_DRAFT_LIMIT}
        mode="outlined"
        onChangeText={entry.type}
        onSubmitEditing={() => void entry.enter()}
        outlineStyle={sheetStyles.outline}
        placeholder={texts.codeExample}
        render={renderImeSafeInput}
        returnKeyType="go"
        style={[sheetStyles.field, styles.code]}
        value={text}
      />
      <SheetNote>{texts.codeHint}</SheetNote>
      {/* Of a fixed height, so that a message moves nothing. */}
      <AppText
        aria-live="polite"
        numberOfLines={3}
        role={message ? "alert" : undefined}
        style={{
          color: message ? colors.error : colors.onSurfaceVariant,
          height: 3 * STATUS_LINE_HEIGHT * fontScale,
          lineHeight: STATUS_LINE_HEIGHT,
        }}
        variant="bodyMedium"
      >
        {message ?? (isEntering ? texts.roomsSheet.entering : " ")}
      </AppText>
      <AppealOffer code={text} message={message} />
      <AppButton
        contentStyle={sheetStyles.mainButton}
        disabled={disabled}
        loading={isEntering}
        mode="contained"
        onPress={() => void entry.enter()}
      >
        {isEntering ? texts.roomsSheet.entering : message ? texts.retry : texts.codeEnter}
      </AppButton>
    </KeyboardRevealGroup>
  );
}

const styles = StyleSheet.create({
  code: {
    fontFamily: fontFamilies.bold,
    fontSize: 20,
    letterSpacing: 4,
    textAlign: "center",
    writingDirection: "ltr",
  },
});
