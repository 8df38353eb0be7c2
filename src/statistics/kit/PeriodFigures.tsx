/*
 * Lays out the focus time and rounds of a snapshot in a strip, and adds calm time only if there is
 * some.
 */
import { FigureStrip } from "@/core/kit/FigureStrip";
import { space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";

/** The totals of a period. */
export function PeriodFigures({
  snapshot: { seconds, rounds, calmSeconds },
}: {
  snapshot: StatisticsSnapshot;
}) {
  const figures = [timeFigure(texts.focus, seconds), { label: texts.roundsLabel, value: String(rounds) }];
  if (calmSeconds > 0) figures.push(timeFigure(texts.calm, calmSeconds));
  // The negative margin widens the strip past its parent's content edge on both sides.
  return <FigureStrip figures={figures} style={{ marginHorizontal: -space.sm }} />;
}

/**
 * The short duration is for the eye, the full one for screen readers.
 */
function timeFigure(label: string, seconds: number) {
  return {
    label,
    value: texts.compactDuration(seconds),
    accessibilityLabel: `${label}: ${texts.duration(seconds)}`,
  };
}
