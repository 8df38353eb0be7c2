/*
 * Shows the sheet of people around the user, either near them on the open lake or in their room,
 * and the menu for one of them. LakePresenceList holds the chosen person and switches between
 * sheet and menu, while People builds the rows and picks one of the two layouts by whether the
 * view has a room. The data comes in through props, and actions go back out through callbacks.
 * Choosing a person closes the sheet first; the menu follows once visible is false.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { mixedTitle } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakePerson, LakeView } from "@/rooms/contract/lake";
import { isolatedRoomName } from "@/rooms/labels/isolatedRoomName";
import type { OwnLight } from "@/rooms/lake/lakeLayer";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { othersNear, othersOnLake, roomRoster } from "@/rooms/scene/lakeCompany";
import { lakeLightLook, roomLightTint } from "@/rooms/scene/lakeLightLook";
import { PersonMenu } from "./PersonMenu";
import { PersonRow } from "./PersonRow";
import { type GlowAction, isHost, ownIntentionWords, personA11y, personStatus } from "./personWords";
import { RoomListFoot } from "./RoomListFoot";
import { RoomListHeader } from "./RoomListHeader";
import { RoomSheet, SheetNote } from "./RoomSheet";
import { TonalButton } from "./TonalButton";

const texts = focusRoomsStrings.lake;

interface Props {
  visible: boolean;
  onDismiss(): void;
  view: LakeView;
  self: OwnLight;
  /** Who has had the user's glow, and who has sent one. */
  glowedPids: readonly string[];
  wavedPids: ReadonlySet<string | null>;
  /**
   * Null means that no glow can be offered to this person now, and the row then has no glow
   * button.
   */
  glowFor(person: LakePerson): GlowAction | null;
  onHide(person: LakePerson): void;
  onRequestsChanged(): void;
  onOpenHostOptions(code: string): void;
}

/** Names everybody whom the user is with. */
export function LakePresenceList(props: Props) {
  const { visible, onDismiss, view } = props;
  // Outlives the sheet on purpose: the menu is passed this person while the sheet is hidden, and
  // null while it is visible, so the two do not show together.
  const [chosen, setChosen] = useState<LakePerson | null>(null);
  function choose(person: LakePerson) {
    selectionFeedback();
    setChosen(person);
    // Without this the menu would never open, since it waits for visible to turn false.
    onDismiss();
  }
  return (
    <>
      <RoomSheet
        onDismiss={onDismiss}
        title={view.room ? isolatedRoomName(view.room.name) : texts.listTitle}
        visible={visible}
      >
        <People {...props} onChoose={choose} />
      </RoomSheet>
      <PersonMenu
        code={view.room?.code ?? null}
        onDismiss={() => setChosen(null)}
        onHide={props.onHide}
        person={visible ? null : chosen}
      />
    </>
  );
}

