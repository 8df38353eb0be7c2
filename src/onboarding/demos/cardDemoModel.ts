import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import { clamp } from "@/core/clamp";

/** From the right, as buttons and as slots on the rail. */
export const CARD_DEMO_GRADES = ["again", "hard", "good"] as const;
export type CardDemoGrade = (typeof CARD_DEMO_GRADES)[number];

/** The same grades as the scheduler numbers them. */
export const CARD_DEMO_SCHEDULER_GRADE = { again: 1, hard: 2, good: 3 } satisfies Record<
  CardDemoGrade,
  ReviewGrade
>;

/** The card's size once it has landed on the rail. */
export const CARD_DEMO_MINI_SCALE = 0.2;

export const CARD_DEMO_READING = [
  { to: 0.3, ms: 450 },
  { to: 0.75, ms: 650 },
  { to: 1, ms: 400 },
] as const;

/** The progress from which each line under the percentage shows. */
export const CARD_DEMO_READING_STAGES = [0, 0.5] as const;

/** Of the zone, the card and the cards behind it. */
export const CARD_RADIUS = 18;

/** How far the drop area reaches beyond the card's. */
export const DROP_SLACK = 18;

/** A card from the user's own material, ready to be shown. */
export interface CardDemoPreset {
  question: string;
  answer: string;
  /** Where the card comes from. */
  label: string;
}

export type CardDemoLayout = ReturnType<typeof cardDemoLayout>;

export function cardDemoReadingStage(progress: number): number {
  "worklet";
  return Math.max(
    0,
    CARD_DEMO_READING_STAGES.findLastIndex((from) => from <= progress),
  );
}

/** The card lies at the top; the band under it holds the file, then the grades, then the rail. */
export function cardDemoLayout(availableWidth: number, sideInset: number, fontScale: number) {
  const scaled = (size: number) => Math.round(size * clamp(fontScale, 1, 1.5));
  const width = clamp(availableWidth - 2 * sideInset, 240, 300);
  const cardHeight = scaled(140);
  const controlTop = cardHeight + 12;
  const askHeight = scaled(20);
  const buttonsTop = controlTop + askHeight + 8;
  const buttonHeight = Math.max(44, scaled(22) + 20);
  const gradeGap = 8;
  const railY = buttonsTop + 10;
  const slotWidth = (width - 2 * gradeGap) / 3;
  const labelHeight = scaled(18);
  const laterTop = railY + 10 + labelHeight + 2;
  const height = Math.max(buttonsTop + buttonHeight, laterTop + labelHeight);
  const fileHeight = height - buttonsTop;
  return {
    width,
    height,
    cardHeight,
    controlTop,
    askHeight,
    buttonsTop,
    buttonHeight,
    gradeGap,
    railY,
    slotWidth,
    labelHeight,
    laterTop,
    slotCenters: CARD_DEMO_GRADES.map((_, index) => width - index * (slotWidth + gradeGap) - slotWidth / 2),
    /** The card's move that leaves its miniature just above the rail. */
    restY: railY - 8 - (cardHeight * CARD_DEMO_MINI_SCALE) / 2 - cardHeight / 2,
    fileTop: buttonsTop,
    fileHeight,
    fileWidth: Math.min(280, width - 24),
    /** The file's move to the middle of the card's area. */
    dropTravel: cardHeight / 2 - (buttonsTop + fileHeight / 2),
  };
}

/** Whether the centre of a file that was moved by `dx` and `dy` lies in the drop area. */
export function cardDemoDropHits(layout: CardDemoLayout, dx: number, dy: number): boolean {
  "worklet";
  const x = layout.width / 2 + dx;
  const y = layout.fileTop + layout.fileHeight / 2 + dy;
  return (
    x >= -DROP_SLACK &&
    x <= layout.width + DROP_SLACK &&
    y >= -DROP_SLACK &&
    y <= layout.cardHeight + DROP_SLACK
  );
}
