import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { FilterChip } from "@/core/kit/FilterChip";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { radius, typeRoles } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { RoomBreak } from "@/rooms/contract/table";
import { ROOM_REACTIONS, type RoomReaction } from "@/rooms/contract/vocabulary";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { REACTION_ICONS } from "./reactionIcons";

const texts = focusRoomsStrings.table;
const FIRST_CHEERS = 5;

interface Props {
  pause: RoomBreak;
  onReact(type: RoomReaction): void;
  onCheer(phrase: number): void;
}

/** A silent word for the others. */
export function TableBreak({ pause, onReact, onCheer }: Props) {
  const [showsAll, setShowsAll] = useState(false);
  // Each break begins with other words.
  const first = (pause.round - 1) * FIRST_CHEERS;
  const cheers = texts.cheers.map((_, index) => (index + first) % texts.cheers.length);
  const heard = [...new Set(pause.cheers)].map((phrase) => texts.said(texts.cheers[phrase]!));
  return (
    <>
      <View>
        <SectionLabel style={styles.label}>{texts.reactionsTitle}</SectionLabel>
        <View style={styles.reactions}>
          {ROOM_REACTIONS.map((type) => (
            <Reaction
              count={pause.reactions[type]}
              isGiven={pause.myReactions.includes(type)}
              key={type}
              onPress={() => onReact(type)}
              type={type}
            />
          ))}
        </View>
      </View>
      <View>
        <SectionLabel style={styles.label}>{texts.cheerTitle}</SectionLabel>
        {pause.iCheered ? (
          <SheetNote>{texts.cheered}</SheetNote>
        ) : (
          <View style={styles.cheers}>
            {cheers.slice(0, showsAll ? undefined : FIRST_CHEERS).map((phrase) => (
              <FilterChip
                key={phrase}
                label={texts.cheers[phrase]!}
                onPress={() => {
                  selectionFeedback();
                  onCheer(phrase);
                }}
                selected={false}
              />
            ))}
            {showsAll ? null : (
              <FilterChip label={texts.moreCheers} onPress={() => setShowsAll(true)} selected={false} />
            )}
          </View>
        )}
        <SheetNote>{heard.length > 0 ? texts.heard(heard) : null}</SheetNote>
      </View>
    </>
  );
}

function Reaction({
  type,
  count,
  isGiven,
  onPress,
}: {
  type: RoomReaction;
  count: number;
  isGiven: boolean;
  onPress(): void;
}) {
  const { colors } = useTheme();
  const ink = isGiven ? colors.onPrimaryContainer : colors.onSurfaceVariant;
  return (
    <TouchableRipple
      aria-label={texts.reactionCount(texts.reactions[type], count)}
      aria-pressed={isGiven}
      borderless
      disabled={isGiven}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      role="button"
      style={[
        styles.reaction,
        isGiven
          ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
          : { borderColor: colors.outlineVariant },
      ]}
    >
      <View style={styles.face}>
        <Icon color={ink} size={24} source={REACTION_ICONS[type]} />
        {count > 0 ? <AppText style={[styles.count, { color: ink }]}>{count}</AppText> : null}
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  label: { paddingHorizontal: 0 },
  reactions: { flexDirection: "row-reverse", gap: 8 },
  reaction: { borderRadius: radius.row, borderWidth: 1, flex: 1, minHeight: 56 },
  face: { alignItems: "center", flex: 1, justifyContent: "center" },
  count: { ...typeRoles.label, fontSize: 12, lineHeight: 16, textAlign: "center" },
  cheers: { columnGap: 8, flexDirection: "row-reverse", flexWrap: "wrap" },
});