function People(props: Props & { onChoose(person: LakePerson): void }) {
  const { view, self, glowedPids, wavedPids, glowFor, onChoose } = props;
  const { room } = view;
  // Light of a person or of the user. In a room the room's tint goes into the colour, and those
  // who are not focusing, or whose own light is not lit, are dimmed to 0.55.
  const lantern = (light: number, isBright: boolean) => (
    <PersonLight
      color={lakeLightLook(light, room && roomLightTint(room)).color}
      light={light}
      opacity={isBright ? 1 : 0.55}
      size={40}
    />
  );
  // Built once and placed by the layouts below. Without a lit light the line under the name speaks
  // of the user's seat instead of an intention.
  const selfRow = (
    <PersonRow
      detail={self.lit ? ownIntentionWords(self.intention) : texts.listYouSeat}
      light={lantern(self.light, self.lit)}
      name={texts.listYou}
    />
  );

  function personRow(person: LakePerson) {
    // The status is worked out once and used twice, in the visible line and in the spoken label,
    // so that both say the same. Whether the person has waved to the user goes into it.
    const status = personStatus(person, wavedPids.has(person.pid));
    const glow = glowFor(person);
    return (
      <PersonRow
        accessibilityLabel={personA11y(person, status)}
        detail={`${mixedTitle(person.intention ?? texts.silentIntention)} · ${status}`}
        key={person.pid}
        light={lantern(person.light, person.state === "focus")}
        name={person.title}
      >
        {glow ? (
          <TonalButton
            accessibilityHint={glow.hint}
            accessibilityLabel={glow.accessibilityLabel}
            compact
            contentStyle={styles.glow}
            onPress={glow.onPress}
          >
            {glow.label}
          </TonalButton>
        ) : null}
        <SheetNote>{glowedPids.includes(person.pid) ? texts.warmTraceSent : null}</SheetNote>
        <IconButton
          accessibilityLabel={texts.personActions(person.title)}
          icon="dots-horizontal"
          onPress={() => onChoose(person)}
          size={20}
          style={styles.menu}
        />
      </PersonRow>
    );
  }

  // On the open lake the user comes first, then those near. Whoever is further off is just
  // counted: with 12 others on the lake and 5 of them near, the note speaks of 7.
  if (!room) {
    const people = othersNear(view);
    const farCount = othersOnLake(view) - people.length;
    return (
      <>
        <Section>
          {selfRow}
          {people.map(personRow)}
        </Section>
        <SheetNote>{people.length === 0 ? texts.listEmpty : null}</SheetNote>
        <SheetNote>{farCount > 0 ? texts.listFar(farCount) : null}</SheetNote>
      </>
    );
  }

  // Splits the room into those focusing and those resting; more counts people without a row. While
  // pending is set, the header and both sections give way to a note.
  const { pending, focusing, resting, more } = roomRoster(
    room,
    view.near,
    view.self.pid,
    view.self.sessionId !== null,
  );
  // A section appears if it has the user or somebody else in it. With the user lit and focusing
  // alone while two others rest, the first section holds just the user's row and the second holds
  // two. A user whose light is not lit belongs to neither and stands above them.
  const section = (label: string, hasSelf: boolean, people: LakePerson[]) =>
    hasSelf || people.length > 0 ? (
      <Section label={label}>
        {hasSelf ? selfRow : null}
        {people.map(personRow)}
      </Section>
    ) : null;
  return (
    <>
      {pending ? null : (
        <RoomListHeader
          isEmpty={focusing.length + resting.length + more === 0}
          onRequestsChanged={props.onRequestsChanged}
          room={room}
        />
      )}
      {self.lit ? null : selfRow}
      {pending ? (
        <SheetNote>{focusRoomsStrings.lakeHome.roomPending}</SheetNote>
      ) : (
        <>
          {section(texts.roomFocusing, self.lit && self.state === "focus", focusing)}
          {section(texts.onBreak, self.lit && self.state !== "focus", resting)}
          <SheetNote>{focusing.length + resting.length === 0 ? texts.roomEmpty : null}</SheetNote>
          <SheetNote>{more > 0 ? texts.roomMore(more) : null}</SheetNote>
        </>
      )}
      {isHost(room.role) ? (
        <AppButton
          contentStyle={styles.hostOptions}
          icon="tune-variant"
          onPress={() => {
            selectionFeedback();
            // The sheet is told to close before the host options are asked for, so that they do
            // not open on top of it.
            props.onDismiss();
            props.onOpenHostOptions(room.code);
          }}
        >
          {focusRoomsStrings.roomsSheet.hostOptions}
        </AppButton>
      ) : null}
      <RoomListFoot room={room} />
    </>
  );
}

/**
 * The label is left out on the open lake, where there is a single group.
 */
function Section({ label, children }: { label?: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      {label ? <SectionLabel style={styles.label}>{label}</SectionLabel> : null}
      {children}
    </View>
  );
}

/**
 * The buttons keep a touch area of at least 44 points in height even where their text or icon is
 * smaller.
 */
const styles = StyleSheet.create({
  section: { gap: 4 },
  label: { paddingHorizontal: 0 },
  glow: { minHeight: 44, minWidth: 64 },
  menu: { height: 48, margin: 0, marginLeft: -12, width: 48 },
  hostOptions: { flexDirection: "row-reverse", minHeight: 48 },
});
