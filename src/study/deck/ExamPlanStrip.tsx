/*
 * Switches between a question and an answer according to the chosen day, and holds no state of its
 * own. The question goes out through onAsk, and the day comes back as a prop, from which the daily
 * figures are computed.
 */
import { StyleSheet } from "react-native";
import type { Deck } from "@/cards/content/types";
import type { StudySnapshot } from "@/cards/progress/studySnapshot";
import { examDailyLoad, examDailyNew } from "@/cards/scheduling/dailyTarget";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { Panel } from "@/study/kit/Panel";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.deck;

interface Props {
  deck: Deck;
  snapshot: StudySnapshot;
  now: number;
  /** The day that the user has just picked from here. */
  chosen: string | null;
  /** The decks that share this one's exam. */
  siblings: readonly Deck[];
  asks: boolean;
  onAsk: () => void;
}

/** Asks for the exam's date, and then tells what that date means for each day. */
export function ExamPlanStrip({ deck, snapshot, now, chosen, siblings, asks, onAsk }: Props) {
  // When there is nothing to ask either, the group is drawn without a row.
  if (!chosen) {
    return (
      <RowsGroup flush>
        {asks && (
          <SettingsRow
            icon="calendar-clock-outline"
            title={texts.examAsk}
            description={texts.examAskBody}
            onPress={withTick(onAsk)}
          />
        )}
      </RowsGroup>
    );
  }
  const daily = examDailyNew(snapshot, deck, chosen, now);
  // Gives this deck and its siblings the same chosen day, so the load covers the shared exam. It
  // is shown only when more than one deck counts towards it.
  const load = examDailyLoad(snapshot, now, new Map([deck, ...siblings].map(({ id }) => [id, chosen])));
  // Wording for the two cases without a daily number: null gives the "today" text and 0 the
  // "learned" text, while a daily of 5 uses examDailyPace(5) below.
  const learned = daily === null ? texts.examPaceToday : texts.examPaceLearned;
  return (
    <Panel aria-live="polite">
      <StudyText variant="titleMedium" style={styles.pace}>
        {daily ? texts.examDailyPace(daily) : learned}
      </StudyText>
      <StudyText tone="muted">{load.decks > 1 && texts.examLoad(load.cards, load.decks)}</StudyText>
    </Panel>
  );
}

const styles = StyleSheet.create({ pace: { fontSize: 18, lineHeight: 28 } });
