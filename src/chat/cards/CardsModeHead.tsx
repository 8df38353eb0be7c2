/*
 * Shows the head of the cards mode: a tag with the chosen source, chips to choose one, the task's
 * error and the ways on from it. All of it follows from the shown task, and without a task nothing
 * is drawn. Choices go back through the callbacks, except for the extra allowance, which is agreed
 * to and submitted here.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { Chip } from "@/chat/look/Chip";
import { QuietLink } from "@/chat/look/QuietLink";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { generate } from "@/core/texts/cards/generate";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { ChipRow } from "./cardsChips";
import type { CardsFlow } from "./cardsFlow";
import { CARDS_SOURCES, type CardsSource } from "./cardsTask";
import { useShownTask } from "./useShownTask";

const { smartWyla: texts, wylaAllowance } = appStrings;

/**
 * Used by both the chips and the tag, so a source looks the same before and after it is chosen.
 * The `Record` type demands an icon for each new source.
 */
const SOURCE_ICONS: Record<CardsSource, string> = {
  text: "text-box-outline",
  photo: "camera-outline",
  pdf: "file-document-outline",
  youtube: "play-box-outline",
};

interface Props {
  flow: CardsFlow;
  onSetAside: () => void;
  onChooseSource: (source: CardsSource) => void;
  /** Absent where the chat cannot lead to the cards. */
  onReviewCards?: () => void;
  /**
   * Called here only after sending with the extra allowance.
   */
  onSubmitted: () => void;
}

/** What the cards are made from, and what has kept them from being made. */
export function CardsModeHead({ flow, onSetAside, onChooseSource, onReviewCards, onSubmitted }: Props) {
  const task = useShownTask(flow);
  // A missing allowance counts as not covering video.
  const coversVideo = useSmartWyla(({ allowance }) => Boolean(allowance?.video));
  const agreeExtra = useSmartWyla((wyla) => wyla.agreeExtra);
  if (!task) return null;
  const { source, error } = task;
  // The error line stays empty for a video without text, which `CardsJobCards` can show as a card
  // of its own. It also stays empty for a short video allowance as long as the allowance includes
  // video at all.
  const isToldElsewhere = task.noText || (task.videoShort && coversVideo);

  // The agreement is recorded before the job is submitted. `onSubmitted` follows at once, without
  // waiting for the outcome of `submit`.
  function sendWithExtra() {
    agreeExtra();
    void flow.submit(true);
    onSubmitted();
  }

  // The source chips appear only while there is neither a source nor a job to recover. The error
  // text stays mounted even when it has nothing to say. Below it, the link to the cards needs both
  // the daily limit error and `onReviewCards`, while the extra offer stands on its own, so both
  // links can appear together.
  return (
    <View style={layout.tight}>
      <ModeTag source={source} onClose={onSetAside} />
      {source || task.recoveryId ? null : (
        <ChipRow>
          {CARDS_SOURCES.map((kind) => (
            <Chip
              key={kind}
              icon={SOURCE_ICONS[kind]}
              label={texts.tools.sourceNames[kind]}
              onPress={() => onChooseSource(kind)}
            />
          ))}
        </ChipRow>
      )}
      <StudyText live tone={error === texts.tools.emptyClipboard ? "muted" : "error"} style={styles.error}>
        {!isToldElsewhere && error}
      </StudyText>
      {(error === generate.issues.dailyLimit && onReviewCards) || task.extraOffer ? (
        <ChipRow>
          {error === generate.issues.dailyLimit && onReviewCards ? (
            <QuietLink icon="cards-outline" label={wylaAllowance.reviewCards} onPress={onReviewCards} />
          ) : null}
          {task.extraOffer ? <QuietLink label={wylaAllowance.useExtra} onPress={sendWithExtra} /> : null}
        </ChipRow>
      ) : null}
    </View>
  );
}

/**
 * Without a source it falls back to the general cards icon and title. The close button is 28 wide
 * and high, and a `hitSlop` of 10 on each side makes it 48 to the touch. `onClose` is called
 * without the press event, so the handler gets no argument.
 */
function ModeTag({ source, onClose }: { source: CardsSource | null; onClose: () => void }) {
  const theme = useTheme();
  const { colors } = theme;
  const tones = chatTones(theme);
  return (
    <View style={[styles.tag, { backgroundColor: tones.chip, borderColor: colors.outlineVariant }]}>
      <Icon source={source ? SOURCE_ICONS[source] : "cards-outline"} size={16} color={colors.primary} />
      <StudyText numberOfLines={1} variant="labelLarge" style={layout.shrink}>
        {source ? texts.tools.sourceNames[source] : texts.starters.cardsFromLesson.title}
      </StudyText>
      <Pressable
        role="button"
        aria-label={texts.tools.back}
        hitSlop={10}
        onPress={() => onClose()}
        style={({ pressed }) => [styles.close, layout.centred, pressed && { backgroundColor: tones.pressed }]}
      >
        <Icon source="close" size={14} color={colors.onSurfaceVariant} />
      </Pressable>
    </View>
  );
}

/**
 * `row-reverse` puts the icon at the right end and the close button at the left, which is why the
 * left padding is the smaller one. A radius of 14 is half of 28 and makes the close button round.
 */
const styles = StyleSheet.create({
  tag: {
    alignItems: "center",
    alignSelf: "flex-end",
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: 6,
    maxWidth: "100%",
    minHeight: 34,
    paddingLeft: space.xxs,
    paddingRight: space.sm,
  },
  close: { borderRadius: 14, height: 28, width: 28 },
  error: { fontSize: 13, lineHeight: 20, paddingHorizontal: space.xxs },
});
