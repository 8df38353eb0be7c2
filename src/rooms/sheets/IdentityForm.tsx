/*
 * Holds an unsaved draft of a room profile and shows at once how others would see it. The draft
 * starts from the profile given at mount; the preview, the name field and two switches read or
 * write it, and each render compares it with that profile. The difference is told to the
 * surrounding sheet as unsaved work, and the draft goes through `foot` to the caller, who does the
 * saving. Nothing here talks to the service.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { generatedAuraName } from "@/rooms/contract/generatedAuraName";
import type { RoomProfile } from "@/rooms/contract/profile";
import { anotherAuraName } from "@/rooms/labels/auraNames";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { SheetFoot, SheetNote, SheetScroll, useUnsavedInSheet } from "@/rooms/people/RoomSheet";
import { sheetStyles } from "./sheetStyles";

const { identity, appearance, privacy } = focusRoomsStrings;
const NAME_MAX_LENGTH = 24;
const SEED_STEP = 7919;

interface Props {
  profile: RoomProfile;
  disabled: boolean;
  /** Above the form. */
  intro: ReactNode;
  /** Stays in sight below the form, with what saving would send. */
  foot(changes: Partial<RoomProfile>): ReactNode;
  /** The end of the form. */
  children: ReactNode;
}

/**
 * The props' `profile` seeds the states once, at mount. A different profile passed later changes
 * what counts as unsaved but not what the fields show, so a caller with a new profile has to mount
 * the form afresh.
 */
export function IdentityForm({ profile, disabled, intro, foot, children }: Props) {
  const { colors } = useTheme();
  const [aura, setAura] = useState(profile.aura);
  const [typed, setTyped] = useState(profile.customName ?? "");
  const [hideName, setHideName] = useState(profile.hideName);
  // Kept as "hide" but shown as its opposite: the switch for sharing is on while this is false,
  // and pressing it flips the stored value.
  const [hideIntention, setHideIntention] = useState(profile.hideIntention);
  // The function itself is passed, not its result, so React calls it once at mount and later
  // renders keep the seed.
  const [seed, setSeed] = useState(Date.now);
  // Spaces alone count as no name: three of them trim to "", and the preview falls back to the
  // alias.
  const name = typed.trim();
  // Derived from the aura, so one press on the refresh button can change both light and alias.
  // That button is left out while a typed name is shown to everyone, since the alias is then not
  // in use.
  const alias = generatedAuraName(aura);
  // A name that has not changed is not sent: it would be reviewed again.
  const customName = name === profile.customName ? undefined : name || null;
  // An absent name and an empty field count as equal here. With "Ada" stored, "Ada " trims to no
  // change and `customName` is undefined, an emptied field gives null, and "Bea" gives "Bea".
  const isChanged =
    aura !== profile.aura ||
    name !== (profile.customName ?? "") ||
    hideName !== profile.hideName ||
    hideIntention !== profile.hideIntention;
  // While the form is disabled, as during a save, its draft does not count as unsaved.
  useUnsavedInSheet(isChanged && !disabled);

  // The seed moves on with each press, so the next pick starts from another number as well as from
  // another aura.
  function pickAnotherName() {
    selectionFeedback();
    setAura(anotherAuraName(aura, seed));
    setSeed(seed + SEED_STEP);
  }
  // The hint serves twice, as the visible description and as the accessibility hint. `flip` has to
  // set the new value itself, for the row merely displays `checked`.
  const toggle = (title: string, hint: string, checked: boolean, flip: () => void) => (
    <SettingsRow
      accessibilityHint={hint}
      accessory="switch"
      checked={checked}
      description={hint}
      disabled={disabled}
      onPress={() => {
        selectionFeedback();
        flip();
      }}
      title={title}
    />
  );

  return (
    <>
      <SheetScroll>
        {intro}
        <View style={[styles.preview, { backgroundColor: colors.surfaceVariant }]}>
          <PersonLight light={aura.palette} size={52} />
          <View style={styles.names}>
            <AppText aria-live="polite" numberOfLines={1} style={typeRoles.heading} variant="titleMedium">
              {name || alias}
            </AppText>
            <AppText numberOfLines={3} style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
              {!name
                ? identity.previewAlias
                : hideName
                  ? identity.previewStrangers(alias)
                  : identity.previewEveryone}
            </AppText>
          </View>
          {name && !hideName ? null : (
            <AppButton
              accessibilityHint={identity.changeHint}
              compact
              contentStyle={styles.another}
              disabled={disabled}
              icon="refresh"
              onPress={pickAnotherName}
            >
              {identity.change}
            </AppButton>
          )}
        </View>
        <KeyboardRevealGroup style={sheetStyles.form}>
          <SectionLabel style={sheetStyles.label}>{identity.nameLabel}</SectionLabel>
          <TextInput
            aria-label={identity.nameLabel}
            editable={!disabled}
            left={
              typed ? (
                <TextInput.Icon
                  accessibilityLabel={identity.useGenerated}
                  disabled={disabled}
                  icon="close"
                  onPress={() => setTyped("")}
                />
              ) : null
            }
            maxLength={NAME_MAX_LENGTH}
            mode="outlined"
            onChangeText={setTyped}
            outlineStyle={sheetStyles.outline}
            placeholder={identity.namePlaceholder}
            render={renderImeSafeInput}
            style={[sheetStyles.field, styles.field]}
            value={typed}
          />
          <SheetNote>{identity.nameReview}</SheetNote>
          <SettingsGroup label={appearance.options}>
            {toggle(privacy.hideName, privacy.hideNameHint, hideName, () => setHideName(!hideName))}
            {toggle(appearance.shareIntention, appearance.shareIntentionHint, !hideIntention, () =>
              setHideIntention(!hideIntention),
            )}
          </SettingsGroup>
          {children}
        </KeyboardRevealGroup>
      </SheetScroll>
      <SheetFoot>{foot({ aura, hideName, hideIntention, customName })}</SheetFoot>
    </>
  );
}

const styles = StyleSheet.create({
  preview: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 76,
    padding: space.sm,
  },
  names: { flex: 1 },
  another: { flexDirection: "row-reverse", minHeight: 48 },
  field: { height: 52 },
});
